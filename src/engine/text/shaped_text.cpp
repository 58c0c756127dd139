/*
 * Shapes a rich text with Pango and keeps what is needed to break its lines later: characters with
 * widths, paragraphs, and glyphs placed relative to their characters. The constructor cuts the
 * text into pieces of whole lines, and Add turns each into a Pango layout. For each line it lists
 * the characters, then measures every run and takes its glyphs. Only after that may characters be
 * put in reading order, since the glyphs' offsets are computed from the places where characters
 * are seen.
 */
#include "engine/text/shaped_text.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <span>

#include "engine/base/service.h"
#include "engine/text/fonts.h"

namespace engine {
namespace {

constexpr float kShapedSize = Fonts::kShapedSize;

/// Pango's time grows with the square of the number of lines, so longer texts are shaped in pieces.
constexpr int kLinesAtOnce = 100;

struct Piece {
  size_t begin, end;
};
// Ends behind the hundredth break or at the end of the text, never within a line. A text with 250
// breaks gives pieces with 100, 100 and 50.
Piece PieceAt(size_t begin, const std::string& text) {
  Piece piece{begin, begin};
  for (int i = 0; i < kLinesAtOnce; ++i) {
    const size_t line_end = text.find('\n', piece.end);
    if (line_end == text.npos) return {begin, text.size()};
    piece.end = line_end + 1;
  }
  return piece;
}

using PangoText = std::unique_ptr<PangoLayout, void (*)(void*)>;

int ToPango(float units) { return static_cast<int>(std::lround(units * PANGO_SCALE)); }
float FromPango(int units) { return static_cast<float>(units) / PANGO_SCALE; }
PangoWeight Weight(bool bold) { return bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL; }
PangoStyle Slant(bool italic) { return italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL; }

/// What the mark-up says from `begin` to `end` of a piece, as far as it isn't the style.
void AddAttributes(PangoAttrList* attributes, const RichText::Span& span, Piece part, const TextStyle& style) {
  auto add = [&](PangoAttribute* attribute) {
    // Pango counts bytes from the start of the layout's text, so `part` must be relative to the
    // piece.
    attribute->start_index = static_cast<guint>(part.begin);
    attribute->end_index = static_cast<guint>(part.end);
    pango_attr_list_insert(attributes, attribute);
  };
  if (span.bold != style.bold) add(pango_attr_weight_new(Weight(span.bold)));
  if (span.italic != style.italic) add(pango_attr_style_new(Slant(span.italic)));
  add(pango_attr_foreground_new(0, 0, 0));  // so that a run has one color and size; the span knows which
  if (span.gap) {
    // Measure multiplies widths by the span's size over kShapedSize, so the inverse is applied
    // here. A gap of 40 in size 16 is shaped as 160 and comes out as 40 again.
    PangoRectangle room{0, 0, ToPango(span.gap->x * kShapedSize / span.size), 0};
    add(pango_attr_shape_new(&room, &room));
  }
}

PangoText MakePangoText(const RichText& text, Piece piece, const TextStyle& style) {
  const Fonts::Family& family = The<Fonts>().Find(style.font);
  PangoText made(pango_layout_new(The<Fonts>().context()), g_object_unref);
  // Otherwise each paragraph would take its base direction from its own first letters.
  pango_layout_set_auto_dir(made.get(), false);
  // No width is set, so Pango breaks only at paragraph ends and each of its lines is a whole
  // paragraph.
  pango_layout_set_text(made.get(), text.plain.data() + piece.begin, static_cast<int>(piece.end - piece.begin));

  PangoFontDescription* font = pango_font_description_new();
  // Keeps a pointer and no copy of the names, so they must outlive this description; hence the
  // reference above.
  pango_font_description_set_family_static(font, family.names.c_str());
  pango_font_description_set_absolute_size(font, ToPango(kShapedSize));
  pango_font_description_set_weight(font, Weight(style.bold));
  pango_font_description_set_style(font, Slant(style.italic));
  pango_layout_set_font_description(made.get(), font);
  pango_font_description_free(font);

  PangoAttrList* attributes = pango_attr_list_new();
  for (const auto *span = &text.At(piece.begin), *past = text.spans.data() + text.spans.size();
       span != past && span->begin < piece.end;) {
    // Moves on to the next span already, whose begin is the end of this one.
    const RichText::Span& now = *span++;
    // A span from 90 to 250 in a piece from 100 to 200 is cut to just the piece, which
    // AddAttributes gets as 0 to 100.
    const Piece part{std::max(now.begin, piece.begin), span != past ? std::min(span->begin, piece.end) : piece.end};
    AddAttributes(attributes, now, {part.begin - piece.begin, part.end - piece.begin}, style);
  }
  pango_layout_set_attributes(made.get(), attributes);
  pango_attr_list_unref(attributes);
  return made;
}

// The last character that begins at or before `index`, so the bytes of an accent lead to its
// letter. The characters must be in order and one must begin early enough, or the result wraps
// around.
size_t CharacterAt(size_t index, const std::vector<ShapedText::Character>& characters) {
  return std::ranges::upper_bound(characters, index, {}, &ShapedText::Character::index) - characters.begin() - 1;
}

/// Gives the characters of a run the place where they are seen, and says where the next run starts.
float Measure(PangoGlyphItem& run, float zoom, float x, const char* text,
              std::vector<ShapedText::Character>& characters) {
  // One width for each code point, in the order of the text and not of the glyphs.
  std::vector<int> widths(run.item->num_chars);
  pango_glyph_item_get_logical_widths(&run, text, widths.data());
  float end = x;
  for (int units : widths) end += FromPango(units) * zoom;
  const bool runs_left = run.item->analysis.level % 2 != 0;
  // Text that runs left starts at the right edge. At x 10 with widths 5 and 7 the characters go to
  // 17 and 10, and the next run starts at 22.
  if (runs_left) x = end;
  const char* at = text + run.item->offset;
  for (int units : widths) {
    const float width = FromPango(units) * zoom;
    ShapedText::Character& character = characters[CharacterAt(at - text, characters)];
    character.level = run.item->analysis.level;
    character.width += width;
    if (runs_left) x -= width;
    // A character of several code points needs its left edge: that is where the first one starts,
    // or where the last one ends up if the run goes left.
    if (runs_left || text + character.index == at) character.x = x;
    if (!runs_left) x += width;
    at = g_utf8_next_char(at);
  }
  return end;
}

/// From where they are seen to where they are read.
void PutInReadingOrder(std::span<ShapedText::Character> characters) {
  float x = 0;
  for (ShapedText::Character& character : characters) {
    character.x = x;
    x += character.width;
  }
}

GlyphRun TakeGlyphs(const PangoGlyphItem& run, float zoom, float x,
                    const std::vector<ShapedText::Character>& characters) {
  GlyphRun taken;
  taken.zoom = zoom;
  cairo_scaled_font_t* font = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(run.item->analysis.font));
  // The run outlives the Pango layout, so it takes its own reference to the font.
  taken.font = {cairo_scaled_font_reference(font), cairo_scaled_font_destroy};
  // Glyphs come from left to right even in a run that reads leftwards, so x only has to advance.
  for (int i = 0; i < run.glyphs->num_glyphs; ++i) {
    const PangoGlyphInfo& info = run.glyphs->glyphs[i];
    size_t character = CharacterAt(run.item->offset + run.glyphs->log_clusters[i], characters);
    // Pango's y goes down, ours goes up.
    Vector2 offset = Vector2(FromPango(info.geometry.x_offset), -FromPango(info.geometry.y_offset)) * zoom;
    // Relative to the character, so that the glyph follows wherever a line puts it.
    Vector2 position = offset + Vector2(x - characters[character].x, 0);
    x += FromPango(info.geometry.width) * zoom;
    PangoGlyph glyph = info.glyph;
    // Skipped only after x has moved on, as an empty glyph can still have a width.
    if (glyph == PANGO_GLYPH_EMPTY) continue;
    if (glyph & PANGO_GLYPH_UNKNOWN_FLAG) {
      // Without the flag the value is the character that no font has.
      The<Fonts>().ReportMissing(glyph & ~PANGO_GLYPH_UNKNOWN_FLAG);
      glyph = 0;  // an empty box in most fonts
    }
    taken.glyphs.push_back({glyph, info.attr.is_color != 0, character, position});
  }
  return taken;
}

}  // namespace

ShapedText::ShapedText(const RichText& rich, const TextStyle& style) {
  size_t end = 0;
  // Runs once even for an empty text, which thus gets its one paragraph.
  do {
    const Piece piece = PieceAt(end, rich.plain);
    end = piece.end;
    Add(rich, piece.begin, piece.end, style);
  } while (end < rich.plain.size());
}

void ShapedText::Add(const RichText& rich, size_t piece_begin, size_t piece_end, const TextStyle& style) {
  PangoText pango = MakePangoText(rich, {piece_begin, piece_end}, style);
  // One entry for each code point of the piece, breaks included. The loop over characters has to
  // advance it for each of them, skipped ones too, or all later entries would be off.
  const PangoLogAttr* attribute = pango_layout_get_log_attrs_readonly(pango.get(), nullptr);
  const char* text = rich.plain.c_str();
  for (GSList* node = pango_layout_get_lines_readonly(pango.get()); node; node = node->next) {
    const auto& line = *static_cast<PangoLayoutLine*>(node->data);
    // Pango adds an empty line behind a final break. It is kept only at the end of the whole text.
    if (!node->next && line.length == 0 && piece_end < rich.plain.size()) break;  // the next piece begins there
    size_t begin = piece_begin + line.start_index, end = begin + line.length;
    size_t next = node->next ? piece_begin + static_cast<PangoLayoutLine*>(node->next->data)->start_index : piece_end;
    size_t first = characters.size();
    for (const char* at = text + begin; at < text + next; at = g_utf8_next_char(at), ++attribute) {
      // The first code point of a paragraph always makes a character, as there is none before it
      // to join.
      if (!attribute->is_cursor_position && characters.size() > first) continue;  // belongs to the one before
      characters.push_back(
          {static_cast<size_t>(at - text), 0, 0, attribute->is_line_break != 0, attribute->is_white != 0});
    }

    float width = 0;
    bool runs_left = false;
    for (GSList* link = line.runs; link; link = link->next) {
      // Run and item are copied because the layout's own are read-only, and the offset has to
      // change.
      PangoGlyphItem run = *static_cast<PangoGlyphItem*>(link->data);
      PangoItem item = *run.item;
      item.offset += static_cast<int>(piece_begin);  // in the whole text
      run.item = &item;
      const RichText::Span& span = rich.At(item.offset);
      float zoom = span.size / kShapedSize;
      // Measure gets the old width as its start and returns the new one; the exchange keeps the
      // old for the glyphs.
      float start = std::exchange(width, Measure(run, zoom, width, text, characters));
      runs.push_back(TakeGlyphs(run, zoom, start, characters));
      runs.back().color = span.color;
      runs_left = runs_left || item.analysis.level > 0;
    }
    if (runs_left) PutInReadingOrder(std::span(characters).subspan(first));
    // A break is in no run, so Measure gave it no place. It belongs behind the last character.
    if (characters.size() > first && characters.back().index >= end) characters.back().x = width;  // the break
    paragraphs.push_back({first, characters.size(), begin, end, width, runs_left});
  }
}

}  // namespace engine

#include <pango/pangocairo.h>

#include <algorithm>

#include "engine/base/service.h"
#include "engine/text/fonts.h"
#include "engine/text/text_layout.h"

namespace engine {

constexpr float kSlack = 1 / 64.0f;  // a box that was made as large as its text may have been rounded

static int ToPango(float units) { return static_cast<int>(std::lround(units * PANGO_SCALE)); }
static float FromPango(int units) { return static_cast<float>(units) / PANGO_SCALE; }
static PangoWeight Weight(bool bold) { return bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL; }
static PangoStyle Slant(bool italic) { return italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL; }

/// Makes a TextLayout. Pango chooses fonts, breaks lines and shapes runs. Where the lines stand is decided here, so
/// that their distance depends on the style alone and not on the language of what they say.
class Typesetter {
 public:
  Typesetter(TextLayout& layout, const RichText& text, const TextStyle& style, Vector2 box)
      : layout_(layout),
        text_(text),
        style_(style),
        box_(box),
        family_(The<Fonts>().Find(style.font)),
        pango_(pango_layout_new(The<Fonts>().context()), g_object_unref) {
    pango_layout_set_auto_dir(pango_.get(), false);
    pango_layout_set_text(pango_.get(), text.plain.data(), static_cast<int>(text.plain.size()));
  }

  void Set() {
    Break(style_.best_fit ? LargestFit() : style_.size, PANGO_WRAP_WORD_CHAR);
    PlaceLines(style_.cut);
    PlaceCharacters();
  }

 private:
  using Span = RichText::Span;
  struct Height {
    float ascent = 0, descent = 0;
  };

  /// Sets the text in a size. Sizes that the mark-up gives grow and shrink with it.
  void Break(float size, PangoWrapMode wrap) {
    layout_.font_size_ = size;
    zoom_ = size / style_.size;

    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family_static(font, family_.names.c_str());
    pango_font_description_set_absolute_size(font, ToPango(size));
    pango_font_description_set_weight(font, Weight(style_.bold));
    pango_font_description_set_style(font, Slant(style_.italic));
    pango_layout_set_font_description(pango_.get(), font);
    pango_font_description_free(font);

    PangoAttrList* attributes = pango_attr_list_new();
    for (size_t i = 0; i < text_.spans.size(); ++i) AddAttributes(attributes, i);
    pango_layout_set_attributes(pango_.get(), attributes);
    pango_attr_list_unref(attributes);

    if (style_.wrap && std::isfinite(box_.x)) {
      pango_layout_set_wrap(pango_.get(), wrap);
      pango_layout_set_width(pango_.get(), ToPango(std::max(box_.x, 0.0f) + kSlack));
    }
    lines_.clear();
    for (GSList* line = pango_layout_get_lines_readonly(pango_.get()); line; line = line->next) {
      lines_.push_back(static_cast<PangoLayoutLine*>(line->data));
    }
  }

  void AddAttributes(PangoAttrList* attributes, size_t index) {
    const Span& span = text_.spans[index];
    auto add = [&](PangoAttribute* attribute) {
      attribute->start_index = static_cast<guint>(span.begin);
      if (index + 1 < text_.spans.size()) attribute->end_index = static_cast<guint>(text_.spans[index + 1].begin);
      pango_attr_list_insert(attributes, attribute);
    };
    if (span.size != style_.size) add(pango_attr_size_new_absolute(ToPango(span.size * zoom_)));
    if (span.bold != style_.bold) add(pango_attr_weight_new(Weight(span.bold)));
    if (span.italic != style_.italic) add(pango_attr_style_new(Slant(span.italic)));
    if (span.color) add(pango_attr_foreground_new(0, 0, 0));  // so that a run has one color; the span knows which
    if (span.gap) {
      PangoRectangle room{0, 0, ToPango(span.gap->x * zoom_), 0};
      add(pango_attr_shape_new(&room, &room));
    }
  }

  /// The largest whole size at which everything is inside and no word is torn.
  float LargestFit() {
    int fits = static_cast<int>(DrawableSize(style_.least_size));
    for (int too_large = static_cast<int>(DrawableSize(style_.largest_size)) + 1; fits + 1 < too_large;) {
      int size = (fits + too_large) / 2;
      Break(static_cast<float>(size), PANGO_WRAP_WORD);
      PlaceLines(false);
      bool is_inside = layout_.size_.x <= box_.x + kSlack && layout_.size_.y <= box_.y + kSlack;
      (is_inside ? fits : too_large) = size;
    }
    return static_cast<float>(fits);
  }

  void PlaceLines(bool cut) {
    std::vector<TextLayout::Line>& placed = layout_.lines_;
    placed.clear();
    Vector2 size{0, 0};
    for (PangoLayoutLine* line : lines_) {
      size_t begin = line->start_index, end = begin + line->length;
      Height height = HeightOf(begin, end);
      float top = placed.empty() ? 0 : placed.back().box.y - placed.back().box.height * (style_.line_spacing - 1);
      float bottom = top - height.ascent - height.descent;
      if (cut && !placed.empty() && -bottom > box_.y + kSlack) break;
      PangoRectangle extents;
      pango_layout_line_get_extents(line, nullptr, &extents);
      Rect box{0, bottom, FromPango(extents.width), top - bottom};
      placed.push_back({text_.ToSource(begin), text_.ToSource(end), box, top - height.ascent});
      size = {std::max(size.x, box.width), -bottom};
    }
    layout_.size_ = size;

    float width = std::isfinite(box_.x) ? box_.x : size.x, height = std::isfinite(box_.y) ? box_.y : size.y;
    float top = size.y + (height - size.y) * style_.align.y;
    for (TextLayout::Line& line : placed) {
      line.box.x = (width - line.box.width) * style_.align.x;
      line.box.y += top;
      line.baseline += top;
    }
  }

  Height HeightOf(size_t begin, size_t end) const {
    Height height;
    const Span *span = &text_.At(begin), *past = text_.spans.data() + text_.spans.size();
    do {
      float ascent = family_.ascent * span->size * zoom_, descent = family_.descent * span->size * zoom_;
      float gap = span->gap ? span->gap->y * zoom_ : 0;
      float beyond = std::max(0.0f, gap - ascent - descent) / 2;
      height.ascent = std::max(height.ascent, ascent + beyond);
      height.descent = std::max(height.descent, descent + beyond);
    } while (++span != past && span->begin < end);
    return height;
  }

  void PlaceCharacters() {
    std::vector<TextLayout::Character>& characters = layout_.characters_;
    const PangoLogAttr* attributes = pango_layout_get_log_attrs_readonly(pango_.get(), nullptr);
    const char *text = text_.plain.c_str(), *at = text;
    for (size_t i = 0; i < layout_.lines_.size(); ++i) {
      const Rect& box = layout_.lines_[i].box;
      size_t first = characters.size();
      size_t end = i + 1 < lines_.size() ? lines_[i + 1]->start_index : text_.plain.size();
      for (; at < text + end; at = g_utf8_next_char(at), ++attributes) {
        if (!attributes->is_cursor_position && characters.size() > first) continue;  // belongs to the one before
        characters.push_back(
            {static_cast<size_t>(at - text), {box.Right(), box.y, 0, box.height}, static_cast<int>(i)});
      }
      float x = box.x;
      for (GSList* run = lines_[i]->runs; run; run = run->next) {
        PangoGlyphItem& item = *static_cast<PangoGlyphItem*>(run->data);
        PlaceWidths(item, x, std::span(characters).subspan(first));
        x = PlaceGlyphs(item, {x, layout_.lines_[i].baseline});
      }
    }
    for (TextLayout::Character& character : characters) character.index = text_.ToSource(character.index);
  }

  /// Gives the characters of a run their place, from left to right.
  void PlaceWidths(PangoGlyphItem& run, float x, std::span<TextLayout::Character> characters) {
    std::vector<int> widths(run.item->num_chars);
    pango_glyph_item_get_logical_widths(&run, text_.plain.c_str(), widths.data());
    const char *text = text_.plain.c_str(), *at = text + run.item->offset;
    auto next = std::ranges::lower_bound(characters, run.item->offset, {}, &TextLayout::Character::index);
    for (int width : widths) {
      if (next != characters.end() && text + next->index == at) (next++)->box.x = x;
      if (next != characters.begin()) std::prev(next)->box.width += FromPango(width);
      x += FromPango(width);
      at = g_utf8_next_char(at);
    }
  }

  /// Gives where the next run starts.
  float PlaceGlyphs(const PangoGlyphItem& run, Vector2 at) {
    cairo_scaled_font_t* font = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(run.item->analysis.font));
    const Span& span = text_.At(run.item->offset);
    TextLayout::Run placed{{cairo_scaled_font_reference(font), cairo_scaled_font_destroy}, span.color, {}};
    for (const PangoGlyphInfo& info : std::span(run.glyphs->glyphs, run.glyphs->num_glyphs)) {
      Vector2 offset{FromPango(info.geometry.x_offset), -FromPango(info.geometry.y_offset)};
      PangoGlyph glyph = info.glyph;
      if (glyph & PANGO_GLYPH_UNKNOWN_FLAG) {
        The<Fonts>().ReportMissing(glyph & ~PANGO_GLYPH_UNKNOWN_FLAG);
        glyph = 0;  // an empty box in most fonts
      }
      if (info.glyph != PANGO_GLYPH_EMPTY) placed.glyphs.push_back({glyph, info.attr.is_color != 0, at + offset});
      at.x += FromPango(info.geometry.width);
    }
    if (!placed.glyphs.empty()) layout_.runs_.push_back(std::move(placed));
    return at.x;
  }

  TextLayout& layout_;
  const RichText& text_;
  const TextStyle& style_;
  Vector2 box_;
  const Fonts::Family& family_;
  std::unique_ptr<PangoLayout, void (*)(void*)> pango_;
  std::vector<PangoLayoutLine*> lines_;  // as broken last
  float zoom_ = 1;
};

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vector2 box, std::span<const TextGap> gaps) {
  TextStyle drawable = style;
  drawable.size = DrawableSize(style.size);
  Typesetter(*this, ReadRichText(text, drawable, gaps), drawable, box).Set();
}

}  // namespace engine

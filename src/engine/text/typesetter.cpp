/*
 * Turns shaped text into a finished layout: characters are broken into rows, rows that stick out
 * may be dropped, and lines, characters and glyphs then get their places in the box. Rows are kept
 * in the size of shaping and a single zoom scales them, so that best fit can try sizes without
 * shaping again. The steps share the rows and must run in this order, since characters read the
 * boxes of the lines, and glyphs read characters and lines.
 */
#include <algorithm>
#include <numeric>

#include "engine/base/service.h"
#include "engine/text/fonts.h"
#include "engine/text/text_layout.h"

namespace engine {

constexpr float kSlack = 1 / 64.0f;  // a box that was made as large as its text may have been rounded

/// Makes a TextLayout of a ShapedText. Other widths and sizes are tried by mere arithmetic. The distance of lines
/// depends on the style alone, and not on the language of what they say.
class Typesetter {
 public:
  Typesetter(TextLayout& layout, const ReadyText& text, Vector2 box)
      : layout_(layout),
        text_(text.rich),
        shaped_(text.shaped),
        style_(text.style),
        box_(box),
        family_(The<Fonts>().Find(text.style.font)) {}

  void Set() {
    // The text was shaped at style_.size, so the zoom is relative to that: a best fit of 21 for a
    // style of 14 gives 1.5.
    float zoom = style_.best_fit ? LargestFit() / style_.size : 1;
    // LargestFit leaves the rows of its last try, which may have been too large, so they are
    // broken anew. Now words may be torn, for nothing else can be done with one that is wider than
    // the box.
    Break(zoom, true);
    // This has to come before PlaceLines, which aligns by the height of the rows that remain.
    if (style_.cut) LeaveOutWhatSticksOut(zoom);
    layout_.zoom_ = zoom;
    layout_.font_size_ = style_.size * zoom;
    PlaceLines();
    PlaceCharacters();
    PlaceGlyphs();
  }

 private:
  using Paragraph = ShapedText::Paragraph;

  /// A line, in the size in which the text was shaped.
  struct Row {
    size_t first, past;          // characters, with the break or the spaces at the end
    // These are positions in the text, whereas `first` and `past` count characters.
    size_t begin, end;           // its text
    float start = 0, width = 0;  // along the paragraph
    bool runs_left = false;      // in part at least
    float ascent = 0, descent = 0;
    float Height() const { return ascent + descent; }
  };

  void Break(float zoom, bool tears_words) {
    rows_.clear();
    // The box is brought into the size of shaping: 300 wide at a zoom of 1.5 leaves 200 for a row.
    float limit = style_.wrap && std::isfinite(box_.x) ? (box_.x + kSlack) / zoom : TextLayout::kNoLimit;
    for (const Paragraph& paragraph : shaped_.paragraphs) {
      size_t first = paragraph.first;
      // The body runs once even for an empty paragraph, so that an empty line gets a row and its
      // height.
      do {
        size_t past = paragraph.past;
        if (paragraph.width > limit) past = EndOfRow(first, past, limit, tears_words);
        AddRow(paragraph, first, past);
        first = past;
      } while (first < paragraph.past);
    }
  }

  // Finds where the next row starts. With a limit of 50 and "abc defg" at 10 a character, "e"
  // would end at 60, so the row ends before "d", the last place where a line may start. Without
  // tears_words, a word that is too long stays whole and makes the row wider than the limit, which
  // LargestFit then takes for not fitting.
  size_t EndOfRow(size_t first, size_t past, float limit, bool tears_words) const {
    size_t end = first;
    // Starting behind `first` gives each row at least one character, so Break gets on even in a
    // box narrower than that.
    for (size_t i = first + 1; i < past; ++i) {
      const ShapedText::Character& character = shaped_.characters[i];
      // This comes before the test of the width, so that a character that may start a line and
      // doesn't fit moves to the next row itself.
      if (character.may_start_line) end = i;
      // Spaces always fit; they may stick out at the end of a row.
      bool fits = character.is_space || character.x + character.width - shaped_.characters[first].x <= limit;
      if (!fits && end > first) return end;
      if (!fits && tears_words) return i;
    }
    return past;
  }

  void AddRow(const Paragraph& paragraph, size_t first, size_t past) {
    const auto& characters = shaped_.characters;
    // The bounds of the paragraph hold unless the row starts or ends inside it. An empty paragraph
    // thus needs no character to read them from.
    Row row{first, past, paragraph.begin, paragraph.end};
    if (first > paragraph.first) {
      row.begin = characters[first].index;
      row.start = characters[first].x;
    }
    float right = paragraph.width;
    // A row that was broken off is as wide as what is seen of it. In "abc defg" the first row
    // reaches to 30, without its space; the second starts at 40 and takes the paragraph's width of
    // 80 as its right, so it is 40 wide.
    if (past < paragraph.past) {
      row.end = characters[past].index;
      size_t last = past - 1;  // that is to be seen
      while (last > first && characters[last].is_space) --last;
      right = characters[last].x + characters[last].width;
    }
    row.width = right - row.start;
    row.runs_left = paragraph.runs_left;

    const RichText::Span *span = &text_.At(row.begin), *behind = text_.spans.data() + text_.spans.size();
    // The first span counts even if the row is empty, else an empty line would have no height.
    do {
      float ascent = family_.ascent * span->size, descent = family_.descent * span->size;
      // A gap higher than its span widens the row equally on both sides: 30 over an ascent of 12
      // and a descent of 4 adds 7 to each, which gives 19 and 11.
      float beyond = span->gap ? std::max(0.0f, span->gap->y - ascent - descent) / 2 : 0;
      row.ascent = std::max(row.ascent, ascent + beyond);
      row.descent = std::max(row.descent, descent + beyond);
    } while (++span != behind && span->begin < row.end);
    rows_.push_back(row);
  }

  Vector2 SizeOfRows() const {
    Vector2 size{0, 0};
    for (const Row& row : rows_) {
      size.x = std::max(size.x, row.width);
      // Spacing counts between rows and not after the last: two rows of 16 at a spacing of 1.5
      // take 24 + 16 = 40.
      size.y += row.Height() * (&row == &rows_.back() ? 1 : style_.line_spacing);
    }
    return size;
  }

  /// The largest whole size at which everything is inside and no word is torn.
  float LargestFit() {
    // A search by halves: `fits` is the largest size known to do, `too_large` the smallest known
    // not to. From 10 to 40 the first try is (10 + 41) / 2 = 25. The least size is never tried,
    // and is the result even if the text sticks out at it.
    int fits = static_cast<int>(DrawableSize(style_.least_size));
    for (int too_large = static_cast<int>(DrawableSize(style_.largest_size)) + 1; fits + 1 < too_large;) {
      int size = (fits + too_large) / 2;
      float zoom = static_cast<float>(size) / style_.size;
      Break(zoom, false);
      Vector2 taken = SizeOfRows() * zoom;
      (taken.x <= box_.x + kSlack && taken.y <= box_.y + kSlack ? fits : too_large) = size;
    }
    return static_cast<float>(fits);
  }

  /// The first line stays: a label in a flat box still says something.
  void LeaveOutWhatSticksOut(float zoom) {
    float top = 0;
    for (size_t i = 0; i < rows_.size(); ++i) {
      // Row heights are added up from the top, and from the first row that sticks out all are
      // dropped, even if a lower one would be small enough. Dropping only at the end keeps the
      // numbers of the remaining characters, on which PlaceGlyphs relies.
      if (i > 0 && (top + rows_[i].Height()) * zoom > box_.y + kSlack) return rows_.resize(i);
      top += rows_[i].Height() * style_.line_spacing;
    }
  }

  void PlaceLines() {
    const float zoom = layout_.zoom_;
    Vector2 size = layout_.size_ = SizeOfRows() * zoom;
    // A side without a limit is taken to be as long as the text, so no room is left over there to
    // align in.
    Vector2 box{std::isfinite(box_.x) ? box_.x : size.x, std::isfinite(box_.y) ? box_.y : size.y};
    // Heights count upwards. Text 40 high in a box of 100 has its top at 100 when aligned to 1,
    // and at 40 when aligned to 0. If the text is higher than the box, the difference is negative
    // and the alignment decides where it sticks out.
    float top = size.y + (box.y - size.y) * style_.align.y;
    for (const Row& row : rows_) {
      float width = row.width * zoom, height = row.Height() * zoom;
      // There is one line for each row, at the same index, which PlaceCharacters needs.
      layout_.lines_.push_back({text_.ToSource(row.begin),
                                text_.ToSource(row.end),
                                {(box.x - width) * style_.align.x, top - height, width, height},
                                top - row.ascent * zoom});
      top -= height * style_.line_spacing;
    }
  }

  /// Where the characters of a row are seen, from its left. What runs to the left is turned round, the innermost first.
  std::vector<float> PlacesIn(const Row& row) const {
    const auto& characters = shaped_.characters;
    std::vector<float> places(row.past - row.first);
    if (!row.runs_left) {
      for (size_t i = 0; i < places.size(); ++i) places[i] = characters[row.first + i].x - row.start;
      return places;
    }
    std::vector<size_t> order(places.size());
    std::iota(order.begin(), order.end(), row.first);
    auto end = order.end();  // without the spaces, which stick out
    while (end != order.begin() && characters[end[-1]].is_space) --end;
    int level = 0;
    for (size_t i : order) level = std::max<int>(level, characters[i].level);
    // From the highest level down, each stretch of at least that level is reversed. Four
    // characters of levels 1 1 2 2 become 0 1 3 2 and then 2 3 1 0, so the inner pair reads from
    // left to right again.
    for (; level > 0; --level) {
      const auto is_within = [&](size_t i) { return characters[i].level >= level; };
      for (auto at = std::find_if(order.begin(), end, is_within); at != end;) {
        const auto past = std::find_if_not(at, end, is_within);
        std::reverse(at, past);
        at = std::find_if(past, end, is_within);
      }
    }
    float x = 0;
    for (size_t i : order) {
      // The place is stored by the order in the text, although x grows in the order in which they
      // are seen.
      places[i - row.first] = x;
      x += characters[i].width;
    }
    return places;
  }

  void PlaceCharacters() {
    for (size_t line = 0; line < rows_.size(); ++line) {
      const Rect& box = layout_.lines_[line].box;
      const std::vector<float> places = PlacesIn(rows_[line]);
      for (size_t i = rows_[line].first; i < rows_[line].past; ++i) {
        const ShapedText::Character& character = shaped_.characters[i];
        float left = places[i - rows_[line].first] * layout_.zoom_;
        // A space beyond the edge is squeezed to no width at the edge, so no character's box
        // leaves its line.
        float right = std::min(left + character.width * layout_.zoom_, box.width);  // spaces may stick out
        left = std::min(left, right);
        layout_.characters_.push_back({text_.ToSource(character.index),
                                       {box.x + left, box.y, right - left, box.height},
                                       static_cast<int>(line),
                                       character.level % 2 != 0});
      }
    }
  }

  void PlaceGlyphs() {
    layout_.runs_ = shaped_.runs;
    for (GlyphRun& run : layout_.runs_) {
      // Glyphs of rows that were left out have no character to stand on any more.
      std::erase_if(run.glyphs, [&](const auto& glyph) { return glyph.character >= layout_.characters_.size(); });
      for (GlyphRun::Glyph& glyph : run.glyphs) {
        const TextLayout::Character& character = layout_.characters_[glyph.character];
        // A glyph's position is relative to the left of its character and the baseline, in the
        // size of shaping.
        Vector2 start{character.box.x, layout_.lines_[character.line].baseline};
        glyph.position = start + glyph.position * layout_.zoom_;
      }
    }
  }

  TextLayout& layout_;
  const RichText& text_;
  const ShapedText& shaped_;
  const TextStyle& style_;
  const Vector2 box_;
  const Fonts::Family& family_;
  std::vector<Row> rows_;
};

static TextStyle Drawable(TextStyle style) {
  style.size = DrawableSize(style.size);
  return style;
}

// Each member is made from those before it, so the class must declare them in this order. Reading
// and shaping use the adjusted size, by which Typesetter later divides.
ReadyText::ReadyText(std::string_view text, const TextStyle& wanted, std::span<const TextGap> gaps)
    : style(Drawable(wanted)), rich(ReadRichText(text, style, gaps)), shaped(rich, style) {}

TextLayout::TextLayout(const ReadyText& text, Vector2 box) { Typesetter(*this, text, box).Set(); }

}  // namespace engine

#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/math/math.h"
#include "engine/text/shaped_text.h"

namespace engine {

struct Shape;

/// A text that was read and shaped, which is most of the work. It can be laid out in any number of boxes then.
struct ReadyText {
  explicit ReadyText(std::string_view text, const TextStyle& style = {}, std::span<const TextGap> gaps = {});

  TextStyle style;  // in a size that can be drawn
  RichText rich;
  ShapedText shaped;
};

/// A text as it stands in a box: broken into lines, with a place for each character.
///
/// Points count from the lower left corner of the box. Where it has no limit it is as large as the text. Indices are
/// bytes of the text as it was given, mark-up included.
class TextLayout {
 public:
  static constexpr float kNoLimit = INFINITY;

  TextLayout() = default;
  explicit TextLayout(const ReadyText& text, Vector2 box = {kNoLimit, kNoLimit});
  explicit TextLayout(std::string_view text, const TextStyle& style = {}, Vector2 box = {kNoLimit, kNoLimit},
                      std::span<const TextGap> gaps = {})
      : TextLayout(ReadyText(text, style, gaps), box) {}

  struct Line {
    size_t begin, end;  // without the break
    Rect box;
    float baseline;
  };
  /// What a reader takes for one character: with its accents, also a gap. The break at a line's end has no width.
  struct Character {
    size_t index;
    Rect box;
    int line;
    bool runs_left = false;  // the next one stands on its left
  };

  Vector2 Size() const { return size_; }  // what the text takes, which may be more than the box
  float FontSize() const { return font_size_; }
  const std::vector<Line>& Lines() const { return lines_; }
  const std::vector<Character>& Characters() const { return characters_; }  // only those that are shown

  /// Where a caret goes that is set at a point: the nearest place between two characters.
  size_t IndexAt(Vector2 point) const;
  Rect CaretAt(size_t index) const;  // has no width
  /// What a part of the text covers, one box for each line: a selection, a link.
  std::vector<Rect> BoxesOf(size_t begin, size_t end) const;

  /// Adds its picture, with the corner of the box at `origin`. It is sharp where a unit is drawn `scale` pixels large.
  void Draw(std::vector<Shape>& shapes, Vector2 origin, Color color, float scale) const;

 private:
  friend class Typesetter;

  Vector2 size_{0, 0};
  float font_size_ = 0, zoom_ = 1;  // the glyphs' runs are in the style's size
  std::vector<Line> lines_;
  std::vector<Character> characters_;
  std::vector<GlyphRun> runs_;
};

}  // namespace engine

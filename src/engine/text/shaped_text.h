#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/text/rich_text.h"

struct _cairo_scaled_font;

namespace engine {

/// Glyphs of one font and color.
struct GlyphRun {
  struct Glyph {
    uint32_t index;
    bool has_own_colors;
    size_t character;  // that it belongs to
    Vector2 position;  // on the baseline; in a ShapedText from the character's left edge, in a TextLayout in its box
  };

  std::shared_ptr<_cairo_scaled_font> font;
  float zoom = 1;              // of the font, for the size in which the run stands
  std::optional<Color> color;  // as the mark-up says
  std::vector<Glyph> glyphs;
};

/// A text with its fonts chosen and its glyphs side by side: each paragraph is one long line, which can be broken in
/// any way without doing this again.
struct ShapedText {
  struct Character {
    size_t index;    // in the plain text, as are those below
    float x, width;  // the place is that in the order of reading, as if all text ran to the right
    bool may_start_line, is_space;
    uint8_t level = 0;  // of text within text that runs the other way; odd levels run to the left
  };
  struct Paragraph {
    size_t first, past;  // characters, with the break at the end
    size_t begin, end;   // its text, without that
    float width;
    bool runs_left;  // in part at least
  };

  ShapedText(const RichText& text, const TextStyle& style);

  std::vector<Character> characters;
  std::vector<Paragraph> paragraphs;  // at least one
  std::vector<GlyphRun> runs;

 private:
  void Add(const RichText& text, size_t begin, size_t end, const TextStyle& style);  // whole lines of it
};

}  // namespace engine

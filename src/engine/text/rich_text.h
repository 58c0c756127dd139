#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/math.h"
#include "engine/text/text_style.h"

namespace engine {

/// A part of a text that isn't shown and leaves free room, or none. A picture goes into the middle of its box.
struct TextGap {
  size_t begin = 0, end = 0;
  Vector2 size{0, 0};
};

/// A text without its mark-up, and what the mark-up said.
struct RichText {
  /// A stretch that looks the same all along.
  struct Span {
    size_t begin;   // in `plain`
    size_t source;  // the same place in the text as it was given
    float size;
    bool bold, italic;
    std::optional<Color> color;
    std::optional<Vector2> gap;  // the span is one character that stands for free room
  };

  std::string plain;        // valid UTF-8
  std::vector<Span> spans;  // in order, the first at 0
  size_t source_size = 0;

  const Span& At(size_t index) const;
  size_t ToSource(size_t index) const;
};

bool IsUtf8(std::string_view text);

/// The nearest size that can be drawn, whoever wrote the text.
float DrawableSize(float size);

/// Tags that are unknown or have no partner are shown as they stand, and so is what is no UTF-8, as �. The gaps are in
/// order.
RichText ReadRichText(std::string_view text, const TextStyle& style, std::span<const TextGap> gaps = {});

}  // namespace engine

#include "engine/text/text_layout.h"

#include <algorithm>
#include <utility>

namespace engine {

size_t TextLayout::IndexAt(Vector2 point) const {
  if (lines_.empty()) return 0;
  auto line = std::ranges::find_if(lines_, [&](const Line& line) { return point.y >= line.box.y; });
  if (line == lines_.end()) --line;
  auto [first, past] = std::ranges::equal_range(characters_, line - lines_.begin(), {}, &Character::line);
  auto next = std::find_if(first, past, [&](const Character& it) { return point.x < it.box.Center().x; });
  if (next != past) return next->index;
  // The end of a line is the place before its break; after that the next line starts.
  return first != past && past[-1].box.width == 0 ? past[-1].index : line->end;
}

Rect TextLayout::CaretAt(size_t index) const {
  if (lines_.empty()) return {};
  auto next = std::ranges::lower_bound(characters_, index, {}, &Character::index);
  Rect place = next != characters_.end() ? next->box : lines_.back().box;
  return {next != characters_.end() ? place.x : place.Right(), place.y, 0, place.height};
}

std::vector<Rect> TextLayout::BoxesOf(size_t begin, size_t end) const {
  std::vector<Rect> boxes;
  int line = -1;
  auto first = std::ranges::lower_bound(characters_, begin, {}, &Character::index);
  for (auto it = first; it != characters_.end() && it->index < end; ++it) {
    if (it->line != std::exchange(line, it->line)) boxes.push_back(it->box);
    boxes.back().width = it->box.Right() - boxes.back().x;
  }
  return boxes;
}

}  // namespace engine

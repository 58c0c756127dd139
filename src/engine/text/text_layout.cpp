/*
 * Answers where things are in a finished layout, and draws it. IndexAt leads from a point to an
 * index, CaretAt and BoxesOf from indices to boxes. They search the characters by halves, which
 * needs them sorted by index and by line. Draw takes each glyph's picture from the shared atlas
 * and adds a quad to the shape that has its texture.
 */
#include "engine/text/text_layout.h"

#include <algorithm>
#include <utility>

#include "engine/base/service.h"
#include "engine/material/shape.h"
#include "engine/text/glyph_atlas.h"

namespace engine {

size_t TextLayout::IndexAt(Vector2 point) const {
  if (lines_.empty()) return 0;
  // Lines go from top to bottom: with lower edges at 40, 20 and 0, a y of 25 finds the second.
  // Points below all lines take the last.
  auto line = std::ranges::find_if(lines_, [&](const Line& line) { return point.y >= line.box.y; });
  if (line == lines_.end()) --line;
  auto [first, past] = std::ranges::equal_range(characters_, line - lines_.begin(), {}, &Character::line);
  const auto way_to = [&](const Character& it) {
    return std::max({it.box.x - point.x, point.x - it.box.Right(), 0.f});
  };
  auto next = first;
  for (auto it = first; it != past; ++it) {
    if (way_to(*it) <= way_to(*next)) next = it;
  }
  // For a box from 10 to 20, x 12 keeps this character and 17 takes the next; where text runs left
  // it is the reverse.
  if (next != past && (point.x < next->box.Center().x) == next->runs_left) ++next;  // the place behind it is nearer
  if (next != past) return next->index;
  // The end of a line is the place before its break; after that the next line starts.
  return first != past && past[-1].box.width == 0 ? past[-1].index : line->end;
}

Rect TextLayout::CaretAt(size_t index) const {
  if (lines_.empty()) return {};
  auto next = std::ranges::lower_bound(characters_, index, {}, &Character::index);
  const bool is_end = next == characters_.end();
  const Rect place = is_end ? lines_.back().box : next->box;
  return {is_end || next->runs_left ? place.Right() : place.x, place.y, 0, place.height};
}

/// One box for each line, or more where a part of the text runs the other way.
std::vector<Rect> TextLayout::BoxesOf(size_t begin, size_t end) const {
  std::vector<Rect> boxes;
  constexpr float kSlit = 0.1f;  // between neighbours, by rounding
  int line = -1;
  auto first = std::ranges::lower_bound(characters_, begin, {}, &Character::index);
  for (auto it = first; it != characters_.end() && it->index < end; ++it) {
    const Rect& box = it->box;
    // The line is compared first: it differs for the first character, so boxes.back() is never
    // read while the list is empty.
    const bool is_beside = it->line == std::exchange(line, it->line) && box.x < boxes.back().Right() + kSlit &&
                           box.Right() > boxes.back().x - kSlit;
    if (!is_beside) boxes.push_back(box);
    const float left = std::min(box.x, boxes.back().x), right = std::max(box.Right(), boxes.back().Right());
    boxes.back().x = left;
    boxes.back().width = right - left;
  }
  return boxes;
}

void TextLayout::Draw(std::vector<Shape>& shapes, Vector2 origin, Color color, float scale) const {
  // Also stops NaN; zero would lead to a division by zero below.
  if (!(scale > 0)) return;
  auto shape_with = [&](const std::shared_ptr<Texture>& texture) -> Shape& {
    auto found = std::ranges::find(shapes, texture, &Shape::texture);
    return found != shapes.end() ? *found : shapes.emplace_back(Shape{{}, {}, texture});
  };
  GlyphAtlas& atlas = The<GlyphAtlas>();
  for (const GlyphRun& run : runs_) {
    float zoom = zoom_ * run.zoom, pixels = scale * zoom;
    // May lower `pixels`, so `unit` must be computed after it.
    GlyphAtlas::Face& face = atlas.At(run.font, pixels);
    float unit = zoom / pixels;  // a pixel of the glyphs' pictures
    Color tint = run.color ? Color{run.color->r, run.color->g, run.color->b, run.color->a * color.a} : color;
    for (const GlyphRun::Glyph& glyph : run.glyphs) {
      Vector2 pixel = (origin + glyph.position) / unit;
      // A pixel.x of 10.3 gives 21 steps, thus pixel 10 and step 1. Floor keeps the step from
      // being negative left of zero: -0.4 becomes pixel -1 and step 1.
      float steps = std::round(pixel.x * GlyphAtlas::kSteps), whole = std::floor(steps / GlyphAtlas::kSteps);
      int step = static_cast<int>(steps - whole * GlyphAtlas::kSteps);
      const GlyphAtlas::Picture& picture = atlas.Get(face, glyph.index, step, glyph.has_own_colors);
      if (!picture.texture) continue;
      Rect place{whole + picture.place.x, std::round(pixel.y) + picture.place.y, picture.place.width,
                 picture.place.height};
      for (float* part : {&place.x, &place.y, &place.width, &place.height}) *part *= unit;
      // White leaves a glyph's own colors as they are, so only the alpha applies.
      shape_with(picture.texture).AddQuad(place, glyph.has_own_colors ? Color{1, 1, 1, tint.a} : tint, picture.uv);
    }
  }
}

}  // namespace engine

/*
 * Gathers quads as four vertices and two triangles each, added behind what is there, and measures
 * the box around the vertices.
 */
#include "engine/material/shape.h"

namespace engine {

void Shape::AddQuad(const Vertex& lower_left, const Vertex& upper_left, const Vertex& upper_right,
                    const Vertex& lower_right) {
  int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), {lower_left, upper_left, upper_right, lower_right});
  // Indices count from the vertices already there: a second quad gets 4, 5, 6, 4, 6, 7. With y up
  // both triangles run clockwise.
  for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

void Shape::AddQuad(const Rect& place, Color color, const Rect& uv) {
  AddQuad({{place.x, place.y}, color, {uv.x, uv.y}}, {{place.x, place.Top()}, color, {uv.x, uv.Top()}},
          {{place.Right(), place.Top()}, color, {uv.Right(), uv.Top()}},
          {{place.Right(), place.y}, color, {uv.Right(), uv.y}});
}

Rect Shape::Bounds() const {
  if (vertices.empty()) return {};
  // Starts at a vertex, as zero would pull the origin into the box.
  Vector2 low = vertices[0].position, high = low;
  for (const Vertex& vertex : vertices) {
    low = glm::min(low, vertex.position);
    high = glm::max(high, vertex.position);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine

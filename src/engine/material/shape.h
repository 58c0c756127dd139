#pragma once

#include <memory>
#include <vector>

#include "engine/math/math.h"

namespace engine {

class Texture;

struct Vertex {
  Vector2 position;
  Color color;       // multiplied with the texture
  Vector2 uv{0, 0};  // 0 to 1 from the texture's lower left corner
  bool operator==(const Vertex&) const = default;
};

/// Flat triangles with one texture: what the interface is made of in the end.
struct Shape {
  std::vector<Vertex> vertices;
  std::vector<int> indices;  // three for each triangle
  std::shared_ptr<Texture> texture;
  bool operator==(const Shape&) const = default;

  void AddQuad(const Vertex& lower_left, const Vertex& upper_left, const Vertex& upper_right,
               const Vertex& lower_right);
  void AddQuad(const Rect& place, Color color, const Rect& uv = {0, 0, 1, 1});
  Rect Bounds() const;  // of its vertices
};

}  // namespace engine

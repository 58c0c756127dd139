#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/math/math.h"

namespace engine {

class Texture;

struct Vertex {
  Vector2 position;  // pixels of the target from its lower left corner
  Color color;       // multiplied with the texture
  Vector2 uv{0, 0};  // 0 to 1 from the texture's lower left corner
};

/// Triangles with one texture: what every picture on the screen is made of in the end.
struct Shape {
  std::vector<Vertex> vertices;
  std::vector<int> indices;  // three for each triangle
  std::shared_ptr<Texture> texture;

  void AddQuad(const Vertex& lower_left, const Vertex& upper_left, const Vertex& upper_right,
               const Vertex& lower_right);
};

/// Draws into the screen or into a texture, back to front.
class Painter {
 public:
  virtual ~Painter() = default;
  virtual Vector2 Size() const = 0;
  virtual void Clear(Color color) = 0;
  virtual void Draw(const Shape& shape) = 0;
  /// Nothing is drawn outside until the next call. In pixels; an empty one lifts it.
  virtual void Clip(const Rect& rect) = 0;
};

}  // namespace engine

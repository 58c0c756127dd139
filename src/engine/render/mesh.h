#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/object.h"

namespace engine {

/// A surface of triangles in its object's own space.
class Mesh : public SharedObject {
 public:
  std::string name;
  std::vector<Vector3> vertices;
  // One for each vertex, or none at all.
  std::vector<Vector3> normals;
  std::vector<Vector2> uvs;
  std::vector<Color> colors;
  std::vector<std::vector<int>> parts;  // three indices for each triangle; each part has a material of its own

  /// Shapes of one unit across, ready to use.
  static std::shared_ptr<Mesh> Cube();
  static std::shared_ptr<Mesh> Quad();   // upright, and seen from behind its object
  static std::shared_ptr<Mesh> Plane();  // lies flat
  static std::shared_ptr<Mesh> Sphere();
  void BecomeShape(const std::string& name);  // "cube", "quad", "plane" or "sphere"

  /// Four corners, from the lower left one on in the direction of the clock, with the whole texture.
  void AddQuad(const std::array<Vector3, 4>& corners, Vector3 normal);

  static void Describe(TypeOf<Mesh>& type);
};

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/material/mesh.h"

namespace figures {

using engine::Color;
using engine::Vector2;
using engine::Vector3;

/// The bones that carry a part of the surface, each with its share.
using Holds = std::vector<std::pair<std::string, float>>;

/// A round cut through an arm, a coat, a beak.
struct Ring {
  Vector3 center;
  Vector2 radius;  // to the sides, and to the front and back; 0 closes the end
  Color color;
  Holds holds;
};

/// Shapes the surface of a figure, one part after the other. Metres; it looks along z, with its right hand at positive
/// x.
class Sculpture {
 public:
  explicit Sculpture(std::vector<engine::Mesh::Bone> bones) : bones_(std::move(bones)) {}

  /// A skin around rings. Two rings at one place are a sharp edge between colours.
  void AddTube(const std::vector<Ring>& rings, int sides = 10);
  void AddBall(Vector3 center, Vector3 radius, Color color, const Holds& holds, int sides = 8);

  /// A sheet of points, row by row. It is seen from outside if rows go up and columns to the right.
  struct Point {
    Vector3 position;
    Color color;
    Vector2 uv{0, 0};
    Holds holds;  // if empty, those of the sheet
  };
  void AddSheet(const std::vector<std::vector<Point>>& rows, const Holds& holds = {});

  /// All that was added since then, once more on the other side. Bones that end with "R" become those with "L".
  size_t Mark() const { return vertices_.size(); }
  void Mirror(size_t since);

  /// Lets what was added since then and hangs below `top` swing with the legs, the most at `bottom`: a coat.
  void SwingWithLegs(size_t since, float top, float bottom, float share);

  void Grow(float factor);  // all of it

  /// As a file. What shines by itself has no normals.
  std::string Write(bool shines = false) const;
  size_t Triangles() const { return triangles_.size() / 3; }
  std::vector<Vector3> Corners() const;  // of its triangles, three each

 private:
  struct Vertex {
    Vector3 position, normal{0, 0, 0};
    Color color;
    Vector2 uv{0, 0};
    Holds holds;
  };
  void AddTriangle(size_t a, size_t b, size_t c);
  void Smooth(size_t since);

  std::vector<engine::Mesh::Bone> bones_;
  std::vector<Vertex> vertices_;
  std::vector<size_t> triangles_;
  bool has_texture_ = false;
};

/// A number as files have it, without zeros that say nothing.
std::string Short(float value, int digits = 3);

}  // namespace figures

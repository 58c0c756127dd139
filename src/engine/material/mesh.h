#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/object.h"

namespace engine {

/// The upright box around some points. Around none it is empty.
struct Extent {
  Vector3 low{INFINITY}, high{-INFINITY};

  void Add(Vector3 point) { low = glm::min(low, point), high = glm::max(high, point); }
  bool IsEmpty() const { return !(low.x <= high.x); }
  /// How far its farthest corner is from a point.
  float Reach(Vector3 from) const {
    return IsEmpty() ? 0 : glm::length(glm::max(glm::abs(low - from), glm::abs(high - from)));
  }
};

/// How the triangles of a surface hang together.
class Joints {
 public:
  Joints(const std::vector<int>& indices, size_t vertices);
  /// The third corner of the triangle with an edge from one vertex to another, or -1. Its neighbour has the same edge
  /// in the other direction.
  int Beyond(int from, int to) const;

 private:
  struct Edge {
    int to, third;
  };
  std::vector<Edge> edges_;  // those that begin at the first vertex, then those of the next
  std::vector<int> ends_;    // where those of the vertex before end in that list
};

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

  /// What carries the surface of a figure: a scene object with that name.
  struct Bone {
    std::string name;
    Vector3 position{0}, rotation{0};  // where it stands while the mesh has its own shape; the rotation in degrees

    static void Describe(TypeOf<Bone>& type);
  };
  /// The bones that a vertex follows, each with its part of the whole.
  struct Hold {
    std::array<uint16_t, 4> bones{};
    std::array<float, 4> parts{};
  };
  static constexpr size_t kMostBones = 256;
  std::vector<Bone> bones;
  std::vector<Hold> holds;  // one for each vertex, or none at all

  /// To be called after a change if it is shown already.
  void Changed();
  uint32_t Version() const { return version_; }  // rises with that
  /// The room that it takes: for each bone that of what follows it, or one for all if there are no bones.
  const std::vector<Extent>& Extents() const;
  const Joints& JointsOf(int part) const;  // worked out at the first call after a change

  /// Shapes of one unit across, ready to use.
  static std::shared_ptr<Mesh> Cube();
  static std::shared_ptr<Mesh> Quad();   // upright, and seen from behind its object
  static std::shared_ptr<Mesh> Plane();  // lies flat
  static std::shared_ptr<Mesh> Sphere();
  void BecomeShape(const std::string& name);  // "cube", "quad", "plane" or "sphere"

  /// Whether its vertices follow bones, and the way on which they carry one, if these are the ways of the bones.
  bool IsBent() const { return !holds.empty() && holds.size() == vertices.size(); }
  Matrix4 WayOf(size_t vertex, std::span<const Matrix4> bones) const;

  /// Four corners, from the lower left one on in the direction of the clock, with the whole texture.
  void AddQuad(const std::array<Vector3, 4>& corners, Vector3 normal);

  static void Describe(TypeOf<Mesh>& type);

 private:
  uint32_t version_ = 1;
  mutable std::vector<Extent> extents_;
  mutable uint32_t extents_version_ = 0;
  mutable std::vector<Joints> joints_;  // of each part
  mutable uint32_t joints_version_ = 0;
};

}  // namespace engine

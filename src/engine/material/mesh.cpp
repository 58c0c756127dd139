/*
 * Builds surfaces, lets bones carry them, and answers questions about their shape. The extents and
 * joints are worked out from the lists when asked for and kept until Changed() raises the version,
 * so whoever alters a shown mesh must call it. Scripts replace the lists through the properties in
 * Describe, whose setters do so themselves.
 */
#include "engine/material/mesh.h"

#include <numeric>

#include "engine/type/seen.h"
#include "engine/type/type_of.h"

namespace engine {

// The four corners become two triangles in the first part: a second quad begins at vertex 4 and
// adds 4, 5, 6 and 4, 6, 7. Colours and holds are left alone.
void Mesh::AddQuad(const std::array<Vector3, 4>& corners, Vector3 normal) {
  int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
  normals.insert(normals.end(), 4, normal);
  uvs.insert(uvs.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
  if (parts.empty()) parts.emplace_back();
  for (int corner : {0, 1, 2, 0, 2, 3}) parts[0].push_back(first + corner);
}

/// One side of a cube, as seen from outside.
static void AddSide(Mesh& mesh, Vector3 outward, Vector3 up) {
  // With outward (0, 0, -1) and up (0, 1, 0), right is (0.5, 0, 0) and the first corner (-0.5,
  // -0.5, -0.5). This needs the full up, which is halved afterwards.
  Vector3 right = glm::cross(up, -outward) * 0.5f, middle = outward * 0.5f;
  up *= 0.5f;
  mesh.AddQuad({middle - right - up, middle - right + up, middle + right + up, middle + right - up}, outward);
}

template <class Build>
static std::shared_ptr<Mesh> Make(const char* name, Build build) {
  auto mesh = std::make_shared<Mesh>();
  mesh->name = name;
  build(*mesh);
  return mesh;
}

// All callers share this one mesh, so a change to it shows everywhere; BecomeShape copies its
// lists instead.
std::shared_ptr<Mesh> Mesh::Cube() {
  static auto cube = Make("cube", [](Mesh& mesh) {
    for (Vector3 side : {kRight, -kRight, kForward, -kForward}) AddSide(mesh, side, kUp);
    // These two need another up, since one parallel to the side would make the cross product zero.
    AddSide(mesh, kUp, kForward);
    AddSide(mesh, -kUp, kForward);
  });
  return cube;
}

std::shared_ptr<Mesh> Mesh::Quad() {
  static auto quad = Make("quad", [](Mesh& mesh) {
    mesh.AddQuad({Vector3(-0.5f, -0.5f, 0), {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, -kForward);
  });
  return quad;
}

std::shared_ptr<Mesh> Mesh::Plane() {
  static auto plane = Make("plane", [](Mesh& mesh) {
    mesh.AddQuad({Vector3(-0.5f, 0, -0.5f), {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}}, kUp);
  });
  return plane;
}

std::shared_ptr<Mesh> Mesh::Sphere() {
  static auto sphere = Make("sphere", [](Mesh& mesh) {
    constexpr int kAround = 32, kUpwards = 16;
    mesh.parts.emplace_back();
    // There are 17 rows of 33 vertices: the last column lies on the first, but at the other edge
    // of the texture, which closes the seam.
    for (int row = 0; row <= kUpwards; ++row) {
      for (int column = 0; column <= kAround; ++column) {
        Vector2 uv(static_cast<float>(column) / kAround, static_cast<float>(row) / kUpwards);
        Vector3 direction = FromEuler({90 - 180 * uv.y, 360 * uv.x, 0}) * kForward;
        mesh.vertices.push_back(direction * 0.5f);
        mesh.normals.push_back(direction);
        mesh.uvs.push_back(uv);
        if (row == kUpwards || column == kAround) continue;
        int here = row * (kAround + 1) + column, above = here + kAround + 1;
        mesh.parts[0].insert(mesh.parts[0].end(), {here, above, above + 1, here, above + 1, here + 1});
      }
    }
  });
  return sphere;
}

void Mesh::BecomeShape(const std::string& shape) {
  for (const auto& known : {Cube(), Quad(), Plane(), Sphere()}) {
    if (known->name != shape) continue;
    vertices = known->vertices;
    normals = known->normals;
    uvs = known->uvs;
    parts = known->parts;
    return;
  }
  throw BadValue("there is no shape \"" + shape + "\", only cube, quad, plane and sphere");
}

void Mesh::Changed() {
  ++version_;
  ++seen_changes;
}

const std::vector<Extent>& Mesh::Extents() const {
  if (extents_version_ == version_) return extents_;
  extents_version_ = version_;
  const bool is_bent = IsBent();
  extents_.assign(is_bent ? bones.size() : 1, {});
  for (size_t i = 0; i < vertices.size(); ++i) {
    if (!is_bent) extents_[0].Add(vertices[i]);
    for (size_t j = 0; is_bent && j < holds[i].bones.size(); ++j) {
      // A vertex held by bones 2 and 5 widens both their boxes. Numbers past the bones are
      // skipped, as SetWeights doesn't check them.
      if (holds[i].parts[j] > 0 && holds[i].bones[j] < bones.size()) extents_[holds[i].bones[j]].Add(vertices[i]);
    }
  }
  return extents_;
}

const Joints& Mesh::JointsOf(int part) const {
  if (joints_version_ == version_ && joints_.size() == parts.size()) return joints_[part];
  joints_version_ = version_;
  joints_.clear();
  for (const std::vector<int>& indices : parts) joints_.emplace_back(indices, vertices.size());
  return joints_[part];
}

// Sorts the edges by their first vertex through counting. The first pass counts two places on, the
// sum turns the counts into beginnings one place on, and the second pass moves each beginning to
// its end. One triangle 0, 1, 2 of three vertices gives 0, 0, 1, 1, 1, then 0, 0, 1, 2, 3, and at
// last 0, 1, 2, 3, 3.
Joints::Joints(const std::vector<int>& indices, size_t vertices) : ends_(vertices + 2) {
  auto for_each_edge = [&](const auto& call) {
    auto is_there = [&](int index) { return static_cast<size_t>(index) < vertices; };  // scripts can make meshes too
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const int a = indices[i], b = indices[i + 1], c = indices[i + 2];
      if (is_there(a) && is_there(b) && is_there(c)) call(a, b, c), call(b, c, a), call(c, a, b);
    }
  };
  for_each_edge([this](int from, int, int) { ++ends_[from + 2]; });
  std::partial_sum(ends_.begin(), ends_.end(), ends_.begin());
  edges_.resize(ends_.back());
  for_each_edge([this](int from, int to, int third) { edges_[ends_[from + 1]++] = {to, third}; });
}

// For the triangles 0, 1, 2 and 0, 2, 3, the edge from 0 to 2 gives 3, and the one from 2 to 0
// gives 1.
int Joints::Beyond(int from, int to) const {
  if (static_cast<size_t>(from) + 1 >= ends_.size()) return -1;  // a corner where the surface was cut
  for (int i = ends_[from]; i < ends_[from + 1]; ++i) {
    if (edges_[i].to == to) return edges_[i].third;
  }
  return -1;
}

// Mixes the matrices of the bones by their parts. The used parts stand first, as a part of 0 ends
// the list. The mesh must be bent, since holds is read unchecked.
Matrix4 Mesh::WayOf(size_t vertex, std::span<const Matrix4> carried) const {
  const Hold& hold = holds[vertex];
  Matrix4 way(0);
  for (size_t i = 0; i < hold.bones.size() && hold.parts[i] > 0; ++i) {
    if (hold.bones[i] < carried.size()) way += carried[hold.bones[i]] * hold.parts[i];
  }
  return way;
}

void Mesh::Bone::Describe(TypeOf<Bone>& type) {
  type.Field<&Bone::name>().Field<&Bone::position>().Field<&Bone::rotation>();
}

// Files and scripts write [bone, part, bone, part, ...].
using Numbers = std::vector<std::vector<float>>;

static Numbers Weights(const Mesh& self) {
  Numbers all;
  for (const Mesh::Hold& hold : self.holds) {
    auto& numbers = all.emplace_back();
    for (size_t i = 0; i < hold.bones.size() && hold.parts[i] > 0; ++i) {
      numbers.insert(numbers.end(), {static_cast<float>(hold.bones[i]), hold.parts[i]});
    }
  }
  return all;
}

// The parts may have any positive sum: [2, 3, 5, 1] becomes 0.75 for bone 2 and 0.25 for bone 5.
// The new holds are complete before they replace the old, so a bad list changes nothing.
static void SetWeights(Mesh& self, const Numbers& all) {
  std::vector<Mesh::Hold> holds;
  for (const auto& numbers : all) {
    Mesh::Hold& hold = holds.emplace_back();
    float sum = 0;
    for (size_t i = 1; i < numbers.size(); i += 2) sum += numbers[i];
    if (numbers.size() % 2 || numbers.size() > 2 * hold.bones.size() || !(sum > 0)) {
      throw BadValue("a vertex follows one to four bones: [bone, part, bone, part]");
    }
    for (size_t i = 0; i < numbers.size(); i += 2) {
      hold.bones[i / 2] = static_cast<uint16_t>(std::clamp(numbers[i], 0.0f, 65535.0f));
      hold.parts[i / 2] = numbers[i + 1] / sum;
    }
  }
  self.holds = std::move(holds);
  self.Changed();
}

/// Scripts may change what is shown.
template <auto part>
static void AddPart(TypeOf<Mesh>& type) {
  // A plain Field would leave the extents and joints stale after a script sets the list.
  type.Property(
      std::string(detail::MemberName<part>()), [](const Mesh& self) -> const auto& { return self.*part; },
      [](Mesh& self, auto value) {
        self.*part = std::move(value);
        self.Changed();
      });
}

void Mesh::Describe(TypeOf<Mesh>& type) {
  type.ForScripts("Engine").Field<&Mesh::name>();
  AddPart<&Mesh::vertices>(type);
  AddPart<&Mesh::normals>(type);
  AddPart<&Mesh::uvs>(type);
  AddPart<&Mesh::colors>(type);
  AddPart<&Mesh::parts>(type);
  AddPart<&Mesh::bones>(type);
  type.Property("weights", Weights, SetWeights)
      .Computed(
          "shape", [](const Mesh&) { return std::string(); },
          [](Mesh& self, std::string shape) { self.BecomeShape(shape); })
      .Static<&Mesh::Cube>()
      .Static<&Mesh::Quad>()
      .Static<&Mesh::Plane>()
      .Static<&Mesh::Sphere>();
}

}  // namespace engine

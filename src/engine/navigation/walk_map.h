#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/object.h"

class dtNavMesh;
class dtNavMeshQuery;
class dtQueryFilter;

namespace engine {

/// Where one can walk: the ground of a scene as a mesh, wherever a walker fits. It can be kept as a file.
class WalkMap : public SharedObject {
 public:
  /// Who has to fit everywhere, in metres and degrees.
  struct Walker {
    float radius = 0.5f, height = 2;
    float step = 0.4f;  // the highest that it takes
    float slope = 45;   // the steepest that it climbs

    static void Describe(TypeOf<Walker>& type);
  };
  /// Something that stands in the scene.
  struct Thing {
    std::vector<Vector3> triangles;  // three corners for each, clockwise as seen from outside
    bool is_solid = true;            // and convex; else it is a surface that one could stand under
  };
  /// A place that can be closed and opened again: a doorway.
  struct Gate {
    std::array<Vector2, 4> corners;  // x and z, in the order of the clock or against it
    float bottom = 0, top = 0;
  };
  /// A place on the map. False if it is on none.
  struct Spot {
    Vector3 position{0, 0, 0};
    uint32_t polygon = 0;
    explicit operator bool() const { return polygon != 0; }
  };

  /// Throws std::runtime_error if there is nothing to walk on.
  WalkMap(std::span<const Thing> things, std::span<const Gate> gates, const Walker& walker);
  /// What ToBytes gave. Throws std::runtime_error if it is damaged.
  explicit WalkMap(std::string_view bytes);
  ~WalkMap() override;
  std::string ToBytes() const;

  Spot Nearest(Vector3 point, float radius) const;
  /// Where one ends up by walking straight towards a point and sliding along obstacles.
  Spot Slide(const Spot& from, Vector3 to) const;
  /// The corners of the shortest way, both ends among them. If the goal can't be reached it ends as near as possible.
  std::vector<Vector3> FindPath(const Spot& from, const Spot& to) const;

  void SetGate(int index, bool open);
  /// Rises when a gate opens or closes, so that ways are found anew.
  uint32_t Version() const { return version_; }

  static void Describe(TypeOf<WalkMap>& type);

 private:
  void Open();  // what is in bytes_
  int Polygons() const;
  uint32_t First() const;  // polygon; the others follow

  struct Free {
    void operator()(dtNavMesh* mesh) const;
    void operator()(dtNavMeshQuery* query) const;
  };
  std::string bytes_;  // the library reads and writes them in place
  std::unique_ptr<dtNavMesh, Free> mesh_;
  std::unique_ptr<dtNavMeshQuery, Free> query_;
  std::unique_ptr<dtQueryFilter> filter_;
  mutable std::vector<uint32_t> way_;  // room for the polygons of a path
  uint32_t version_ = 1;
};

}  // namespace engine

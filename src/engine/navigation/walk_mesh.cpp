/*
 * Makes a navigation mesh out of triangles with Recast and packs it for Detour. The triangles
 * become columns of solid cells, the room above them becomes floor where a walker fits, and the
 * floor is cut into regions, outlines and polygons. Each stage reads what the one before has left,
 * so their order matters. Grid picks the size of the cells, and all lengths in cells follow from
 * it. A step that fails throws, and Owned frees what was made until then.
 */
#include "engine/navigation/walk_mesh.h"

#include <DetourAlloc.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <stdexcept>

namespace engine {

namespace {

/// Something that the library has made, and frees.
template <auto free>
struct Free {
  void operator()(auto* thing) const { free(thing); }
};
template <class T, auto free>
using Owned = std::unique_ptr<T, Free<free>>;

void Check(bool done) {
  if (!done) throw std::runtime_error("the ground can't be made into a map for walkers");
}

// Starts inside out, so that the first corner sets both ends. Without corners the size stays
// negative, which Grid turns down.
struct Box {
  Vector3 low{INFINITY}, high{-INFINITY};
  void Add(const WalkMap::Thing& thing) {
    for (Vector3 corner : thing.triangles) low = glm::min(low, corner), high = glm::max(high, corner);
  }
};

/// How finely the scene is looked at: in cells of this width and height.
struct Grid {
  Box scene;
  float width, height;

  Grid(std::span<const WalkMap::Thing> things, const WalkMap::Walker& walker) {
    for (const WalkMap::Thing& thing : things) scene.Add(thing);
    Vector3 size = scene.high - scene.low;
    // Written as a negation so that NaN fails as well. A height of 0 is fine, since level ground
    // has none.
    if (!(size.x > 0 && size.z > 0 && std::isfinite(size.x * size.y * size.z))) {
      throw std::runtime_error("there is nothing to walk on");
    }
    // Large scenes get coarser cells: 1000 by 1000 metres give sqrt(1e6 / 4e6), so cells 0.5
    // metres wide. The limits on height keep within what Recast packs into its spans, 13 bits for
    // a height in a column and 8 bits for the free room above a floor.
    constexpr float kMostColumns = 4e6f, kMostInRow = 30'000, kMostInColumn = 8'000, kMostForWalker = 250;
    width = std::max(
        {0.05f, walker.radius / 3, std::sqrt(size.x * size.z / kMostColumns), std::max(size.x, size.z) / kMostInRow});
    height = std::max({0.02f, walker.height / kMostForWalker, size.y / kMostInColumn});
  }
  int Across(float length) const { return static_cast<int>(std::ceil(length / width)); }
  int Up(float length) const { return static_cast<int>(std::ceil(length / height)); }
};

/// Points out of a triangle; of any length.
Vector3 Outwards(const Vector3* corners) { return glm::cross(corners[1] - corners[0], corners[2] - corners[0]); }

void AddSurface(const WalkMap::Thing& thing, float flattest, int step, rcContext& context, rcHeightfield& scene) {
  // Written as i + 2 because size() - 2 would wrap around for an empty list; corners left over at
  // the end are ignored.
  for (size_t i = 0; i + 2 < thing.triangles.size(); i += 3) {
    const Vector3* corners = &thing.triangles[i];
    // Steep triangles are drawn too, as they still block the way. A normal's y is the cosine of
    // the slope: at a limit of 45 degrees flattest is 0.707, so a slope of 30 degrees with 0.866
    // can be walked on. Undersides have a negative y and never pass.
    Check(rcRasterizeTriangle(&context, &corners[0].x, &corners[1].x, &corners[2].x,
                              Normalized(Outwards(corners)).y > flattest ? RC_WALKABLE_AREA : RC_NULL_AREA, scene,
                              step));
  }
}

/// Only the surfaces were looked at so far, so there may be room for a walker within a house.
void CloseInside(const WalkMap::Thing& thing, const Grid& grid, rcCompactHeightfield& rooms) {
  // Behind all faces means inside only if the thing is convex, so this is called for solid things
  // alone.
  auto is_inside = [&](Vector3 point) {
    for (size_t i = 0; i + 2 < thing.triangles.size(); i += 3) {
      if (glm::dot(Outwards(&thing.triangles[i]), point - thing.triangles[i]) > 0) return false;
    }
    return true;
  };
  Box box;
  box.Add(thing);
  // In cells from the corner of the scene: with a scene that begins at -10 and cells of 0.5, a box
  // from 2 to 5 covers the columns 24 to 29.
  Vector3 from = (box.low - grid.scene.low) / grid.width, to = (box.high - grid.scene.low) / grid.width;
  for (int z = static_cast<int>(from.z); z < std::min(to.z, static_cast<float>(rooms.height)); ++z) {
    for (int x = static_cast<int>(from.x); x < std::min(to.x, static_cast<float>(rooms.width)); ++x) {
      const rcCompactCell& column = rooms.cells[x + z * rooms.width];
      for (size_t i = column.index, end = i + column.count; i < end; ++i) {
        // The middle of the cell, two cells above the floor. Over the thing's own top this point
        // is already outside, so one can still stand on a roof.
        Vector3 above{(x + 0.5f) * grid.width, (rooms.spans[i].y + 2) * grid.height, (z + 0.5f) * grid.width};
        if (is_inside(grid.scene.low + above)) rooms.areas[i] = RC_NULL_AREA;
      }
    }
  }
}

}  // namespace

std::string BuildWalkMesh(std::span<const WalkMap::Thing> things, std::span<const WalkMap::Gate> gates,
                          const WalkMap::Walker& walker) {
  // Gates take the areas 1 to 62. The next one, 63, is RC_WALKABLE_AREA, and a gate with it could
  // not be told from ordinary ground.
  if (gates.size() >= RC_WALKABLE_AREA) throw std::runtime_error("a map for walkers has 62 gates at most");
  const Grid grid(things, walker);
  const Vector3 &low = grid.scene.low, &high = grid.scene.high;
  // Headroom is rounded up and the step down, so that rounding never lets a walker through where
  // it doesn't fit: with cells 0.02 high, a step of 0.41 counts as 20 cells.
  const int headroom = grid.Up(walker.height), step = static_cast<int>(walker.step / grid.height);
  rcContext context(false);

  // What is solid, column by column.
  Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
  // One more cell each way, because what lies exactly on the far edge falls into the next one: 10
  // metres in cells of 0.5 fill 20, and the edge is in the 21st.
  Check(rcCreateHeightfield(&context, *solid, grid.Across(high.x - low.x) + 1, grid.Across(high.z - low.z) + 1, &low.x,
                            &high.x, grid.width, grid.height));
  for (const WalkMap::Thing& thing : things) {
    AddSurface(thing, std::cos(walker.slope / kDegrees), step, context, *solid);
  }
  // This one makes low things such as kerbs walkable and the next two take floor away, at ledges
  // and under low ceilings. It goes first so that they also judge what it has added.
  rcFilterLowHangingWalkableObstacles(&context, step, *solid);
  rcFilterLedgeSpans(&context, headroom, step, *solid);
  rcFilterWalkableLowHeightSpans(&context, headroom, *solid);

  // Where a walker fits.
  Owned<rcCompactHeightfield, rcFreeCompactHeightfield> rooms(rcAllocCompactHeightfield());
  Check(rcBuildCompactHeightfield(&context, headroom, step, *solid, *rooms));
  solid.reset();
  // Has to happen before the floor is eroded, so that walkers keep their radius from these places
  // too.
  for (const WalkMap::Thing& thing : things) {
    if (thing.is_solid) CloseInside(thing, grid, *rooms);
  }
  Check(rcErodeWalkableArea(&context, grid.Across(walker.radius), *rooms));
  for (size_t i = 0; i < gates.size(); ++i) {
    std::array<Vector3, 4> corners;
    // Only x and z of the corners count; the height of the gate is given by its bottom and top.
    for (size_t c = 0; c < 4; ++c) corners[c] = {gates[i].corners[c].x, 0, gates[i].corners[c].y};
    // Marks only floor that is still walkable. Where gates overlap, the later one has it.
    rcMarkConvexPolyArea(&context, &corners[0].x, 4, gates[i].bottom, gates[i].top, static_cast<uint8_t>(i + 1),
                         *rooms);
  }
  // The regions grow from the distances to the nearest edge, so these are needed first.
  Check(rcBuildDistanceField(&context, *rooms));
  // Both sizes are in cells. Islands below 64 are dropped and regions below 400 join a neighbour
  // if they can; with cells of 1/6 metre that is about 1.8 and 11 square metres. Regions of
  // different areas never join, so a gate keeps polygons of its own.
  Check(rcBuildRegions(&context, *rooms, 0, 8 * 8, 20 * 20));

  // Their outlines as polygons, with the heights between the corners.
  Owned<rcContourSet, rcFreeContourSet> outlines(rcAllocContourSet());
  // With cells of 0.5 metres, 12 metres are only 24 cells, so the 40 hold and a side may be 20
  // metres long.
  const int longest_side = std::max(grid.Across(12), 40);  // short ones take long where the ground is endless
  Check(rcBuildContours(&context, *rooms, 1.3f, longest_side, *outlines));
  Owned<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
  Check(rcBuildPolyMesh(&context, *outlines, DT_VERTS_PER_POLYGON, *mesh));
  if (mesh->npolys == 0) throw std::runtime_error("there is no ground that a walker fits on");
  Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heights(rcAllocPolyMeshDetail());
  Check(rcBuildPolyMeshDetail(&context, *mesh, *rooms, 6 * grid.width, 0.05f, *heights));

  dtNavMeshCreateParams parts{};
  parts.verts = mesh->verts;
  parts.vertCount = mesh->nverts;
  parts.polys = mesh->polys;
  // Recast leaves the flags to its caller; WalkMap::Open sets them once the mesh is loaded.
  parts.polyFlags = mesh->flags;
  parts.polyAreas = mesh->areas;
  parts.polyCount = mesh->npolys;
  parts.nvp = mesh->nvp;
  parts.detailMeshes = heights->meshes;
  parts.detailVerts = heights->verts;
  parts.detailVertsCount = heights->nverts;
  parts.detailTris = heights->tris;
  parts.detailTriCount = heights->ntris;
  std::copy_n(mesh->bmin, 3, parts.bmin);
  std::copy_n(mesh->bmax, 3, parts.bmax);
  parts.walkableHeight = walker.height;
  parts.walkableRadius = walker.radius;
  parts.walkableClimb = walker.step;
  parts.cs = grid.width;
  parts.ch = grid.height;
  parts.buildBvTree = true;
  uint8_t* data = nullptr;
  int size = 0;
  Check(dtCreateNavMeshData(&parts, &data, &size));
  Owned<uint8_t, dtFree> owned(data);
  // The bytes are copied into the string before owned frees them.
  return {reinterpret_cast<char*>(data), static_cast<size_t>(size)};
}

}  // namespace engine

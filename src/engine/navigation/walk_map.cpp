/*
 * Answers questions about walking with a Detour mesh of a single tile, which lies in bytes_ and is
 * used there in place. Both constructors fill bytes_ and then call Open, which has to come before
 * any query. Gates are polygons marked by their area; closing one changes their flags, and the
 * filter that all queries share lets only open polygons through.
 */
#include "engine/navigation/walk_map.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/data/compression.h"
#include "engine/navigation/walk_mesh.h"
#include "engine/type/type_of.h"

namespace engine {

static constexpr uint16_t kOpen = 1, kClosed = 2;

void WalkMap::Free::operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
void WalkMap::Free::operator()(dtNavMeshQuery* query) const { dtFreeNavMeshQuery(query); }

// Stands here because the Detour types are only declared in the header, and deleting them needs
// their definitions.
WalkMap::~WalkMap() = default;

WalkMap::WalkMap(std::span<const Thing> things, std::span<const Gate> gates, const Walker& walker)
    : bytes_(BuildWalkMesh(things, gates, walker)) {
  Open();
}

// The checksum stands at the end.

std::string WalkMap::ToBytes() const {
  uint32_t sum = Checksum(bytes_);
  return bytes_ + std::string(reinterpret_cast<const char*>(&sum), sizeof sum);
}

WalkMap::WalkMap(std::string_view bytes) {
  uint32_t sum = 0;
  // Has to come first: with fewer bytes than the checksum, the subtraction below would wrap
  // around.
  if (bytes.size() < sizeof(dtMeshHeader) + sizeof sum) throw std::runtime_error("a map for walkers is cut off");
  bytes_ = bytes.substr(0, bytes.size() - sizeof sum);
  std::memcpy(&sum, &bytes[bytes_.size()], sizeof sum);
  if (sum != Checksum(bytes_)) throw std::runtime_error("a map for walkers is damaged");
  Open();
}

void WalkMap::Open() {
  mesh_.reset(dtAllocNavMesh());
  query_.reset(dtAllocNavMeshQuery());
  filter_ = std::make_unique<dtQueryFilter>();
  filter_->setIncludeFlags(kOpen);
  auto* data = reinterpret_cast<uint8_t*>(bytes_.data());
  // The flags of 0 leave the bytes in the hands of this object, so bytes_ must neither move nor
  // change its size while the mesh lives.
  if (dtStatusFailed(mesh_->init(data, static_cast<int>(bytes_.size()), 0))) {
    throw std::runtime_error("a map for walkers has a format that this version can't read");
  }
  // A path passes a polygon once at most, so this is room enough for the longest.
  way_.resize(Polygons());
  for (int i = 0; i < Polygons(); ++i) mesh_->setPolyFlags(First() | i, kOpen);
  // A search may look at every polygon more than once.
  query_->init(mesh_.get(), std::clamp(4 * Polygons(), 64, 65'535));
}

// Detour's getTile that isn't const is private, hence as_const.
int WalkMap::Polygons() const { return std::as_const(*mesh_).getTile(0)->header->polyCount; }
// The index of a polygon fills the lowest bits of its reference, so First() | i names polygon i.
uint32_t WalkMap::First() const { return mesh_->getPolyRefBase(std::as_const(*mesh_).getTile(0)); }

WalkMap::Spot WalkMap::Nearest(Vector3 point, float radius) const {
  Spot spot;
  const Vector3 reach(radius);
  query_->findNearestPoly(&point.x, &reach.x, filter_.get(), &spot.polygon, &spot.position.x);
  // Detour searches a box, whose corners lie beyond the radius: with radius 1, a place 0.9 off in
  // both x and z is 1.27 away and is dropped.
  return spot && glm::distance(point, spot.position) <= radius ? spot : Spot{};
}

WalkMap::Spot WalkMap::Slide(const Spot& from, Vector3 to) const {
  Spot spot = from;
  uint32_t passed[64];
  int count = 0;
  query_->moveAlongSurface(from.polygon, &from.position.x, &to.x, filter_.get(), &spot.position.x, passed, &count, 64);
  // The last polygon passed is the one where the walk ended. If none is reported, the spot keeps
  // the polygon that it came from.
  if (count > 0) spot.polygon = passed[count - 1];
  // The move follows the surface only roughly in height, so y is looked up afterwards.
  query_->getPolyHeight(spot.polygon, &spot.position.x, &spot.position.y);
  return spot;
}

std::vector<Vector3> WalkMap::FindPath(const Spot& from, const Spot& to) const {
  int passed = 0;
  query_->findPath(from.polygon, to.polygon, &from.position.x, &to.position.x, filter_.get(), way_.data(), &passed,
                   static_cast<int>(way_.size()));
  if (passed == 0) return {};
  Vector3 end = to.position;
  // The path ended early because the goal can't be reached, so the way leads to the point of its
  // last polygon that is closest to the goal.
  if (way_[passed - 1] != to.polygon) query_->closestPointOnPoly(way_[passed - 1], &to.position.x, &end.x, nullptr);

  std::vector<Vector3> corners(2 * passed + 2);
  int count = 0;
  query_->findStraightPath(&from.position.x, &end.x, way_.data(), passed, &corners[0].x, nullptr, nullptr, &count,
                           static_cast<int>(corners.size()));
  corners.resize(count);
  return corners;
}

void WalkMap::SetGate(int index, bool open) {
  for (int i = 0; i < Polygons(); ++i) {
    uint8_t area = 0;
    mesh_->getPolyArea(First() | i, &area);
    // Area 0 means no ground, so gate 0 has area 1, gate 1 has area 2, and so on.
    if (area == index + 1) mesh_->setPolyFlags(First() | i, open ? kOpen : kClosed);
  }
  ++version_;
}

void WalkMap::Describe(TypeOf<WalkMap>&) {}

void WalkMap::Walker::Describe(TypeOf<Walker>& type) {
  type.Field<&Walker::radius>().Field<&Walker::height>().Field<&Walker::step>().Field<&Walker::slope>();
}

}  // namespace engine

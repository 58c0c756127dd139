#include "engine/draw/cpu/triangles.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/draw/cpu/slope.h"

namespace engine {

namespace {

/// A corner in its place: x, y and z are multiplied with w.
struct Corner {
  Vector4 position;
  Color color;
  Vector2 uv;
};

std::vector<Corner> CornersOf(const Shape& shape, const Item& item) {
  std::vector<Corner> corners;
  corners.reserve(shape.vertices.size());
  for (const Vertex& vertex : shape.vertices) {
    corners.push_back({item.to_target * Vector4(vertex.position, 0, 1), vertex.color * item.color, vertex.uv});
  }
  return corners;
}

/// Only those that the part has.
std::vector<Corner> CornersOf(const Mesh& mesh, const std::vector<int>& part, const Item& item) {
  std::vector<Corner> corners(mesh.vertices.size());
  std::vector<bool> is_done(corners.size());
  const bool is_bent = !item.bones.empty() && mesh.IsBent();
  const glm::mat3 turn(item.to_world);
  for (int index : part) {
    const auto i = static_cast<size_t>(index);
    if (i >= corners.size() || is_done[i]) continue;
    is_done[i] = true;
    Vector4 position(mesh.vertices[i], 1);
    Vector3 normal = i < mesh.normals.size() ? mesh.normals[i] : kZero;
    if (is_bent) {
      Matrix4 way = mesh.WayOf(i, item.bones);
      position = way * position;
      normal = glm::mat3(way) * normal;
    }
    Color color = i < mesh.colors.size() ? mesh.colors[i] : Color{};
    if (item.light && i < mesh.normals.size()) {
      Vector3 light = item.light->On(Normalized(turn * normal));
      color = {color.r * light.x, color.g * light.y, color.b * light.z, color.a};
    }
    corners[i] = {item.to_target * position, color * item.color, i < mesh.uvs.size() ? mesh.uvs[i] : Vector2(0)};
  }
  return corners;
}

std::vector<Corner> Corners(const Region& region, Color color) {
  auto corner = [&](int x, int y) { return Corner{{x, y, 0, 1}, color, {0, 0}}; };
  return {corner(region.left, region.bottom), corner(region.left, region.top), corner(region.right, region.top),
          corner(region.right, region.bottom)};
}

/// Makes triangles of corners, without what lies outside of the picture.
class Cutter {
 public:
  Cutter(const Region& clip, Look::Side side) : clip_(clip), side_(side) {}

  std::vector<Triangles::Triangle> Cut(std::span<const Corner> corners, std::span<const int> indices) {
    triangles_.reserve(indices.size() / 3);
    auto is_there = [&](int index) { return index >= 0 && static_cast<size_t>(index) < corners.size(); };
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      if (!std::ranges::all_of(indices.subspan(i, 3), is_there)) continue;  // scripts can make meshes too
      const Corner &a = corners[indices[i]], &b = corners[indices[i + 1]], &c = corners[indices[i + 2]];
      int hidden = 0;
      for (const Corner* corner : {&a, &b, &c}) hidden += corner->position.z < -corner->position.w;
      if (hidden == 0)
        Add(a, b, c);
      else if (hidden < 3)
        AddCut(a, b, c);
    }
    return std::move(triangles_);
  }

 private:
  /// Leaves out what is nearer than the near plane.
  void AddCut(const Corner& a, const Corner& b, const Corner& c) {
    std::vector<Corner> rest;
    const Corner* corners[] = {&a, &b, &c, &a};
    for (int i = 0; i < 3; ++i) {
      const Corner &from = *corners[i], &to = *corners[i + 1];
      float before = from.position.z + from.position.w, after = to.position.z + to.position.w;
      if (before >= 0) rest.push_back(from);
      if ((before >= 0) == (after >= 0)) continue;
      float part = before / (before - after);
      rest.push_back(
          {Lerp(from.position, to.position, part), Lerp(from.color, to.color, part), Lerp(from.uv, to.uv, part)});
    }
    for (size_t i = 2; i < rest.size(); ++i) Add(rest[0], rest[i - 1], rest[i]);
  }

  void Add(const Corner& a, const Corner& b, const Corner& c) {
    Triangles::Triangle triangle;
    bool is_beyond = true;
    for (Triangles::Point* point = triangle.points; const Corner* corner : {&a, &b, &c}) {
      is_beyond &= corner->position.z > corner->position.w;
      float w = 1 / corner->position.w;
      *point++ = {
          corner->position.x * w, corner->position.y * w, corner->position.z * w, w, corner->uv.x, corner->uv.y, {}};
    }
    const auto& [p, q, r] = triangle.points;
    if (side_ != Look::Side::Both && (side_ == Look::Side::Front) == IsSeenFromBehind(p, q, r)) return;
    if (is_beyond || !HasPixels(p.x, q.x, r.x, clip_.left, clip_.right)) return;
    if (!HasPixels(p.y, q.y, r.y, clip_.bottom, clip_.top)) return;
    for (Triangles::Point* point = triangle.points; const Corner* corner : {&a, &b, &c}) {
      point++->color = ToPixel(corner->color);
    }
    triangles_.push_back(triangle);
  }

  static bool IsSeenFromBehind(const Triangles::Point& a, const Triangles::Point& b, const Triangles::Point& c) {
    return TriangleSlopes({a.x, a.y}, {b.x, b.y}, {c.x, c.y}).Area() > 0;
  }

  /// Figures that are far away consist of triangles that mostly lie between the middles of pixels.
  static bool HasPixels(float a, float b, float c, int least, int most) {
    const auto [low, high] = std::minmax({a, b, c});
    return FirstBehind(low, least, most) < FirstBehind(high, least, most);
  }

  const Region& clip_;
  const Look::Side side_;
  std::vector<Triangles::Triangle> triangles_;
};

/// Finds the halves of upright rectangles, which are filled in one go.
void FindRectangles(std::vector<Triangles::Triangle>& triangles) {
  for (size_t i = 0; i + 1 < triangles.size(); ++i) {
    const auto& [a, b, c] = triangles[i].points;
    const auto& [first, second, d] = triangles[i + 1].points;
    auto is_same = [&](auto part) { return a.*part == b.*part && b.*part == c.*part && c.*part == d.*part; };
    auto lies_along = [](const auto& p, const auto& q, auto place, auto uv) {
      return p.*place == q.*place && p.*uv == q.*uv;
    };
    using Point = Triangles::Point;
    triangles[i].begins_rectangle = first == a && second == c && is_same(&Point::w) && is_same(&Point::depth) &&
                                    is_same(&Point::color) && lies_along(a, b, &Point::x, &Point::u) &&
                                    lies_along(b, c, &Point::y, &Point::v) && lies_along(c, d, &Point::x, &Point::u) &&
                                    lies_along(d, a, &Point::y, &Point::v);
    i += triangles[i].begins_rectangle;
  }
}

constexpr int kQuad[] = {0, 1, 2, 0, 2, 3};

}  // namespace

Triangles::Triangles(const Item& item) {
  Cutter cutter(item.clip, item.look.side);
  if (item.shape) {
    all = cutter.Cut(CornersOf(*item.shape, item), item.shape->indices);
  } else if (item.mesh) {
    const std::vector<int>& part = item.mesh->parts[item.part];
    all = cutter.Cut(CornersOf(*item.mesh, part, item), part);
  } else {
    all = cutter.Cut(Corners(item.clip, item.color), kQuad);
  }
  if (!item.mesh) FindRectangles(all);
}

}  // namespace engine

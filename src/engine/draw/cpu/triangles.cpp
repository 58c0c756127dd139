/*
 * Turns an item into triangles in the target and lists them by tile. The corners of a shape, a
 * mesh part or a plain rectangle are moved into the target and given to a Cutter, which cuts at
 * the near plane, drops what can't be seen and fills `points` and `all`. Then the halves of
 * rectangles are joined, unless the item is a mesh, and the triangles are sorted into tiles.
 * Sorting has to come last, because the lists hold places in `all`, which joining moves.
 */
#include "engine/draw/cpu/triangles.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/draw/cpu/slope.h"
#include "engine/material/mipmaps.h"

namespace engine {

namespace {

/// A corner in its place: x, y and z are multiplied with w.
struct Corner {
  Vector4 position{0, 0, 0, 1};
  Color color;
  Vector2 uv{0, 0};
};

/// Whether triangles of an item are solid if their corners are opaque. Those of shapes aren't treated as solid: most
/// shapes have soft edges, and nothing needs to be measured where depth doesn't count.
bool MayBeSolid(const Item& item) {
  return !item.shape && !item.mask.picture && item.look.mix != Look::Mix::Add &&
         (!item.texture || item.texture->Levels().IsOpaque());
}

/// Makes triangles of corners, without what lies outside of the picture.
class Cutter {
 public:
  Cutter(const Item& item, size_t corners, Triangles& triangles)
      : clip_(item.clip),
        side_(item.look.side),
        may_be_solid_(MayBeSolid(item)),
        replaces_(item.look.mix == Look::Mix::Replace),
        triangles_(triangles) {
    corners_.reserve(corners);
    triangles.points.reserve(corners);
  }

  // Corner and point get the same place in their lists, since Add uses one index for both. So
  // `points` has to be empty at first, and all corners have to be there before triangles are
  // added. A hidden corner gets a point too, but no triangle uses it.
  void AddCorner(const Corner& corner) {
    corners_.push_back(corner);
    triangles_.points.push_back(PointOf(corner));
  }

  /// Three corners each.
  void Add(std::span<const int> indices) {
    triangles_.all.reserve(indices.size() / 3);
    auto is_there = [this](int index) { return index >= 0 && static_cast<size_t>(index) < corners_.size(); };
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const int a = indices[i], b = indices[i + 1], c = indices[i + 2];
      if (!is_there(a) || !is_there(b) || !is_there(c)) continue;  // scripts can make meshes too
      // Uncut triangles share the points that are there already. Cut ones get points of their own,
      // and with three hidden corners nothing is left.
      const int hidden = IsHidden(corners_[a]) + IsHidden(corners_[b]) + IsHidden(corners_[c]);
      if (hidden == 0)
        Add(a, b, c);
      else if (hidden < 3)
        AddCut(corners_[a], corners_[b], corners_[c]);
    }
  }

 private:
  static Triangles::Point PointOf(const Corner& corner) {
    const float w = 1 / corner.position.w;
    const Vector3 place = Vector3(corner.position) * w;
    return {place.x, place.y, place.z, w, corner.uv.x, corner.uv.y, ToPixel(corner.color)};
  }

  /// Nearer than the near plane.
  static bool IsHidden(const Corner& corner) { return corner.position.z < -corner.position.w; }

  /// Leaves out what is hidden.
  void AddCut(const Corner& a, const Corner& b, const Corner& c) {
    const auto first = static_cast<int>(triangles_.points.size());
    // The first corner stands at the end again, so that all three edges are walked alike. One
    // hidden corner leaves four points, two leave three.
    const Corner* corners[] = {&a, &b, &c, &a};
    for (int i = 0; i < 3; ++i) {
      const Corner &from = *corners[i], &to = *corners[i + 1];
      if (!IsHidden(from)) triangles_.points.push_back(PointOf(from));
      if (IsHidden(from) == IsHidden(to)) continue;
      // Both are measured from the near plane, and just one is negative, so the difference below
      // is never zero. With 3 before and -1 after, the edge is cut at 3 / 4 of its length. This is
      // done before dividing by w, while all values still change evenly along the edge.
      const float before = from.position.z + from.position.w, after = to.position.z + to.position.w;
      const float part = before / (before - after);
      triangles_.points.push_back(PointOf(
          {Lerp(from.position, to.position, part), Lerp(from.color, to.color, part), Lerp(from.uv, to.uv, part)}));
    }
    // A fan around the first new point: four points give 0, 1, 2 and 0, 2, 3. They keep the
    // direction of the corners, and so the side that is seen.
    for (int last = first + 2; last < static_cast<int>(triangles_.points.size()); ++last) Add(first, last - 1, last);
  }

  void Add(int a, int b, int c) {
    const Triangles::Point &p = triangles_.points[a], &q = triangles_.points[b], &r = triangles_.points[c];
    const float area = TriangleSlopes({p.x, p.y}, {q.x, q.y}, {r.x, r.y}).Area();
    // Slopes divide by the area, so it can't be zero. A w of zero leads to places that aren't
    // finite, which end here too. Behind the far plane a triangle is dropped only as a whole,
    // never cut.
    if (area == 0 || !std::isfinite(area) || (p.depth > 1 && q.depth > 1 && r.depth > 1)) return;
    // A positive area is seen from behind: Front drops those, and Back drops the others.
    if (side_ != Look::Side::Both && (side_ == Look::Side::Front) == (area > 0)) return;
    const auto [left, right] = Pixels(p.x, q.x, r.x, clip_.left, clip_.right);
    const auto [bottom, top] = Pixels(p.y, q.y, r.y, clip_.bottom, clip_.top);
    if (left >= right || bottom >= top) return;  // far away, most lie between the middles of pixels
    // Alpha doesn't matter where pixels are replaced. Otherwise the bits give 255 only if all
    // three corners have it.
    const bool is_solid = may_be_solid_ && (replaces_ || (p.color.a & q.color.a & r.color.a) == 255);
    triangles_.all.push_back({{a, b, c}, {left, bottom, right, top}, is_solid, area > 0});
  }

  /// From the first up to and without the last.
  static std::pair<int, int> Pixels(float a, float b, float c, int least, int most) {
    // From 1.2 to 3.5 gives 1 and 3: pixel 1 has its middle at 1.5, behind the edge, while the
    // middle of pixel 3 lies right on the far edge, so it is left to the neighbour.
    const auto [low, high] = std::minmax({a, b, c});
    return {FirstBehind(low, least, most), FirstBehind(high, least, most)};
  }

  const Region clip_;
  const Look::Side side_;
  const bool may_be_solid_, replaces_;
  std::vector<Corner> corners_;
  Triangles& triangles_;
};

/// Joins the halves of upright rectangles, which are filled in one go.
void JoinRectangles(Triangles& triangles) {
  std::vector<Triangles::Triangle>& all = triangles.all;
  size_t count = 0;
  for (size_t i = 0; i < all.size(); ++i) {
    // `count` never gets ahead of `i`, so triangles still to be looked at aren't overwritten.
    Triangles::Triangle& triangle = all[count++] = all[i];
    if (i + 1 == all.size()) break;
    const auto& [a, b, c] = triangles.CornersOf(triangle);
    const auto& [first, second, d] = triangles.CornersOf(all[i + 1]);
    auto is_same = [&](auto part) { return a.*part == b.*part && b.*part == c.*part && c.*part == d.*part; };
    auto lies_along = [](const auto& p, const auto& q, auto place, auto uv) {
      return p.*place == q.*place && p.*uv == q.*uv;
    };
    using Point = Triangles::Point;
    // The halves have to come as a, b, c and a, c, d, with a to b upright; other orders stay two
    // triangles. Since a and c are opposite corners, the bounds of the first half already hold the
    // whole rectangle.
    triangle.is_rectangle = first == a && second == c && is_same(&Point::w) && is_same(&Point::depth) &&
                            is_same(&Point::color) && lies_along(a, b, &Point::x, &Point::u) &&
                            lies_along(b, c, &Point::y, &Point::v) && lies_along(c, d, &Point::x, &Point::u) &&
                            lies_along(d, a, &Point::y, &Point::v);
    // The other half is skipped, as the first now stands for both.
    i += triangle.is_rectangle;
  }
  all.resize(count);
}

void AddShape(const Shape& shape, const Item& item, Triangles& triangles) {
  Cutter cutter(item, shape.vertices.size(), triangles);
  for (const Vertex& vertex : shape.vertices) {
    cutter.AddCorner({item.to_target * Vector4(vertex.position, 0, 1), vertex.color * item.color, vertex.uv});
  }
  cutter.Add(shape.indices);
}

void AddPart(const Mesh& mesh, const std::vector<int>& part, const Item& item, Triangles& triangles) {
  const size_t count = mesh.vertices.size();
  std::vector<char> is_needed(count);
  for (const int index : part) {
    // The cast makes a negative index huge, so this one comparison keeps out both kinds of wrong
    // ones.
    if (static_cast<size_t>(index) < count) is_needed[index] = true;  // scripts can make meshes too
  }
  Cutter cutter(item, count, triangles);
  const bool is_bent = !item.bones.empty() && mesh.IsBent();
  const glm::mat3 turn(item.to_world);
  for (size_t i = 0; i < count; ++i) {
    if (!is_needed[i]) {
      // A corner that this part doesn't use still takes its place, or the indices behind it would
      // point to the wrong ones. It is spared the bending and lighting.
      cutter.AddCorner({});
      continue;
    }
    Vector4 position(mesh.vertices[i], 1);
    const bool is_lit = item.light && i < mesh.normals.size();
    Vector3 normal = is_lit ? mesh.normals[i] : kZero;
    if (is_bent) {
      const Matrix4 way = mesh.WayOf(i, item.bones);
      // Bones come first, as both the light and the way into the target start from the bent mesh.
      position = way * position;
      normal = glm::mat3(way) * normal;
    }
    Color color = i < mesh.colors.size() ? mesh.colors[i] : Color{};
    if (is_lit) {
      // Only the turning part of the matrix is used, for a normal has no place. It may change the
      // length, so that is set right afterwards.
      const Vector3 light = item.light->On(Normalized(turn * normal));
      color = {color.r * light.x, color.g * light.y, color.b * light.z, color.a};
    }
    cutter.AddCorner({item.to_target * position, color * item.color, i < mesh.uvs.size() ? mesh.uvs[i] : Vector2(0)});
  }
  cutter.Add(part);
}

void AddRectangle(const Region& region, const Item& item, Triangles& triangles) {
  Cutter cutter(item, 4, triangles);
  // The region is in pixels of the target already, so no matrix is needed and w is 1.
  cutter.AddCorner({{region.left, region.bottom, 0, 1}, item.color});
  cutter.AddCorner({{region.left, region.top, 0, 1}, item.color});
  cutter.AddCorner({{region.right, region.top, 0, 1}, item.color});
  cutter.AddCorner({{region.right, region.bottom, 0, 1}, item.color});
  // The order that JoinRectangles looks for. Its area is negative, so it is seen from the front.
  cutter.Add(std::array{0, 1, 2, 0, 2, 3});
}

}  // namespace

Triangles::Triangles(const Item& item) {
  if (item.shape)
    AddShape(*item.shape, item, *this);
  else if (item.mesh)
    AddPart(*item.mesh, item.mesh->parts[item.part], item, *this);
  else
    AddRectangle(item.clip, item, *this);
  if (!item.mesh) JoinRectangles(*this);
  // With smooth edges a triangle is also listed in tiles that it reaches only with its margin.
  SortIntoTiles(item.look.smooth ? Tile::kMargin : 0);
}

void Triangles::SortIntoTiles(int margin) {
  // Grows to a rectangle around all touched tiles, which sets the size of `ends_`. It has to be
  // complete before places are worked out from it.
  for (const Triangle& triangle : all) tiles_ = tiles_.With(Tile::Around(triangle.bounds.Grown(margin)));
  auto for_each = [this, margin](const auto& call) {  // triangle and each of its tiles
    for (size_t i = 0; i < all.size(); ++i) {
      const Region tiles = Tile::Around(all[i].bounds.Grown(margin));
      for (int row = tiles.bottom; row < tiles.top; ++row) {
        const int first = (row - tiles_.bottom) * tiles_.Width() - tiles_.left;
        for (int column = tiles.left; column < tiles.right; ++column) call(static_cast<int>(i), ends_[first + column]);
      }
    }
  };
  ends_.resize(static_cast<size_t>(tiles_.Width()) * tiles_.Height());
  // The first round counts the triangles of each tile, and the second puts them in their places.
  for_each([](int, int& count) { ++count; });
  int sum = 0;
  // Turns counts into beginnings: 2, 0, 3 become 0, 2, 2, with a sum of 5.
  for (int& end : ends_) sum += std::exchange(end, sum);
  sorted_.resize(sum);
  // Each entry moves its tile's beginning on, until it is the end: 0, 2, 2 become 2, 2, 5.
  // Triangles come in the order of `all`, so each tile keeps that order.
  for_each([this](int triangle, int& end) { sorted_[end++] = triangle; });
}

std::span<const int> Triangles::In(const Tile& tile) const {
  // Tiles outside have no entry in `ends_`.
  if (tiles_.And({tile.column, tile.row, tile.column + 1, tile.row + 1}).IsEmpty()) return {};
  const int place = (tile.row - tiles_.bottom) * tiles_.Width() + tile.column - tiles_.left;
  // A tile begins where the one before ends. With ends of 2, 2, 5 the second tile is empty, and
  // the third has three triangles.
  const int begin = place == 0 ? 0 : ends_[place - 1];
  return std::span(sorted_).subspan(begin, ends_[place] - begin);
}

}  // namespace engine

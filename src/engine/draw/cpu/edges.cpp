#include "engine/draw/cpu/edges.h"

#include <algorithm>

#include "engine/draw/cpu/channels.h"

namespace engine {

// ---- Where the border runs

namespace {

// From the middle of a pixel to that of its neighbour, to the right or upwards.
constexpr int kAlongRow = 0, kUpwards = 1;

/// Where the surface of a triangle ends, from the middle of one of its pixels on in a direction, 1 or -1. Many
/// triangles are smaller than a pixel, so the surface may go on with the next ones.
template <int axis>
Border EndOf(const Solid& solid, Vector2 middle, float direction) {
  constexpr int kMostTriangles = 16, across = 1 - axis;
  const Item& item = *solid.item;
  const std::vector<Triangles::Point>& points = item.note.triangles->points;
  std::array<int, 3> corners = solid.triangle->corners;
  Border end;
  float distance = -1;
  for (int count = 0; count < kMostTriangles; ++count) {
    int left_by = -1;
    for (int i = count > 0; i < 3; ++i) {  // the next ones are entered by their first edge
      const Triangles::Point &a = points[corners[i]], &b = points[corners[(i + 1) % 3]];
      const Vector2 from(a.x, a.y), to(b.x, b.y);
      if ((from[across] < middle[across]) == (to[across] < middle[across])) continue;
      const float slope = (to[axis] - from[axis]) / (to[across] - from[across]);
      const Border edge{from[axis] - from[across] * slope, slope};
      const float way = (edge.At(middle[across]) - middle[axis]) * direction;
      if (way <= distance) continue;
      distance = way;
      end = edge;
      left_by = i;
    }
    if (left_by < 0) return end;  // the surface turns back
    if (distance >= 1) break;
    const int from = corners[left_by], to = corners[(left_by + 1) % 3];
    const int third = item.mesh->JointsOf(item.part).Beyond(to, from);
    if (static_cast<size_t>(third) >= points.size()) return end;
    corners = {to, from, third};
  }
  return {direction * INFINITY};
}

/// Whether the colours of two triangles go over into each other.
bool AreJoined(const Solid& a, const Solid& b) {
  const auto &corners = a.triangle->corners, &others = b.triangle->corners;
  return a.item == b.item && std::ranges::find_first_of(corners, others) != corners.end();
}

/// Whether a surface surely goes on as far as the next pixel.
template <int axis>
bool IsWide(const Solid& solid) {
  const Region& bounds = solid.triangle->bounds;
  return (axis == kAlongRow ? bounds.Width() : bounds.Height()) > 3;
}

/// The line on which two surfaces are equally far away, if that is surely their border. At a corner that points at the
/// viewer, like that of a house, each of the two would be nearer beyond it. Elsewhere a narrow one may end before.
template <int axis>
Border CornerOf(const Solid& first, const Solid& second) {
  constexpr float kLeast = 2e-6f;  // if they lie side by side in a plane, it's nothing but rounding
  const Slope &a = first.depth, &b = second.depth;
  const Vector2 slope(a.dx - b.dx, a.dy - b.dy);
  const bool is_sure = slope[axis] < 0 || (IsWide<axis>(first) && IsWide<axis>(second));
  if (!(std::abs(slope[axis]) > kLeast) || !is_sure) return {};
  return {(b.start - a.start) / slope[axis], -slope[1 - axis] / slope[axis]};
}

/// Where the second of two surfaces comes before the first one.
template <int axis>
Border CrossingOf(const Slope& first, const Slope& second, Vector2 middle) {
  const Vector2 slope(first.dx - second.dx, first.dy - second.dy);
  const float start = first.start - second.start, here = start + slope.x * middle.x + slope.y * middle.y;
  if (here > 0) return {-INFINITY};
  if (!(here + slope[axis] > 0)) return {INFINITY};
  return {-start / slope[axis], -slope[1 - axis] / slope[axis]};
}

/// Any other border on the way from the middle of a pixel to the next: the nearer surface ends or begins there, or both
/// cross each other.
template <int axis>
Border BorderOf(const Solid* first, const Solid* second, Vector2 middle) {
  const float row = middle[1 - axis];
  Border border{second ? -INFINITY : INFINITY};
  if (first && second) border = CrossingOf<axis>(first->depth, second->depth, middle);
  if (border.start != INFINITY) {  // somewhere the second one is nearer
    Vector2 next = middle;
    next[axis] += 1;
    const Border begin = EndOf<axis>(*second, next, -1);
    if (begin.At(row) > border.At(row)) return begin;
  }
  if (border.start != -INFINITY) {
    const Border end = EndOf<axis>(*first, middle, 1);
    if (end.At(row) < border.At(row)) return end;
  }
  return border;
}

}  // namespace

// ---- The pixels that it runs through

/// Then an edge between them can't be seen. That is so for most neighbours in a surface.
static inline bool LookAlike(const Pixel& a, const Pixel& b) {
  constexpr int kUnseen = 24;
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) + std::abs(a.a - b.a) <= kUnseen;
}

void Edges::Add(const Solid* seen, int x, int y, int count, Pixel* pixels, int row_length) {
  if (y != y_) {
    row_.swap(below_);
    row_.clear();
    next_below_ = 0;
    y_ = y;
  }
  const int end = x + count;
  row_.push_back({end, seen});
  if (row_.size() > 1 && !LookAlike(pixels[-1], pixels[0])) FindBefore({x - 0.5f, y + 0.5f}, pixels);
  for (int from = x; from < end && next_below_ < below_.size();) {
    const Run& below = below_[next_below_];
    const int to = std::min(below.end, end);
    if (below.seen != seen)
      FindBelow(below.seen, seen, {from + 0.5f, y - 0.5f}, to - from, pixels + from - x, row_length);
    next_below_ += below.end == to;
    from = to;
  }
}

/// Looks at the first pixel of the last run, and at the one before it.
void Edges::FindBefore(Vector2 middle, Pixel* pixel) {
  Run& run = row_.back();
  const Solid* const before = row_[row_.size() - 2].seen;
  for (size_t i = std::max<size_t>(next_below_, 1); i < std::min(next_below_ + 2, below_.size()); ++i) {
    if (below_[i].seen == run.seen && below_[i - 1].seen == before) run.corner = below_[i].corner;
  }
  Find<kAlongRow>(before, run.seen, middle, pixel - 1, pixel, run.corner);
}

/// Looks at pixels of a run, and at those below them.
void Edges::FindBelow(const Solid* below, const Solid* seen, Vector2 middle, int count, Pixel* pixels, int row_length) {
  Border corner;
  for (int i = 0; i < count; ++i, ++middle.x) {
    Pixel *const pixel = pixels + i, *const other = pixel - row_length;
    if (!LookAlike(*other, *pixel)) Find<kUpwards>(below, seen, middle, other, pixel, corner);
  }
}

/// Looks at two neighbours that show different triangles. The corner between them is only worked out if it isn't known.
template <int axis>
inline void Edges::Find(const Solid* first, const Solid* second, Vector2 middle, Pixel* pixel, Pixel* next,
                        Border& corner) {
  auto place_of = [&](const Border& border) {  // from -0.5 to 0.5 between the two
    return border.At(middle[1 - axis]) - middle[axis] - 0.5f;
  };
  Border border = corner;
  float place = place_of(border);
  if (!(std::abs(place) < 0.5f)) {
    if (first && !first->item->look.smooth) first = nullptr;
    if (second && !second->item->look.smooth) second = nullptr;
    if (first == second || (first && second && AreJoined(*first, *second))) return;
    if (first && second) border = corner = CornerOf<axis>(*first, *second);
    place = place_of(border);
    if (!(std::abs(place) < 0.5f)) {
      border = BorderOf<axis>(first, second, middle);
      place = place_of(border);
    }
  }
  const float slope = std::abs(border.slope);
  const bool is_steep = axis == kAlongRow ? slope <= 1 : slope < 1;  // others are found on the other axis
  if (!(std::abs(place) < 0.5f) || !is_steep) return;
  found_.push_back({place < 0 ? pixel : next, place < 0 ? next : pixel, static_cast<int>(std::abs(place) * 256)});
}

void Edges::Mix() {
  MixBefore([](const Pixel*) { return true; });
}

void Edges::MixBefore(const std::function<bool(const Pixel*)>& is_painted) {
  // A pixel may have two edges, and their order matters.
  const auto end = std::stable_partition(found_.begin(), found_.end(), [&](const Edge& edge) {
    return is_painted(edge.pixel) || is_painted(edge.beside);
  });
  for (auto edge = found_.begin(); edge != end; ++edge) edge->color = *edge->beside;  // before that is mixed itself
  for (auto edge = found_.begin(); edge != end; ++edge) {
    const Pixel both[] = {*edge->pixel, edge->color};
    *edge->pixel = channels::Blend(both, both, edge->part, 0);
  }
  found_.erase(found_.begin(), end);
  row_.clear();
  below_.clear();
  y_ = -1;
}

}  // namespace engine

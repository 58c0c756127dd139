/*
 * Works out which pixels an item may cover, and whether a new item would look any different from
 * the one that is kept. Sight gathers the corners of boxes, carried into the target, and turns
 * them into a region; Measure and BoundsOf are built on it. KeepUnlessSeen compares two items
 * through LookTheSame, which forgives small movements of meshes and nothing else. The colour,
 * light and fog of single points are worked out here too.
 */
#include "engine/draw/item.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/picture.h"

namespace engine {

// Rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128, and 1 becomes 255.5, cut to 255.
Pixel ToPixel(const Color& color) {
  // In this order a value that is no number becomes 0.
  auto byte = [](float value) { return static_cast<uint8_t>(std::min(std::max(0.0f, value), 1.0f) * 255 + 0.5f); };
  return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

bool IsWithinTexture(Vector2 uv) {
  constexpr float kRounding = 1e-3f;
  return std::max(std::abs(uv.x - 0.5f), std::abs(uv.y - 0.5f)) < 0.5f + kRounding;
}

// Lamps behind the surface add nothing rather than taking light away. The sum may exceed 1.
Vector3 Lighting::On(Vector3 normal) const {
  Vector3 sum = ambient;
  for (const auto& [towards, color] : lamps) sum += color * std::max(0.0f, glm::dot(normal, towards));
  return sum;
}

// With fog from 10 to 30, a distance of 15 gives 0.25. If the end isn't beyond the start, the fog
// is full at every distance.
float Lighting::FogAt(float distance) const {
  float way = fog_end - fog_start;
  return way > 0 ? std::clamp((distance - fog_start) / way, 0.0f, 1.0f) : 1;
}

namespace {

/// Collects where the corners of boxes come to lie in a target.
class Sight {
 public:
  explicit Sight(const Region& clip) : clip_(clip) {}

  void Add(const Extent& extent, const Matrix4& to_target) {
    if (extent.IsEmpty()) return;
    // Each bit of the corner's number picks low or high on one axis: 5 is high in x and z. In a
    // flat box the third bit would only repeat the first four corners.
    const int corners = extent.low.z == extent.high.z ? 4 : 8;
    for (int corner = 0; corner < corners; ++corner) {
      Vector3 point = extent.low;
      for (int axis = 0; axis < 3; ++axis) {
        if (corner >> axis & 1) point[axis] = extent.high[axis];
      }
      Add(to_target * Vector4(point, 1));
    }
  }

  Region Bounds() const {
    // Asked first, because a box that is cut can still lie wholly beside the clip. If no point was
    // added, all the bits are still set and the result is empty.
    if (beyond_) return {};
    if (is_cut_) return clip_;      // a part lies behind the eye, where places turn inside out
    auto whole = [](float value) {  // also for what is far outside or no number at all
      return value > -1 ? static_cast<int>(std::min(value, Texture::kLongest + 1.0f)) : -1;
    };
    return Region{whole(std::floor(low_.x)), whole(std::floor(low_.y)), whole(std::ceil(high_.x)),
                  whole(std::ceil(high_.y))}
        .And(clip_);
  }

 private:
  void Add(Vector4 point) {
    // Comparing with multiples of w needs no division, so it also holds for points behind the eye.
    // The & keeps the sides that all points share: 1 (left) and 5 (left and below) leave 1, so
    // nothing is seen, but left and right leave 0.
    auto side = [&](bool is_outside, int bit) { return is_outside ? 1 << bit : 0; };
    beyond_ &= side(point.x < clip_.left * point.w, 0) | side(point.x > clip_.right * point.w, 1) |
               side(point.y < clip_.bottom * point.w, 2) | side(point.y > clip_.top * point.w, 3) |
               side(point.z < -point.w, 4) | side(point.z > point.w, 5);
    // Written as a negation so that a w that is no number counts as cut. Bounds then passes over
    // the places below.
    is_cut_ |= !(point.w > 0) || point.z < -point.w;
    Vector2 place = Vector2(point) / point.w;
    low_ = glm::min(low_, place);
    high_ = glm::max(high_, place);
  }

  const Region& clip_;
  int beyond_ = 63;  // the sides of what is seen that all points lie beyond
  bool is_cut_ = false;
  Vector2 low_{INFINITY}, high_{-INFINITY};
};

}  // namespace

Region BoundsOf(const Extent& extent, const Matrix4& to_target, const Region& clip) {
  Sight sight(clip);
  sight.Add(extent, to_target);
  return sight.Bounds();
}

// The box encloses the ball in the space of its centre, so the answer may be false for a ball that
// just misses the picture.
bool IsBeside(const Transform::Vicinity& ball, const Matrix4& to_target, const Region& clip) {
  const Extent box{Vector3(-ball.radius), Vector3(ball.radius)};
  return ball.center && BoundsOf(box, to_target * ball.center->WorldMatrix(), clip).IsEmpty();
}

void Item::SetTexture(std::shared_ptr<const Texture> shown) {
  // Read before the move empties the pointer. Items compare textures by address, so only this
  // number shows that the content is another.
  texture_version = shown ? shown->ShownVersion() : 0;
  texture = std::move(shown);
}

bool Item::Mask::operator==(const Mask& other) const {
  return picture == other.picture || (picture && other.picture && *picture == *other.picture);
}

/// Whether no corner of its boxes has moved by a visible part of a pixel, or in depth so far that it could come before
/// something else.
static bool HasHardlyMoved(const Item& before, const Item& now) {
  constexpr float kUnseen = 0.125f, kSameDepth = 2e-6f;
  if (!now.mesh || before.mesh != now.mesh || before.bones.size() != now.bones.size()) return false;
  const std::vector<Extent>& extents = now.mesh->Extents();
  for (size_t i = 0; i < extents.size(); ++i) {
    if (extents[i].IsEmpty()) continue;
    const bool has_bone = i < now.bones.size();
    const Matrix4 former_way = has_bone ? before.to_target * before.bones[i] : before.to_target;
    const Matrix4 way = has_bone ? now.to_target * now.bones[i] : now.to_target;
    for (int corner = 0; corner < 8; ++corner) {
      auto side = [&](int axis) { return (corner >> axis & 1 ? extents[i].high : extents[i].low)[axis]; };
      const Vector4 point(side(0), side(1), side(2), 1), from = former_way * point, to = way * point;
      if (from.w <= 0 || to.w <= 0) return false;
      const Vector3 step = glm::abs(Vector3(to) / to.w - Vector3(from) / from.w);
      // The negation also turns down steps that are no number.
      if (!(std::max(step.x, step.y) < kUnseen && step.z < kSameDepth)) return false;
    }
  }
  return true;
}

// Puts the new item where the former one stands and compares the two, so all that isn't carried
// over must be equal exactly. Masks are compared item by item in the same way.
static bool LookTheSame(const Item& before, const Item& now) {
  if (!HasHardlyMoved(before, now)) return before == now;
  Item there = now;
  there.to_target = before.to_target;
  there.to_world = before.to_world;
  there.bones = before.bones;
  there.bounds = before.bounds;
  if (before.mask.picture && now.mask.picture) {
    auto look_the_same = [](const auto& a, const auto& b) { return LookTheSame(*a, *b); };
    if (std::ranges::equal(before.mask.picture->Items(), now.mask.picture->Items(), look_the_same))
      there.mask = before.mask;
  }
  return there == before;
}

void KeepUnlessSeen(std::shared_ptr<const Item>& kept, Item now) {
  if (!kept || !LookTheSame(*kept, now)) kept = std::make_shared<const Item>(std::move(now));
}

// Call this after the other fields are set, as they all may bear on the result.
void Item::Measure() {
  if (texture && texture->IsEmpty()) {
    bounds = {};
    return;
  }
  if (!shape && !mesh) {
    bounds = clip;
    return;
  }
  Sight sight(clip);
  if (shape) {
    Rect rect = shape->Bounds();
    sight.Add({{rect.x, rect.y, 0}, {rect.Right(), rect.Top(), 0}}, to_target);
  } else {
    const std::vector<Extent>& extents = mesh->Extents();
    // A box goes with the bone of the same number. All boxes of the mesh count, even if the item
    // shows just one part.
    for (size_t i = 0; i < extents.size(); ++i) {
      sight.Add(extents[i], i < bones.size() ? to_target * bones[i] : to_target);
    }
  }
  bounds = sight.Bounds();
}

}  // namespace engine

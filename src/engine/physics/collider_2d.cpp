/*
 * Answers point, line and ray queries against flat rectangles by bringing each query into the
 * rectangle's own space, where the sides are parallel to the axes. Components join one file-wide
 * list when they are turned on and leave it when turned off, and the queries walk that list from
 * end to end. At is a RaycastAll along the z axis, while Linecast does its own clipping within the
 * plane.
 */
#include "engine/physics/collider_2d.h"

#include <algorithm>

#include "engine/object/active_list.h"
#include "engine/object/scene_object.h"

namespace engine {

static ActiveList<Collider2D> active_colliders;

void Collider2D::TurnedOn() { active_colliders.Join(*this); }
void Collider2D::TurnedOff() { active_colliders.Leave(*this); }

// An object flattened to zero in x or y has no usable way back from world to local space, so it is
// left out before a query asks for one.
static bool CanBeHit(const SceneObject& object, uint32_t layers) {
  Vector3 scale = object.Scale();
  return Includes(layers, object.layer) && scale.x != 0 && scale.y != 0;
}

std::vector<RayHit> Collider2D::RaycastAll(const Ray& ray, uint32_t layers) {
  Vector3 direction = Normalized(ray.direction);
  std::vector<RayHit> hits;
  for (const Collider2D* collider : active_colliders.All()) {
    SceneObject& object = collider->object();
    if (!CanBeHit(object, layers)) continue;
    Matrix4 to_local = object.ToLocalMatrix();
    Vector3 start(to_local * Vector4(ray.origin, 1)), way(to_local * Vector4(direction, 0));
    // The rectangle lies at local z = 0. The way isn't normalized again after the transform, so
    // the distance stays in world units: start.z = -5 and way.z = 0.5 give 10.
    float distance = -start.z / way.z;
    // A ray parallel to the plane divides by zero. The negated test also turns away the NaN that
    // comes from 0 / 0.
    if (!(distance >= 0 && std::isfinite(distance))) continue;
    Vector2 apart = glm::abs(Vector2(start + way * distance) - collider->offset);
    if (apart.x > collider->size.x / 2 || apart.y > collider->size.y / 2) continue;
    hits.push_back({object, ray.origin + direction * distance, distance});
  }
  std::ranges::stable_sort(hits, {}, &RayHit::distance);
  return hits;
}

SceneObject* Collider2D::At(Vector2 point, uint32_t layers) {
  constexpr float kInFrontOfAll = -10'000;
  std::vector<RayHit> hits = RaycastAll({{point, kInFrontOfAll}, kForward}, layers);
  return hits.empty() ? nullptr : hits.front().object.Get();
}

std::optional<RayHit> Collider2D::Linecast(Vector2 from, Vector2 to, uint32_t layers) {
  std::optional<RayHit> nearest;
  float length = glm::distance(from, to);
  for (const Collider2D* collider : active_colliders.All()) {
    SceneObject& object = collider->object();
    if (!CanBeHit(object, layers)) continue;
    float depth = object.Position().z;
    Vector2 start = Vector2(object.ToLocal({from, depth})) - collider->offset;
    Vector2 way = Vector2(object.ToLocal({to, depth})) - collider->offset - start;
    // The line is cut to the part between both pairs of sides. With half = 0.5, start = -2 and way
    // = 4 on an axis, that part runs from 0.375 to 0.625. A line that starts inside keeps enter =
    // 0.
    float enter = 0, leave = 1;  // parts of the line
    for (int axis = 0; axis < 2; ++axis) {
      float half = collider->size[axis] / 2;
      if (way[axis] == 0) {
        // Parallel to these sides and outside them: -1 is below any enter, so the test after the
        // loop rejects it.
        if (std::abs(start[axis]) > half) leave = -1;
        continue;
      }
      float one = (-half - start[axis]) / way[axis], other = (half - start[axis]) / way[axis];
      enter = std::max(enter, std::min(one, other));
      leave = std::min(leave, std::max(one, other));
    }
    if (enter > leave || (nearest && nearest->distance <= enter * length)) continue;
    nearest = {object, {from + (to - from) * enter, depth}, enter * length};
  }
  return nearest;
}

void Collider2D::Describe(TypeOf<Collider2D>& type) {
  type.Field<&Collider2D::offset>()
      .Field<&Collider2D::size>()
      .Static<&Collider2D::At>()
      .Static<&Collider2D::Linecast>();
}

}  // namespace engine

#pragma once

#include "engine/physics/physics.h"

namespace engine {

/// A rectangle in its object's plane, for pointers over the interface. It belongs to a world of its own, without depth:
/// the 3D queries don't see it.
class Collider2D : public Component {
 public:
  Vector2 offset{0, 0};  // of its centre
  Vector2 size{1, 1};

  // `layers` as in Physics.
  static SceneObject* At(Vector2 point, uint32_t layers = ~0u);  // the one with the lowest z
  static std::optional<RayHit> Linecast(Vector2 from, Vector2 to, uint32_t layers = ~0u);
  /// Those that a ray in space passes through, nearest first.
  static std::vector<RayHit> RaycastAll(const Ray& ray, uint32_t layers = ~0u);

  static void Describe(TypeOf<Collider2D>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

}  // namespace engine

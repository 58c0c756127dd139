#pragma once

#include <cmath>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/active_list.h"
#include "engine/object/behaviour.h"
#include "engine/render/camera.h"

namespace engine {

class Collider;
class RigidBody;

/// What a ray met, and how far from its start.
struct RayHit {
  Ref<SceneObject> object;
  Vector3 point{0, 0, 0};
  float distance = 0;

  static void Describe(TypeOf<RayHit>& type);
};

/// Whether a layer is in a mask, which has the bit 1 << layer for each.
inline bool Includes(uint32_t layers, int layer) { return layers & 1u << (layer & 31); }

/// Finds active colliders where they are at this moment, and tells behaviours what triggers meet.
/// An empty mask of layers finds nothing.
class Physics {
 public:
  Physics();
  ~Physics();

  std::optional<RayHit> Raycast(const Ray& ray, float length = INFINITY, uint32_t layers = ~0u);   // the nearest
  std::vector<RayHit> RaycastAll(const Ray& ray, float length = INFINITY, uint32_t layers = ~0u);  // nearest first
  std::optional<RayHit> Linecast(Vector3 from, Vector3 to, uint32_t layers = ~0u);

  /// Called by the frame loop with every fixed step.
  void TellTriggers();

  static void Describe(TypeOf<Physics>& type);

 private:
  friend class Collider;
  friend class RigidBody;
  struct World;
  using Pair = std::pair<Ref<Collider>, Ref<Collider>>;
  using Key = std::pair<int32_t, int32_t>;  // their instance ids, so that the order is the same in every run
  using Meetings = std::map<Key, Pair>;
  using Hook = void (Behaviour::*)(Collider& other);

  void Enter(Collider& collider) { moved_.push_back(&collider); }
  void Leave(Collider& collider);
  World& Settled();  // with everything in its place
  Meetings FindMeetings();
  void End(Key meeting);
  static void Tell(const Pair& pair, Hook hook);

  std::unique_ptr<World> world_;
  std::vector<Collider*> moved_;  // since the last question
  ActiveList<RigidBody> bodies_;
  Meetings meetings_;  // between triggers and others, as far as they were told
};

}  // namespace engine

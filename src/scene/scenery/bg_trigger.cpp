/*
 * Moves the other of two planes in front of the one whose trigger the player enters.
 */
#include "scene/scenery/bg_trigger.h"

#include "engine/object/scenes.h"
#include "engine/physics/collider.h"

namespace pelm {

void BgTrigger::OnTriggerEnter(engine::Collider& other) {
  constexpr float kLength = 100;  // of a plane
  const engine::SceneObject* plane = object().Parent();
  if (other.object().tag != "Player" || !plane) return;
  const char* next = plane->tag == "Plane_2" ? "Plane_1" : "Plane_2";
  const auto planes = engine::The<engine::Scenes>().FindTagged(next);
  // From a plane at 200 along the forward axis the other goes to 300. Both positions are local, so
  // the planes need a common parent.
  if (!planes.empty()) planes.front()->SetLocalPosition(plane->LocalPosition() + engine::kForward * kLength);
}

}  // namespace pelm

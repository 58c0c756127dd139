/*
 * Keeps no state of its own: the threshold and the switch are written straight into the Pointers
 * service, so they outlast the component and several of these would share them.
 */
#include "engine/input/event_system.h"

#include "engine/base/service.h"
#include "engine/input/pointers.h"

namespace engine {

float EventSystem::DragThreshold() const { return The<Pointers>().drag_threshold; }
void EventSystem::SetDragThreshold(float pixels) { The<Pointers>().drag_threshold = pixels; }

void EventSystem::OnEnable() { The<Pointers>().is_enabled = true; }
void EventSystem::OnDisable() { The<Pointers>().is_enabled = false; }

void EventSystem::Describe(TypeOf<EventSystem>& type) {
  type.ForScripts("Engine.Events")
      .Property("dragThreshold", &EventSystem::DragThreshold, &EventSystem::SetDragThreshold);
}

}  // namespace engine

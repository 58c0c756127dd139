#pragma once

#include "engine/object/scene_object.h"

namespace engine {

/// Whether the object has an active component of this kind.
template <class Handler>
bool Handles(const SceneObject& object) {
  for (Component* component : object.Components()) {
    if (component->IsActive() && dynamic_cast<Handler*>(component)) return true;
  }
  return false;
}

/// The nearest object, at or above the given one, that handles one of these kinds.
template <class... Handlers>
SceneObject* NearestThatHandles(SceneObject* object) {
  while (object && !(Handles<Handlers>(*object) || ...)) object = object->Parent();
  return object;
}

/// Calls all active handlers of a kind on one object, and returns whether there was one:
///
///     SendTo(*button, &PointerClickHandler::OnPointerClick, event);
template <class Handler, class... Parameters, class... Arguments>
bool SendTo(SceneObject& object, void (Handler::*call)(Parameters...), Arguments&&... arguments) {
  bool is_handled = false;
  for (Component* component : object.Components()) {  // one handler may end the next
    auto* handler = component->IsActive() ? dynamic_cast<Handler*>(component) : nullptr;
    if (!handler) continue;
    is_handled = true;
    component->Guarded("an input event", [&] { (handler->*call)(arguments...); });
  }
  return is_handled;
}

/// The same for the nearest object that handles it, at or above the given one. Returns that object, or null.
template <class Handler, class... Parameters, class... Arguments>
SceneObject* SendToNearest(SceneObject* object, void (Handler::*call)(Parameters...), Arguments&&... arguments) {
  SceneObject* nearest = NearestThatHandles<Handler>(object);
  if (nearest) SendTo(*nearest, call, arguments...);
  return nearest;
}

}  // namespace engine

#pragma once

#include <optional>
#include <string>

#include "engine/math/math.h"
#include "engine/object/scene_object.h"
#include "engine/routine/routine.h"

namespace engine {

/// The pixel at the middle of an object; empty if nothing shows it.
std::optional<Vector2> MiddleOnScreen(const SceneObject& object);

// The same for who wants to do something there. They throw a message for people if the object is not on the screen, and
// the second also if something else would get the press.
Vector2 WhereToTouch(const SceneObject& object);
Vector2 WhereToPress(SceneObject& object);

// What a person does. Each ends when the objects have been told.
Routine Press(Vector2 pixel, float seconds = 0);
Routine Drag(Vector2 from, Vector2 to, float seconds = 0.3f);
Routine WriteInto(Ref<SceneObject> field, std::string text);  // in the place of what stands there
Routine PressKey(std::string name);                           // of a Key, an EditKey or both, like the arrows

}  // namespace engine

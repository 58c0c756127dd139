/*
 * Makes the input module's types known to the type system.
 */
#include "engine/input/register.h"

#include "engine/input/event_system.h"
#include "engine/input/pointer.h"

namespace engine {

void RegisterInput() { Type::Register<EventSystem, PointerEvent, Key>(); }

}  // namespace engine

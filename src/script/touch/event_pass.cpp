#include "script/touch/event_pass.h"

#include <set>

#include "engine/input/pointers.h"
#include "engine/input/send.h"
#include "engine/ui/graphics/graphic.h"
#include "script/behaviour/delay_lua_fun.h"
#include "script/ui/ui_tools.h"

namespace pelm {

using engine::SceneObject;

namespace {

/// The objects that the click under way has reached so far: one of them may pass it on again.
std::set<const SceneObject*> visited;

struct Pass {
  static inline int depth = 0;
  Pass() { ++depth; }
  ~Pass() {
    if (--depth == 0) visited.clear();
  }
};

}  // namespace

void EventPass::OnPointerClick(engine::PointerEvent& event) {
  Pass pass;
  visited.insert(&object());
  for (const engine::PointerHit& hit : engine::The<engine::Pointers>().Under(event.position)) {
    SceneObject* handler = engine::NearestThatHandles<engine::PointerClickHandler>(hit.object.Get());
    if (!hit.object || (handler && !visited.insert(handler).second)) continue;
    const auto* graphic = hit.object->Get<engine::Graphic>();
    const bool is_last = graphic && graphic->catches_pointer;
    if (handler) {
      DelayLuaFun::ClearTime();  // this is still the same click
      UITools::IsPassedEvent = true;
      engine::SendTo(*handler, &engine::PointerClickHandler::OnPointerClick, event);
      UITools::IsPassedEvent = false;
    }
    if (is_last) return;
  }
}

}  // namespace pelm

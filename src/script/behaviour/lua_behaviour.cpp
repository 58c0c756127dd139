#include "script/behaviour/lua_behaviour.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"

namespace pelm {

void LuaBehaviour::AddClick(engine::SceneObject* go, ClickAction action) {
  engine::Button* button = go ? go->Get<engine::Button>() : nullptr;
  if (!button || !action) return;
  button->on_click.RemoveAll();
  button->on_click.Add([go = engine::Ref(go), action = std::move(action)] { action(*go); });
}

}  // namespace pelm

/*
 * Keeps named script functions, each with a tap gesture of its own, and one camera that they
 * share. A tap sends a ray from that camera into the scene, and the function gets the object that
 * is hit. The camera is looked up at each tap, so a new one also counts for functions added before
 * it.
 */
#include "script/touch/scene_tap_for_lua.h"

#include <map>
#include <stdexcept>

#include "config/visit.h"
#include "engine/input/gestures.h"
#include "engine/physics/physics.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;

namespace {
struct Tap {
  engine::Callable function;
  std::shared_ptr<engine::TapGesture> gesture;
};
struct Taps {
  engine::Ref<engine::Camera> camera;
  std::map<std::string, Tap> by_name;
};
}  // namespace

void SceneTapForLua::SetMainCamera(engine::SceneObject* object) {
  // Null, or an object without a camera, leaves none set, and taps then call nothing.
  OfVisit<Taps>().camera = object ? object->Get<engine::Camera>() : nullptr;
}

static void Tell(const engine::Callable& function, const engine::TapGesture& tap) {
  const auto& main_camera = OfVisit<Taps>().camera;
  if (!main_camera) return;
  // A tap that hits nothing doesn't reach the function.
  if (auto hit = The<engine::Physics>().Raycast(main_camera->ScreenRay(tap.Position()))) function(hit->object);
}

void SceneTapForLua::AddClick(const std::string& name, engine::Callable function) {
  auto& taps = OfVisit<Taps>().by_name;
  // Done before the name is checked, so that a name whose function has ended can be used again.
  std::erase_if(taps, [](const auto& tap) { return !tap.second.function; });  // of scripts that have ended
  if (taps.contains(name)) throw std::invalid_argument("a tap is already called " + name);
  // The gesture captures a copy, because the next line moves the function into the map.
  auto gesture = The<engine::Gestures>().OnTap([function](const engine::TapGesture& tap) { Tell(function, tap); });
  taps[name] = {std::move(function), std::move(gesture)};
}

void SceneTapForLua::RemoveClick(const std::string& name) { OfVisit<Taps>().by_name.erase(name); }

void SceneTapForLua::Describe(engine::TypeOf<SceneTapForLua>& type) {
  type.ForScripts().Constructor<>()
      .Static<&SetMainCamera>()
      .Static<&AddClick>()
      .Static<&RemoveClick>();
}

}  // namespace pelm

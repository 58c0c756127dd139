/*
 * Finds or makes the objects that carry shared components, and remembers them by name so that they
 * can be destroyed later.
 */
#include "config/my_component_ctrl.h"

#include <map>

namespace pelm {

using engine::SceneObject;

static auto& Objects() {
  static std::map<std::string, engine::Ref<SceneObject>> objects;
  return objects;
}

SceneObject& MyComponentCtrl::Place(const std::string& name, bool find, SceneObject* host, bool setParent, bool keep) {
  auto& scenes = engine::The<engine::Scenes>();
  SceneObject* place = find ? scenes.FindObject(name) : host;
  if (!place) place = host && setParent ? &host->AddChild(name) : &scenes.Active().Create(name);
  if (keep) place->SurviveSceneChanges();
  // The first object of a name stays the known one until it is gone.
  if (auto& known = Objects()[name]; !known) known = *place;
  return *place;
}

void MyComponentCtrl::DestoryObj(const std::string& name) {
  const auto known = Objects().extract(name);
  if (known && known.mapped()) known.mapped()->Destroy();
}

void MyComponentCtrl::DestoryAllObj() {
  // The map is emptied first, so whatever Destroy sets off can't change it during the loop.
  for (const auto& [name, object] : std::exchange(Objects(), {})) {
    if (object) object->Destroy();
  }
}

}  // namespace pelm

#pragma once

#include <string>

#include "engine/type/callable.h"
#include "engine/type/object.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// Tells scripts which object of the scene was tapped.
class SceneTapForLua : public engine::SharedObject {
 public:
  static void SetMainCamera(engine::SceneObject* object);  // the camera that shows what is tapped

  /// Calls the function with every object that is tapped, until the name is removed or the scripts end. Throws if the
  /// name is taken.
  static void AddClick(const std::string& name, engine::Callable function);
  static void RemoveClick(const std::string& name);

  static void Describe(engine::TypeOf<SceneTapForLua>& type);
};

}  // namespace pelm

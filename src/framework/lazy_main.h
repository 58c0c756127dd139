#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Lets the framework of a scene start two seconds later.
class LazyMain : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> gameManager;  // are switched off in the scene
  engine::Ref<engine::SceneObject> skillObj;

  static void Describe(engine::TypeOf<LazyMain>& type);

 private:
  void OnStart() override;
};

}  // namespace pelm

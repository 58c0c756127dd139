#pragma once

#include <vector>

#include "engine/object/behaviour.h"

namespace pelm {

/// Switches objects off when the scene starts: what is there for whoever builds it only.
class DisableGo : public engine::Behaviour {
 public:
  std::vector<engine::Ref<engine::SceneObject>> objects;

  static void Describe(engine::TypeOf<DisableGo>& type);

 private:
  void OnStart() override;
};

}  // namespace pelm

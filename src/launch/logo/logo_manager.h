#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Begins the client: in the first scene. It shows the logo when the program has just started, and then switches the
/// object on that leads to the login.
class LogoManager : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<LogoManager>& type);

 private:
  void OnStart() override;
  engine::Routine ShowLogo();

  engine::Ref<engine::SceneObject> m_ResourceUpdate;
};

}  // namespace pelm

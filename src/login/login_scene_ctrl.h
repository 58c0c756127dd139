#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Stands in the login scene, so that others find it there.
class LoginSceneCtrl : public engine::Behaviour {
 public:
  static LoginSceneCtrl* GetInst();  // the latest

 private:
  void OnCreate() override;
  void OnStart() override;
};

}  // namespace pelm

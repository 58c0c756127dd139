#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// What was on the screen stays there until the update panel has opened. Without it the screen would be black for some
/// frames on the way back to the launcher, since all panels close first.
class LastPicture : public engine::Behaviour {
 public:
  static void Keep();
  static void End();

 private:
  void OnCreate() override;
  void LateUpdate() override;

  double end_ = 0;  // it goes then, whatever happens
};

}  // namespace pelm

#pragma once

#include <memory>

#include "actor/camera/camera_module.h"
#include "battle/camera/battle_camera.h"

namespace pelm {

/// What steps of timelines borrow of the camera. Several may have it at a time: it is taken for the first of them, and
/// is as it was before once the last has let go. If the scene has another camera by then, that one is left alone.
///
///     std::shared_ptr<RigLoan> loan_ = CameraLoan::Take<RigLoan>();
class CameraLoan {
 public:
  template <class Loan>
  static std::shared_ptr<Loan> Take() {
    static std::weak_ptr<Loan> current;
    auto loan = current.lock();
    if (!loan || !loan->IsHere()) current = loan = std::make_shared<Loan>();
    return loan;
  }
  CameraLoan();
  bool IsHere() const;  // it is still the scene's camera

 protected:
  const engine::Ref<engine::Camera> camera_;
};

/// All of it: the rig that else leads it stands back.
class RigLoan : public CameraLoan {
 public:
  RigLoan();
  ~RigLoan();
  void Lend(bool to_rig);  // for now, while the battle is paused

 private:
  engine::Ref<BattleCamera> rig_;  // null if it didn't lead the camera
  const CameraModule::Stand stand_;
};

/// Its field of view.
class ZoomLoan : public CameraLoan {
 public:
  ZoomLoan();
  ~ZoomLoan();
  const float fov_before;
};

}  // namespace pelm

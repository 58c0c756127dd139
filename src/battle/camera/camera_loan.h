#pragma once

namespace pelm {

/// Has the battle's camera for as long as it lives: the rig that else leads it stands back.
///
/// Several may have it at a time. When the last of them gives it back it is where it was before the first.
class CameraLoan {
 public:
  CameraLoan();
  ~CameraLoan();
  CameraLoan(const CameraLoan&) = delete;

  /// Lets the rig lead it for now, while the battle is paused.
  void Lend(bool to_rig);
};

}  // namespace pelm

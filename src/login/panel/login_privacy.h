#pragma once

#include "engine/tween/tween.h"

namespace pelm {

class LoginPanelControls;

/// Some packages want players to agree to how their data is used, before they can enter the game.
class LoginPrivacy {
 public:
  explicit LoginPrivacy(LoginPanelControls& panel) : panel_(panel) {}

  void ShowStatement();
  void SetUp();                 // finds out whether that is needed, and whether it was done already
  void SetAgreed(bool agreed);  // only then do the buttons work
  bool IsAwaited() const;       // the player still has to agree
  void PointOut();              // the question, to players who have overlooked it
  void Remember();              // that the player has agreed

 private:
  bool IsNeeded() const;

  LoginPanelControls& panel_;
  bool is_needed_ = false, is_awaited_ = false;
  engine::Tween wobble_;
};

}  // namespace pelm

#pragma once

namespace pelm {

class LoginPanelControls;

/// Some packages want players to agree to how their data is used, before they can enter the game.
class LoginPrivacy {
 public:
  explicit LoginPrivacy(LoginPanelControls& panel) : panel_(panel) {}

  void ShowStatement();
  void SetUp();                 // finds out whether that is needed, and whether it was done already
  void SetAgreed(bool agreed);  // only then do the buttons work
  void Remember();              // that the player has agreed

 private:
  bool IsNeeded() const;

  LoginPanelControls& panel_;
  bool is_needed_ = false;
};

}  // namespace pelm

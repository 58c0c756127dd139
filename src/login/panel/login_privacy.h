#pragma once

namespace pelm {

class LoginPanelControls;

/// Some packages let nobody in who hasn't agreed to how his data is used.
class LoginPrivacy {
 public:
  explicit LoginPrivacy(LoginPanelControls& panel) : panel_(panel) {}

  void ShowStatement();
  void SetUp();                 // finds out whether it is needed, and whether he has agreed already
  void SetAgreed(bool agreed);  // only then can he go on
  void Remember();              // that he has agreed

 private:
  bool IsNeeded() const;

  LoginPanelControls& panel_;
  bool is_needed_ = false;
};

}  // namespace pelm

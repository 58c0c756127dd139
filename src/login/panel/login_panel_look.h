#pragma once

#include <optional>

#include "assets/held_template.h"

namespace pelm {

class LoginPanelControls;

/// What the package has of its own on the login panel: a logo, a background, and which version it is.
class LoginPanelLook {
 public:
  explicit LoginPanelLook(LoginPanelControls& panel) : panel_(panel) {}

  void ShowVersion();
  void ShowPackagePicture();
  void ShowLogo();
  void ShowBackdrop();

 private:
  LoginPanelControls& panel_;
  std::optional<HeldTemplate> logo_;
};

}  // namespace pelm

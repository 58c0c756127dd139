#pragma once

#include "script/panels/owned_panel.h"

namespace pelm {

/// Lets players whose account is new type a code, and sends it.
class UI_Activation_Controller {
 public:
  static UI_Activation_Controller& Instance();

  void OpenUI(bool open);

 private:
  void OnConfirm(const std::string& code);

  OwnedPanel panel_{"ui_activation_panel"};
};

}  // namespace pelm

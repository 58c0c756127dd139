#pragma once

namespace pelm {

/// The panel that covers the screen while the player has to wait. There is none yet.
class UI_Waiting_Panel_Manager {
 public:
  static UI_Waiting_Panel_Manager& GetInstance();
  void SetForceSilentMode(bool /*isForceSilent*/) {}  // it isn't shown then
};

}  // namespace pelm

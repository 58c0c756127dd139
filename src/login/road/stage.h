#pragma once

#include "config/log/log_info.h"
#include "script/boxes/ui_waiting_panel_manager.h"

namespace pelm {

/// A stretch of the way. The log tells where it begins and where it ends, however that comes.
class Stage {
 public:
  Stage(const char* beginning, const char* end) : end_(end) { LogInfo(beginning); }
  ~Stage() { LogInfo(end_); }
  Stage(const Stage&) = delete;
  Stage& operator=(const Stage&) = delete;

 private:
  const char* end_;
};

/// Asks the player to wait for the servers, as long as this is there.
class WaitForServers {
 public:
  WaitForServers() { UI_Waiting_Panel_Manager::GetInstance().ShowUI(FloatType::NETCONNECTING); }
  ~WaitForServers() { UI_Waiting_Panel_Manager::GetInstance().HideUI(FloatType::NETCONNECTING); }
  WaitForServers(const WaitForServers&) = delete;
  WaitForServers& operator=(const WaitForServers&) = delete;
};

}  // namespace pelm

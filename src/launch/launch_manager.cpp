#include "launch/launch_manager.h"

#include "engine/base/log.h"

namespace pelm {

LaunchManager& LaunchManager::Instance() { return engine::The<LaunchManager>(); }

engine::Routine LaunchManager::CheckAppState(std::function<void()> completion) {
  engine::The<engine::Log>().Warning("[LaunchManager] There is no server yet to tell whether the client is online");
  completion();
  co_return;
}

engine::Routine LaunchManager::CheckFunctionState(std::string name, std::function<void(bool)> completion) {
  engine::The<engine::Log>().Warning("[LaunchManager] There is no server yet to switch " + name + " on");
  completion(false);
  co_return;
}

}  // namespace pelm

/*
 * Holds the one MessageManager, made at the first call of Instance, whose start only logs a
 * warning.
 */
#include "game/message_manager.h"

#include "engine/base/log.h"

namespace pelm {

MessageManager& MessageManager::Instance() {
  static const auto instance = std::make_shared<MessageManager>();
  return *instance;
}

void MessageManager::OnStart() {
  engine::The<engine::Log>().Warning("[MessageManager] There are no handlers yet for what servers say");
}

}  // namespace pelm

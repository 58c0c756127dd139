/*
 * Looks up the handler for a message's id and passes it the unread body; without a handler, the
 * message is logged and dropped.
 */
#include "net/message_manager.h"

#include "config/log/log_info.h"

namespace pelm {

MessageManager& MessageManager::Instance() {
  static const auto instance = std::make_shared<MessageManager>();
  return *instance;
}

void MessageManager::Process(uint16_t id, std::string_view body) {
  auto handler = handlers_.find(id);
  if (handler != handlers_.end()) return handler->second(body);
  LogInfo("[消息处理]消息未处理，消息ID = {0}", id);
}

}  // namespace pelm

#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <unordered_map>

#include "framework/game_module.h"
#include "net/packet/proto_serializer.h"

namespace pelm {

/// Gives what the servers say to whoever handles it. Each folder names the messages that it handles in its
/// register.cpp:
///
///     MessageManager::Instance().Handle(Packet::SERVERTIME_SYNC, OnServerTime);
///
///     static void OnServerTime(const Packet::ServerTimeSync& time) { ... }
class MessageManager : public GameModule {
 public:
  static MessageManager& Instance();

  /// A message that can't be read reaches nobody.
  template <class Message>
  void Handle(uint16_t id, void (*handler)(const Message& message)) {
    handlers_[id] = [handler](std::string_view body) {
      if (auto message = ProtoSerializer::Deserialize<Message>(body)) handler(*message);
    };
  }
  /// Here it comes as none, for whom somebody waits.
  template <class Message>
  void Handle(uint16_t id, void (*handler)(const Message* message)) {
    handlers_[id] = [handler](std::string_view body) {
      const auto message = ProtoSerializer::Deserialize<Message>(body);
      handler(message ? &*message : nullptr);
    };
  }

  void Process(uint16_t id, std::string_view body);

 private:
  std::unordered_map<uint16_t, std::function<void(std::string_view body)>> handlers_;  // by the message's id
};

}  // namespace pelm

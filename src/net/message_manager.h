#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <unordered_map>

#include "framework/game_module.h"
#include "net/packet/proto_serializer.h"

namespace pelm {

/// Calls the handler of each message that arrives. Each folder names the messages that it handles in its
/// register.cpp:
///
///     MessageManager::Instance().Handle(Packet::SERVERTIME_SYNC, PacketHandlerServerTimeSync);
///
///     static void PacketHandlerServerTimeSync(const Packet::ServerTimeSync& time) { ... }
class MessageManager : public GameModule {
 public:
  static MessageManager& Instance();

  /// Isn't called for a message that can't be read.
  template <class Message>
  void Handle(uint16_t id, void (*handler)(const Message& message)) {
    handlers_[id] = [handler](std::string_view body) {
      if (auto message = ProtoSerializer::Deserialize<Message>(body)) handler(*message);
    };
  }
  /// Gets null for a message that can't be read, so that whoever waits for it can be told.
  template <class Message>
  void Handle(uint16_t id, void (*handler)(const Message* message)) {
    handlers_[id] = [handler](std::string_view body) {
      const auto message = ProtoSerializer::Deserialize<Message>(body);
      handler(message ? &*message : nullptr);
    };
  }
  /// For a message whose arrival is all that matters. It isn't read.
  void Handle(uint16_t id, void (*handler)()) {
    handlers_[id] = [handler](std::string_view) { handler(); };
  }

  void Process(uint16_t id, std::string_view body);

 private:
  std::unordered_map<uint16_t, std::function<void(std::string_view body)>> handlers_;  // by the message's id
};

}  // namespace pelm

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

namespace pelm {

/// Turns messages into the bodies of packets and back. If that fails there is no result, and a line in the log.
///
///     std::optional<Packet::LoginRep> answer = ProtoSerializer::Deserialize<Packet::LoginRep>(body);
class ProtoSerializer {
 public:
  static std::optional<std::string> Serialize(const google::protobuf::Message& message);

  /// An answer with an unknown code fails, too.
  template <class Message>
  static std::optional<Message> Deserialize(std::string_view body) {
    std::optional<Message> message(std::in_place);
    if (!Read(body, *message)) message.reset();
    return message;
  }

 private:
  static bool Read(std::string_view body, google::protobuf::Message& message);
};

}  // namespace pelm

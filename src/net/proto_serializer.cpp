#include "net/proto_serializer.h"

#include <google/protobuf/message_lite.h>

#include <climits>

#include "engine/base/log.h"

namespace pelm {

// Messages may leave out any field, also those that their definition calls required: the servers do.

std::optional<std::string> ProtoSerializer::Serialize(const google::protobuf::MessageLite& message) {
  std::string body;
  if (message.SerializePartialToString(&body)) return body;
  engine::The<engine::Log>().Info("Protobuf serialize error " + message.GetTypeName() + " is too large");
  return {};
}

bool ProtoSerializer::Read(std::string_view body, google::protobuf::MessageLite& message) {
  if (body.size() <= INT_MAX && message.ParsePartialFromArray(body.data(), static_cast<int>(body.size()))) return true;
  engine::The<engine::Log>().Info("Protobuf deserialize error these bytes are no " + message.GetTypeName());
  return false;
}

}  // namespace pelm

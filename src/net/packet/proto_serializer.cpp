#include "net/packet/proto_serializer.h"

#include <google/protobuf/message.h>

#include <climits>

#include "engine/base/log.h"

namespace pelm {

using google::protobuf::Message;

// Messages may leave out any field, also those that their definition calls required: the servers do.

std::optional<std::string> ProtoSerializer::Serialize(const Message& message) {
  std::string body;
  if (message.SerializePartialToString(&body)) return body;
  engine::The<engine::Log>().Info("Protobuf serialize error " + message.GetTypeName() + " is too large");
  return {};
}

/// All enumerations that there are stand at the top of their messages.
static bool HasKnownCodes(const Message& message) {
  const google::protobuf::Descriptor& type = *message.GetDescriptor();
  if (type.enum_type_count() == 0) return true;
  for (int i = 0; i < type.field_count(); ++i) {
    const google::protobuf::FieldDescriptor* field = type.field(i);
    if (field->enum_type() &&
        !field->enum_type()->FindValueByNumber(message.GetReflection()->GetEnumValue(message, field))) {
      return false;
    }
  }
  return true;
}

bool ProtoSerializer::Read(std::string_view body, Message& message) {
  if (body.size() <= INT_MAX && message.ParsePartialFromArray(body.data(), static_cast<int>(body.size())) &&
      HasKnownCodes(message)) {
    return true;
  }
  engine::The<engine::Log>().Info("Protobuf deserialize error these bytes are no " + message.GetTypeName());
  return false;
}

}  // namespace pelm

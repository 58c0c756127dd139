/*
 * Turns a message into text and names its fields for the type system.
 */
#include "framework/facade/message.h"

#include "engine/type/type_of.h"

namespace pelm {

std::string Message::BodyText() const {
  if (body.IsNone()) return "null";
  const std::string* text = body.If<std::string>();
  // A body that holds a string is given as it stands; ToText serves the other kinds of value.
  return text ? *text : body.ToText();
}

std::string Message::ToString() const {
  return "Notification Name: " + name + "\nBody:" + BodyText() + "\nType:" + type.value_or("null");
}

void Message::Describe(engine::TypeOf<Message>& type) {
  type.Field("Name", &Message::name).Field("Body", &Message::body).Field("Type", &Message::type);
}

}  // namespace pelm

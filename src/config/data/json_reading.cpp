#include "config/data/json_reading.h"

#include <cmath>

#include "engine/data/format.h"
#include "engine/data/json.h"
#include "engine/data/number_text.h"
#include "engine/type/type.h"

namespace pelm {

using engine::BadValue;
using engine::Json;

/// Says the kind of what stands there, not the content: the message goes to the log.
[[noreturn]] static void Refuse(const char* wanted, const Json& json) {
  throw BadValue(std::string(wanted) + " was expected, not: " + json.type_name());
}

int ToInt(const Json& json) {
  std::optional<int> number;
  if (json.is_null()) {
    number = 0;
  } else if (json.is_boolean()) {
    number = json.get<bool>();
  } else if (json.is_string()) {
    number = engine::ParseInteger(json.get_ref<const std::string&>());
  } else if (json.is_number()) {
    const double whole = std::nearbyint(json.get<double>());
    if (whole >= -0x80000000LL && whole <= 0x7FFFFFFF) number = static_cast<int>(whole);
  }
  if (!number) Refuse("a whole number", json);
  return *number;
}

std::string ToText(const Json& json) {
  if (json.is_null()) return "";
  if (!json.is_string()) Refuse("a text", json);
  return json.get<std::string>();
}

std::vector<std::string> ToTexts(const Json& json) {
  std::vector<std::string> texts;
  for (const Json& item : ToList(json)) texts.push_back(ToText(item));
  return texts;
}

const std::vector<Json>& ToList(const Json& json) {
  if (!json.is_array()) Refuse("a list", json);
  return json.get_ref<const Json::array_t&>();
}

const Json& ToObject(const Json& json) {
  if (!json.is_object()) Refuse("an object", json);
  return json;
}

std::string Written(const Json& json) {
  if (json.is_null()) return "";
  if (json.is_string()) return json.get<std::string>();
  if (json.is_boolean()) return engine::Format("{0}", json.get<bool>());
  if (json.is_number_float()) return engine::Format("{0}", json.get<double>());
  return engine::WriteJson(json);
}

const Json& MemberIfAny(const Json& object, const char* name) {
  static const Json none;
  const auto member = ToObject(object).find(name);
  return member == object.end() ? none : *member;
}

const Json& Member(const Json& object, const char* name) {
  if (!ToObject(object).contains(name)) throw BadValue(std::string(name) + " is missing");
  return object.at(name);
}

}  // namespace pelm

#include "config/data/json_reading.h"

#include <cmath>

#include "engine/base/number_text.h"
#include "engine/data/format.h"
#include "engine/data/json.h"

namespace pelm {

using engine::Json;

/// Says the kind of what stands there, not the content: the message goes to the log.
[[noreturn]] static void Refuse(const char* wanted, const Json& json) {
  const char* found = json.is_null()      ? "nothing"
                      : json.is_string()  ? "a text"
                      : json.is_array()   ? "a list"
                      : json.is_object()  ? "an object"
                      : json.is_boolean() ? "true or false"
                                          : "a number";
  throw JsonConversionError(json, std::string(wanted) + " was expected, not " + found);
}

/// How one gets from one value to another that lies in it, as a person writes it. Empty if it doesn't.
static std::optional<std::string> Way(const Json& from, const Json* to) {
  if (&from == to) return "";
  for (size_t i = 0; from.is_array() && i < from.size(); ++i) {
    if (const auto rest = Way(from[i], to)) return "[" + std::to_string(i) + "]" + *rest;
  }
  if (!from.is_object()) return {};
  for (const auto& [name, member] : from.items()) {
    if (const auto rest = Way(member, to)) return "." + name + *rest;
  }
  return {};
}

std::string JsonConversionError::In(const Json& document) const {
  std::string way = Way(document, at_).value_or("");
  if (way.starts_with('.')) way.erase(0, 1);
  return way + (way.empty() ? "" : ": ") + what();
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
    if (!(whole >= -0x80000000LL && whole <= 0x7FFFFFFF))
      throw JsonConversionError(json, "this number doesn't fit into 32 bits");
    number = static_cast<int>(whole);
  }
  if (!number) Refuse("a whole number", json);
  return *number;
}

const std::string& ToText(const Json& json) {
  static const std::string none;
  if (json.is_null()) return none;
  if (!json.is_string()) Refuse("a text", json);
  return json.get_ref<const std::string&>();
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

std::vector<std::string> WrittenList(const Json& json) {
  std::vector<std::string> texts;
  for (const Json& item : ToList(json)) texts.push_back(Written(item));
  return texts;
}

const Json& MemberIfAny(const Json& object, const char* name) {
  static const Json none;
  const auto member = ToObject(object).find(name);
  return member == object.end() ? none : *member;
}

const Json& Member(const Json& object, const char* name) {
  if (!ToObject(object).contains(name)) throw JsonConversionError(object, std::string(name) + " is missing");
  return object.at(name);
}

}  // namespace pelm

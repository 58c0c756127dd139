#pragma once

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/json_forward.h"

namespace engine {

class Value;
template <class T>
struct Convert;

/// Thrown when a text is no JSON. It says where, and nothing of what the text holds.
class BadJson : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

struct JsonLimits {
  size_t size = 64 << 20;  // bytes
  int depth = 100;
};

/// Reads UTF-8, or the encoding that a byte order mark names. U+FFFD takes the place of bytes and escapes that are no
/// characters. Of members with the same name the last one counts.
Json ParseJson(std::string_view text, JsonLimits limits = {});

/// In one line, or indented for people. Never throws: bytes that are no UTF-8 are replaced.
std::string WriteJson(const Json& json, bool indented = false);

/// Lists and maps become arrays and objects, and back; vectors and colours become arrays of numbers. With this,
/// ToValue(json) reaches everything that is read through Values: json["position"] becomes a Vector3 with
/// ToValue(json["position"]).As<Vector3>().
template <>
struct Convert<Json> {
  static bool From(const Value& value, Json& to);  // objects and functions don't fit
  static Value To(const Json& from);
};

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/data/json_forward.h"
#include "engine/type/type.h"

/// How files that people write are read: in some places a number may be written as a text, or be null. What doesn't fit
/// throws a JsonConversionError.
namespace pelm {

/// "a list was expected, not a text"
class JsonConversionError : public engine::BadValue {
 public:
  JsonConversionError(const engine::Json& at, const std::string& problem) : BadValue(problem), at_(&at) {}
  /// With the place, if it lies in that document: "servers[7].urls_login: a list was expected, not a text"
  std::string In(const engine::Json& document) const;

 private:
  const engine::Json* at_;
};

int ToInt(const engine::Json& json);                  // halves become even; "12" is 12, true is 1, null is 0
const std::string& ToText(const engine::Json& json);  // null is empty
std::vector<std::string> ToTexts(const engine::Json& json);
const std::vector<engine::Json>& ToList(const engine::Json& json);
const engine::Json& ToObject(const engine::Json& json);  // itself, if it is one

/// Never throws: a text as it is, a number as it is written, empty for null, and JSON for lists and objects.
std::string Written(const engine::Json& json);
std::vector<std::string> WrittenList(const engine::Json& json);  // the same for each item, if it is a list

/// A member that has to be there.
const engine::Json& Member(const engine::Json& object, const char* name);
/// null if it isn't.
const engine::Json& MemberIfAny(const engine::Json& object, const char* name);

}  // namespace pelm

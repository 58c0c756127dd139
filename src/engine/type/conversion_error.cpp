/*
 * Keeps the latest failure of each thread and puts its message together from the inside out. The
 * conversion that fails calls Of or Because, which starts afresh, and its callers then add where
 * it was with In and InArgument. So they must be called in that order, on the way out.
 */
#include "engine/type/conversion_error.h"

#include "engine/type/type.h"

namespace engine {

namespace {

struct Failure {
  std::string place;
  std::string reason;  // empty where the others say it
  // These are not copies: what they refer to must last until Message is called.
  std::string_view wanted, came;
  Value number;         // that came
  size_t argument = 0;  // 0: none
};
thread_local Failure latest;

std::string WithArticle(std::string_view name) {
  if (name == "none") return "nothing";
  if (name == "bool") name = "boolean";
  return (std::string_view("AEIOUaeio").find(name[0]) == name.npos ? "a " : "an ") + std::string(name);
}

bool Prepend(const std::string& where) {
  // Only a member's name needs a dot before it. In("urls"), In(7) and In("servers") make "urls",
  // "[7].urls" and "servers[7].urls".
  const bool is_member = !latest.place.empty() && latest.place[0] != '[';
  latest.place = where + (is_member ? "." : "") + latest.place;
  return false;
}

}  // namespace

bool ConversionError::Because(std::string reason) {
  latest.place.clear();
  latest.argument = 0;
  latest.reason = std::move(reason);
  return false;
}

bool ConversionError::Of(const Value& value, std::string_view wanted) {
  const Object* object = value.IfObject();
  latest.place.clear();
  latest.reason.clear();
  latest.argument = 0;
  latest.wanted = wanted;
  latest.came = object ? std::string_view(object->GetType().Name()) : value.KindName();
  latest.number = value.IsNumber() ? value : Value();
  return false;
}

bool ConversionError::In(std::string_view member) { return Prepend(std::string(member)); }
bool ConversionError::In(size_t index) { return Prepend("[" + std::to_string(index) + "]"); }
bool ConversionError::InArgument(size_t index) { return latest.argument = index + 1, false; }

// Without an argument this wraps round to the largest size_t.
size_t ConversionError::Argument() { return latest.argument - 1; }

std::string ConversionError::Message() {
  std::string where = latest.argument ? "argument " + std::to_string(latest.argument) : "";
  if (!latest.place.empty()) where += (where.empty() ? "" : ", ") + latest.place;
  if (!where.empty()) where += ": ";
  if (!latest.reason.empty()) return where + latest.reason;
  // A number is shown itself, as its kind wouldn't explain why it was out of range.
  return where + WithArticle(latest.wanted) + " was expected, not " +
         (latest.number.IsNone() ? WithArticle(latest.came) : latest.number.ToText());
}

}  // namespace engine

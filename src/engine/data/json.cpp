#include "engine/data/json.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <unordered_map>

#include "engine/data/format.h"
#include "engine/data/text_encoding.h"
#include "engine/type/convert.h"

namespace engine {

namespace {

/// Of members with the same name the last value counts, in the place of the first.
Json::object_t MakeObject(std::span<std::string> names, std::span<Json> values) {
  Json::object_t object;
  object.reserve(names.size());
  std::unordered_map<std::string_view, Json*> known;
  for (size_t i = 0; i < names.size(); ++i) {
    if (auto same = known.find(names[i]); same != known.end()) {
      *same->second = std::move(values[i]);
    } else {
      auto& [name, value] = object.emplace_back(std::move(names[i]), std::move(values[i]));
      known.emplace(name, &value);
    }
  }
  return object;
}

/// Builds the value that the parser tells of. The library's own way takes quadratic time for large objects.
class Builder {
 public:
  explicit Builder(size_t most_depth) : most_depth_(most_depth) {}
  Json& Result() { return values_.front(); }
  std::string problem;
  size_t problem_position = 0;

  // Called by the parser, which ends when one gives false.
  bool null() { return Add(nullptr); }
  bool boolean(bool value) { return Add(value); }
  bool number_integer(int64_t value) { return Add(value); }
  bool number_unsigned(uint64_t value) { return Add(value); }
  bool number_float(double value, const std::string&) { return Add(value); }
  bool string(std::string& value) { return Add(std::move(value)); }
  bool binary(Json::binary_t&) { return false; }
  bool key(std::string& name) { return names_.push_back(std::move(name)), true; }
  bool start_object(size_t) { return Open(); }
  bool start_array(size_t) { return Open(); }
  bool end_array() {
    auto first = values_.begin() + open_.back();
    return Close(Json::array_t(std::move_iterator(first), std::move_iterator(values_.end())));
  }
  bool end_object() {
    std::span values = std::span(values_).subspan(open_.back());
    std::span names = std::span(names_).last(values.size());
    Json::object_t object = MakeObject(names, values);
    names_.resize(names_.size() - names.size());
    return Close(std::move(object));
  }
  bool parse_error(size_t position, const std::string&, const std::exception& error) {
    problem_position = position;
    // "[kind] parse error at line 1, column 5: syntax error while parsing value - what it was; last read: 'text'"
    const std::string_view message = error.what();
    const size_t reason = message.find(" - ");
    problem = reason == message.npos ? "a number is too large" : message.substr(reason + 3);
    problem.resize(std::min(problem.find("; last read"), problem.size()));
    return false;
  }

 private:
  bool Add(Json value) { return values_.push_back(std::move(value)), true; }
  bool Open() {
    open_.push_back(values_.size());
    if (open_.size() > most_depth_) problem = "nested too deeply";
    return problem.empty();
  }
  bool Close(Json value) {
    values_.resize(open_.back());
    open_.pop_back();
    return Add(std::move(value));
  }

  size_t most_depth_;
  std::vector<Json> values_;        // finished ones whose array or object isn't finished yet
  std::vector<std::string> names_;  // of those that belong to an object
  std::vector<size_t> open_;        // where the values of each open array or object begin
};

}  // namespace

Json ParseJson(std::string_view bytes, JsonLimits limits) {
  if (bytes.size() > limits.size) throw BadJson("too large: " + std::to_string(bytes.size()) + " bytes");
  const std::string text = DecodeText(bytes);
  Builder builder(limits.depth);
  if (Json::sax_parse(text, &builder)) return std::move(builder.Result());
  if (builder.problem_position == 0) throw BadJson(builder.problem);
  const std::string_view before = std::string_view(text).substr(0, builder.problem_position);
  throw BadJson("line " + std::to_string(std::ranges::count(before, '\n') + 1) + ", column " +
                std::to_string(before.size() - (before.rfind('\n') + 1)) + ": " + builder.problem);
}

std::string WriteJson(const Json& json, bool indented) {
  return json.dump(indented ? 2 : -1, ' ', false, Json::error_handler_t::replace);
}

Value Convert<Json>::To(const Json& from) {
  switch (from.type()) {
    case Json::value_t::boolean:
      return from.get<bool>();
    case Json::value_t::string:
      return from.get_ref<const std::string&>();
    case Json::value_t::number_float:
      return from.get<double>();
    case Json::value_t::number_integer:
      return ToValue(from.get<int64_t>());
    case Json::value_t::number_unsigned:
      return ToValue(from.get<uint64_t>());
    case Json::value_t::array: {
      Value::List list;
      for (const Json& item : from) list.push_back(To(item));
      return list;
    }
    case Json::value_t::object: {
      Value::Map map;
      for (const auto& [name, item] : from.items()) map.emplace_back(name, To(item));
      return map;
    }
    default:
      return {};
  }
}

namespace {

constexpr int kDeepest = 100;  // a script's table may contain itself

bool Write(const Value& value, Json& to, int depth);

bool WriteTable(const Table& table, Json& to, int depth) {
  bool fits = true;
  to = table.Length() > 0 ? Json::array() : Json::object();
  for (int i = 1; i <= table.Length(); ++i) fits = fits && Write(table.Get(i), to.emplace_back(), depth);
  if (to.is_array()) return fits;
  table.ForEach(
      [&](const Value& key, const Value& item) { fits = fits && Write(item, to[Format("{0}", key)], depth); });
  return fits;
}

template <Tuple T>
bool WriteTuple(const Value& value, Json& to) {
  const T* found = value.If<T>();
  if (!found) return false;
  T tuple = *found;
  to = Convert<T>::Numbers(tuple);
  return true;
}

bool Write(const Value& value, Json& to, int depth) {
  if (depth > kDeepest) return false;
  if (value.IsNone()) return to = nullptr, true;
  if (const bool* truth = value.If<bool>()) return to = *truth, true;
  if (const std::string* text = value.If<std::string>()) return to = *text, true;
  if (const int64_t* integer = value.If<int64_t>()) return to = *integer, true;
  if (const uint64_t* integer = value.If<uint64_t>()) return to = *integer, true;
  if (const double* number = value.If<double>()) {
    const bool is_whole = std::trunc(*number) == *number && std::abs(*number) <= Convert<int64_t>::kExact;
    to = is_whole ? Json(static_cast<int64_t>(*number)) : Json(*number);
    return true;
  }
  if (const Value::List* list = value.IfList()) {
    to = Json::array();
    return std::ranges::all_of(*list, [&](const Value& item) { return Write(item, to.emplace_back(), depth + 1); });
  }
  if (const Value::Map* map = value.IfMap()) {
    to = Json::object();
    return std::ranges::all_of(*map,
                               [&](const auto& member) { return Write(member.second, to[member.first], depth + 1); });
  }
  if (const Table* table = value.If<Table>()) return WriteTable(*table, to, depth + 1);
  return WriteTuple<Vector2>(value, to) || WriteTuple<Vector3>(value, to) || WriteTuple<Vector4>(value, to) ||
         WriteTuple<Quaternion>(value, to) || WriteTuple<Color>(value, to) || WriteTuple<Rect>(value, to);
}

}  // namespace

bool Convert<Json>::From(const Value& value, Json& to) { return Write(value, to, 1); }

}  // namespace engine

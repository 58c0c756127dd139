#include "engine/data/json.h"

#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <span>
#include <unordered_map>

#include "engine/base/main_thread.h"
#include "engine/data/format.h"
#include "engine/data/text_encoding.h"
#include "engine/type/convert.h"

namespace engine {

namespace {

/// Of members with the same name the last value counts, in the place of the first.
Json::object_t MakeObject(std::span<std::string> names, std::span<Json> values) {
  Json::object_t object;
  object.reserve(names.size());
  const bool are_few = names.size() <= 16;  // then looking through them is faster than a map
  std::unordered_map<std::string_view, Json*> known;
  const auto find = [&](const std::string& name) -> Json* {
    if (are_few) {
      const auto same = std::ranges::find_if(object, [&](const auto& member) { return member.first == name; });
      return same == object.end() ? nullptr : &same->second;
    }
    const auto same = known.find(name);
    return same == known.end() ? nullptr : same->second;
  };
  for (size_t i = 0; i < names.size(); ++i) {
    if (Json* same = find(names[i])) {
      *same = std::move(values[i]);
    } else {
      auto& [name, value] = object.emplace_back(std::move(names[i]), std::move(values[i]));
      if (!are_few) known.emplace(name, &value);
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

  // Called by the parser, which ends when one returns false.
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

namespace {

/// The library's own parser. It is slow, but says what is wrong, and where.
Json ParseSlowly(const std::string& text, JsonLimits limits) {
  if (text.empty()) throw BadJson("it is empty");
  Builder builder(limits.depth);
  if (Json::sax_parse(text, &builder)) return std::move(builder.Result());
  if (builder.problem_position == 0) throw BadJson(builder.problem);
  const std::string_view before = std::string_view(text).substr(0, builder.problem_position);
  throw BadJson("line " + std::to_string(std::ranges::count(before, '\n') + 1) + ", column " +
                std::to_string(before.size() - (before.rfind('\n') + 1)) + ": " + builder.problem);
}

using Element = simdjson::dom::element;

/// Makes the value where it will stay: millions of them make up the game's tables.
void Add(const Element& element, std::vector<Json>& to) {
  using Kind = simdjson::dom::element_type;
  switch (element.type()) {
    case Kind::ARRAY: {
      const simdjson::dom::array array = element;
      std::vector<Json> list;
      list.reserve(array.size());
      for (const Element item : array) Add(item, list);
      to.emplace_back(std::move(list));
      return;
    }
    case Kind::OBJECT: {
      std::vector<std::string> names;
      std::vector<Json> values;
      for (const auto& [name, value] : simdjson::dom::object(element)) {
        names.emplace_back(name);
        Add(value, values);
      }
      to.emplace_back(MakeObject(names, values));
      return;
    }
    case Kind::INT64: {
      const int64_t number = element.get_int64();
      to.push_back(number < 0 ? Json(number) : Json(static_cast<uint64_t>(number)));
      return;
    }
    case Kind::UINT64:
      to.emplace_back(uint64_t(element.get_uint64()));
      return;
    case Kind::DOUBLE:
      to.emplace_back(double(element.get_double()));
      return;
    case Kind::STRING:
      to.emplace_back(std::string(std::string_view(element.get_string())));
      return;
    case Kind::BOOL:
      to.emplace_back(bool(element.get_bool()));
      return;
    case Kind::NULL_VALUE:
    default:  // what newer versions of the library add, they give only to those who ask for it
      to.emplace_back(nullptr);
      return;
  }
}

}  // namespace

/// An emoji may be written as two escapes, "\ud83d\ude00". Where a text was cut between them, U+FFFD takes the place of
/// the half that is left.
static std::string ReplaceHalfEmoji(std::string text) {
  const auto escaped = [&](size_t at) {  // the number of the "\uXXXX" that stands there, or 0
    unsigned number = 0;
    if (std::string_view(text).substr(std::min(at, text.size())).starts_with("\\u"))
      std::from_chars(text.data() + at + 2, text.data() + std::min(at + 6, text.size()), number, 16);
    return number;
  };
  constexpr unsigned kFirstHalf = 0xD800 >> 10, kSecondHalf = 0xDC00 >> 10;
  for (size_t at = 0; (at = text.find('\\', at)) != text.npos;) {
    const unsigned half = escaped(at) >> 10;
    if (half == kFirstHalf && escaped(at + 6) >> 10 == kSecondHalf) {
      at += 12;
    } else {
      if (half == kFirstHalf || half == kSecondHalf) text.replace(at, 6, "\\ufffd");
      at += 2;
    }
  }
  return text;
}

/// To fetch a parser's memory may take longer than to read a text. So all that are read in the same frame share one.
static std::shared_ptr<simdjson::dom::parser> SharedParser() {
  thread_local std::weak_ptr<simdjson::dom::parser> latest;
  std::shared_ptr<simdjson::dom::parser> parser = latest.lock();
  if (!parser) {
    latest = parser = std::make_shared<simdjson::dom::parser>();
    The<MainThread>().Post([parser] {});  // which holds it until then
  }
  return parser;
}

Json ParseJson(std::string_view bytes, JsonLimits limits) {
  if (bytes.size() > limits.size) throw BadJson("too large: " + std::to_string(bytes.size()) + " bytes");
  std::string_view text = bytes;
  std::string changed;  // for the few texts that can't be read as they are
  const auto change = [&](std::string to) { text = changed = std::move(to); };
  const bool has_no_mark = text.empty() || (text[0] > 0 && text[0] < 0x7F);
  if (!has_no_mark) change(DecodeText(bytes));

  const auto parser = SharedParser();
  Element document;
  const auto parse = [&] {
    const auto error = parser->allocate(std::max({parser->capacity(), text.size(), size_t{1}}), limits.depth);
    return error ? error : parser->parse(text.data(), text.size()).get(document);
  };
  auto error = parse();
  if (error == simdjson::UTF8_ERROR) {
    change(ReplaceBadBytes(text));
    error = parse();
  }
  if (error == simdjson::STRING_ERROR) {
    change(ReplaceHalfEmoji(std::string(text)));
    error = parse();
  }
  if (error) return ParseSlowly(std::string(text), limits);
  std::vector<Json> root;
  Add(document, root);
  return std::move(root.front());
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

/// An object of members that may have the same name.
struct Members {
  std::vector<std::string> names;
  std::vector<Json> values;

  bool Add(std::string name, const Value& value, int depth) {
    names.push_back(std::move(name));
    return Write(value, values.emplace_back(), depth);
  }
  Json Take() { return MakeObject(names, values); }
};

/// A list, or an object if it has names as well.
bool WriteTable(const Table& table, Json& to, int depth) {
  const int length = table.Length();
  int entries = 0;
  if (length > 0) table.ForEach([&](const Value&, const Value&) { ++entries; });
  if (length > 0 && entries == length) {
    to = Json::array();
    for (int i = 1; i <= length; ++i) {
      if (!Write(table.Get(i), to.emplace_back(), depth)) return false;
    }
    return true;
  }
  bool fits = true;
  Members members;
  table.ForEach(
      [&](const Value& key, const Value& item) { fits = fits && members.Add(Format("{0}", key), item, depth); });
  if (fits) to = members.Take();
  return fits;
}

/// Numbers of single precision are written with their own digits: 0.1, not 0.10000000149011612.
double OwnDigits(double number) {
  const auto single = static_cast<float>(number);
  if (single != number || !std::isfinite(number)) return number;
  char text[32];
  double written = number;
  std::from_chars(text, std::to_chars(text, std::end(text), single).ptr, written);
  return written;
}

template <Tuple T>
bool WriteTuple(const Value& value, Json& to) {
  const T* found = value.If<T>();
  if (!found) return false;
  T tuple = *found;
  to = Json::array();
  for (float number : Convert<T>::Numbers(tuple)) to.push_back(OwnDigits(number));
  return true;
}

bool Write(const Value& value, Json& to, int depth) {
  if (value.IsNone()) return to = nullptr, true;
  if (const bool* truth = value.If<bool>()) return to = *truth, true;
  if (const std::string* text = value.If<std::string>()) return to = *text, true;
  if (const int64_t* integer = value.If<int64_t>()) return to = *integer, true;
  if (const uint64_t* integer = value.If<uint64_t>()) return to = *integer, true;
  if (const double* number = value.If<double>()) {
    const bool is_whole = std::trunc(*number) == *number && std::abs(*number) <= Convert<int64_t>::kExact;
    to = is_whole ? Json(static_cast<int64_t>(*number)) : Json(OwnDigits(*number));
    return true;
  }
  if (depth > kDeepest) return ConversionError::Of(value, "table that doesn't hold itself");
  if (const Value::List* list = value.IfList()) {
    to = Json::array();
    return std::ranges::all_of(*list, [&](const Value& item) { return Write(item, to.emplace_back(), depth + 1); });
  }
  if (const Value::Map* map = value.IfMap()) {
    Members members;
    const auto add = [&](const auto& member) { return members.Add(member.first, member.second, depth + 1); };
    return std::ranges::all_of(*map, add) && (to = members.Take(), true);
  }
  if (const Table* table = value.If<Table>()) return WriteTable(*table, to, depth + 1);
  return WriteTuple<Vector2>(value, to) || WriteTuple<Vector3>(value, to) || WriteTuple<Vector4>(value, to) ||
         WriteTuple<Quaternion>(value, to) || WriteTuple<Color>(value, to) || WriteTuple<Rect>(value, to) ||
         ConversionError::Of(value, "value that JSON has");
}

}  // namespace

bool Convert<Json>::From(const Value& value, Json& to) { return Write(value, to, 1); }

}  // namespace engine

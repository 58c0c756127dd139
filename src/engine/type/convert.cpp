/*
 * Converts between Values and C++ types, calls Callables, and provides tables that live in C++. A
 * conversion takes a value of the wanted kind as it is, tries what else may be meant while
 * LenientConversions are on, and otherwise returns false with the reason in ConversionError.
 * FillFrom and MapOf carry whole objects from and to maps by way of the fields of their Type.
 */
#include "engine/type/convert.h"

#include <bit>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/base/log.h"
#include "engine/base/nearest.h"
#include "engine/base/number_text.h"

namespace engine {

std::vector<Value> Callable::Call(std::span<const Value> arguments) const {
  // This also covers a target that is no longer alive.
  if (!*this) return {};
  auto target = target_;  // the call may drop the last holder
  return target->Call(arguments);
}

// ---- Texts, numbers and truth

/// As Lua writes it, but whole numbers with all their digits: they may be ids.
static std::string Written(double number) {
  char text[32];
  // "%.14g" alone would turn 123456789012347 into 1.2345678901235e+14.
  const bool is_whole = std::trunc(number) == number && std::abs(number) <= Convert<int64_t>::kExact;
  // Minus zero equals 0 and is replaced by it, else it would be written as "-0".
  std::snprintf(text, sizeof text, is_whole ? "%.0f" : "%.14g", number == 0 ? 0 : number);
  return text;
}

bool Convert<std::string>::From(const Value& value, std::string& to) {
  if (const std::string* same = value.If<std::string>()) return to = *same, true;
  if (!LenientConversions::Now() || !(value.IsNone() || value.IsNumber())) return ConversionError::Of(value, "text");
  // Only doubles go through Written. Integers of 64 bits are written by ToText, without a detour
  // through a double that could cost them digits.
  const double* number = value.If<double>();
  to = value.IsNone() ? "" : number ? Written(*number) : value.ToText();
  return true;
}

bool Convert<bool>::From(const Value& value, bool& to) {
  if (const bool* same = value.If<bool>()) return to = *same, true;
  // The result is false after a failure too.
  to = false;
  return (LenientConversions::Now() && value.IsNone()) || ConversionError::Of(value, "boolean");
}

// Reads a number from a text, and returns none if conversions aren't lenient or the text isn't a
// number as a whole.
Value detail::NumberIn(const Value& value) {
  const std::string* text = LenientConversions::Now() ? value.If<std::string>() : nullptr;
  if (!text) return {};
  // Whole numbers are tried first, for a double would make 9007199254740993 end in 2. The unsigned
  // type then takes those that are too large for the signed one.
  if (const auto whole = ParseInteger<int64_t>(*text)) return ToValue(*whole);
  if (const auto whole = ParseInteger<uint64_t>(*text)) return ToValue(*whole);
  const std::string trimmed(Trim(*text));
  char* end = nullptr;
  const double number = std::strtod(trimmed.c_str(), &end);  // also 1e3 and 0x10
  // The whole text has to be used up, so "12px" is refused, and so are "inf" and "nan".
  return trimmed.empty() || end != trimmed.c_str() + trimmed.size() || !std::isfinite(number) ? Value() : number;
}

bool detail::ReadNumber(const Value& value, double& to) {
  if (const double* number = value.If<double>()) return to = *number, true;
  if (const int64_t* integer = value.If<int64_t>()) return to = static_cast<double>(*integer), true;
  if (const uint64_t* integer = value.If<uint64_t>()) return to = static_cast<double>(*integer), true;
  const Value read = NumberIn(value);
  // What NumberIn returns is a number or none, so this calls itself once at most.
  return read.IsNone() ? ConversionError::Of(value, "number") : ReadNumber(read, to);
}

bool detail::IsOutOfRange(const Value& value, int bits, bool is_signed) {
  static constexpr std::string_view wanted[][2] = {
      {"number from 0 to 255", "number from -128 to 127"},
      {"number from 0 to 65535", "number from -32768 to 32767"},
      {"number from 0 to 4294967295", "number from -2147483648 to 2147483647"},
      {"number from 0 on, of 64 bits", "number of 64 bits"}};
  // The bits must be 8, 16, 32 or 64: their trailing zeros, 3 to 6, less 3 make the row.
  return ConversionError::Of(value, wanted[std::countr_zero(static_cast<unsigned>(bits)) - 3][is_signed]);
}

bool detail::ReadColor(const std::string& text, Color& to) {
  const auto refuse = [&] { return ConversionError::Because('"' + text + "\" is no colour like \"#FFE0C0\""); };
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return refuse();
  float* const channels[] = {&to.r, &to.g, &to.b, &to.a};
  // Stays so if the text has only six digits.
  to.a = 1;
  // Two digits make a channel: i is 1, 3, 5 and 7, and i / 2 is 0 to 3. "#FF8000" gives 1, about
  // 0.5 and 0. If a later pair is refused, the channels before it have already been changed.
  for (size_t i = 1; i < text.size(); i += 2) {
    const char *begin = text.data() + i, *end = begin + 2;
    unsigned channel = 0;
    if (std::from_chars(begin, end, channel, 16).ptr != end) return refuse();
    *channels[i / 2] = static_cast<float>(channel) / 255;
  }
  return true;
}

bool detail::IsOtherList(const Value& value, size_t length) {
  return ConversionError::Because("a list of " + std::to_string(length) + " numbers was expected, not " +
                                  value.ToText());
}

bool detail::HasNoConstant(const Type& type, const std::string& name) {
  std::string names;
  for (const auto& [known, value] : type.Constants()) names += (names.empty() ? "" : ", ") + known;
  return ConversionError::Because('"' + name + "\" is none of " + names);
}

// Sets the members that the map names; the others keep their values. A strict type stops at the
// first failure, with the members before it already set, while a lenient one warns and goes on.
bool detail::FillFrom(const Value::Map& map, const Type& type, void* self) {
  for (const auto& [name, value] : map) {
    const Field* field = type.FindField(name);
    // For a lenient type, an unknown name or an empty value leaves the object as it is.
    if (type.IsLenient() && (!field || value.IsNone())) continue;
    if (!field || !field->set) {
      ConversionError::Because("there is no such member" + Nearest(name, NamesOf(type, &Type::Fields)));
      return ConversionError::In(name);
    }
    // Holds for everything inside this member. A strict type within a lenient one stays lenient,
    // since the setting from outside is kept.
    const LenientConversions others_write(type.IsLenient() || LenientConversions::Now());
    if (field->set(self, value)) continue;
    ConversionError::In(name);
    if (!type.IsLenient()) return false;
    The<Log>().Warning(type.Name() + "." + ConversionError::Message() + ". It is left out");
  }
  return true;
}

Value::Map detail::MapOf(const Type& type, const void* self) {
  // Members of the base come first, each type's in their own order. As pairs are only appended, a
  // name that both have would be there twice.
  Value::Map map = type.Base() ? MapOf(*type.Base(), self) : Value::Map();
  for (const Field& field : type.Fields()) map.emplace_back(field.name, field.get(self));
  return map;
}

namespace {

using Entry = std::pair<Value, Value>;

// A table as a plain list of pairs: keys are found by comparing one after the other, and stay in
// the order in which they were added.
class OwnTable : public Table::Target {
 public:
  explicit OwnTable(std::vector<Entry> entries) : entries_(std::move(entries)) {}
  Value Get(const Value& key) const override {
    auto found = std::ranges::find(entries_, key, &Entry::first);
    return found == entries_.end() ? Value() : found->second;
  }
  void Set(const Value& key, const Value& value) override {
    // Setting none removes the key, so a lookup can't tell a removed key from one that never was
    // there.
    std::erase_if(entries_, [&](const Entry& entry) { return value.IsNone() && entry.first == key; });
    if (value.IsNone()) return;
    auto found = std::ranges::find(entries_, key, &Entry::first);
    if (found == entries_.end())
      entries_.emplace_back(key, value);
    else
      found->second = value;
  }
  int Length() const override {
    // Counts from 1 up to the first gap, so keys 1, 2 and 4 give 2. Each step searches the list
    // again, which makes this slow for long tables.
    int length = 0;
    while (!Get(length + 1).IsNone()) ++length;
    return length;
  }
  void ForEach(const std::function<void(const Value&, const Value&)>& visit) const override {
    // Goes over a copy, so that `visit` may change the table; it doesn't see such changes in this
    // pass.
    for (const auto& [key, value] : std::vector(entries_)) visit(key, value);
  }

 private:
  std::vector<Entry> entries_;
};

}  // namespace

Table Table::Make() { return Make({}); }

Table Table::Make(std::vector<Entry> entries) { return Table(std::make_shared<OwnTable>(std::move(entries))); }

// This and the methods below ask first whether there is a table, so callers may use an empty one:
// it has no values and a length of 0, and setting does nothing.
Value Table::Get(const Value& key) const { return *this ? target_->Get(key) : Value(); }

void Table::Set(const Value& key, const Value& value) {
  if (*this) target_->Set(key, value);
}

int Table::Length() const { return *this ? target_->Length() : 0; }

void Table::ForEach(const std::function<void(const Value& key, const Value& value)>& visit) const {
  if (*this) target_->ForEach(visit);
}

}  // namespace engine

/*
 * Builds, copies, prints and compares a value whose content is one alternative of a variant. The
 * variant sits in a union, so nothing constructs or ends it by itself: numbers are moved inline in
 * the header, and the other kinds go through TakeNew, Take and End here. Lists and maps are frozen
 * behind shared pointers to const, which makes copying them cheap. An object that is gone counts
 * as none, and KindName, ToText and the comparison all keep to that.
 */
#include "engine/type/value.h"

#include "engine/base/number_text.h"
#include "engine/type/type.h"

namespace engine {

// Written out because a union member gets no generated copy. A copied list or map shares the same
// const content.
Value::Value(const Value& other) : content_(other.content_) {}

Value& Value::operator=(const Value& other) {
  content_ = other.content_;
  return *this;
}

// Placement new, since no variant lives in content_ yet and an assignment would read an index that
// was never set.
void Value::TakeNew(Value& other) noexcept { new (&content_) Content(std::move(other.content_)); }
// Here a variant does live, and the assignment ends its former content. The other value keeps a
// moved-from content that its own destructor still ends.
void Value::Take(Value& other) noexcept { content_ = std::move(other.content_); }

void Value::End() {
  // Counts from std::monostate at 0 to Rect at 10, so std::string must be 11. A type put in before
  // it stops the build here, instead of making the destructor skip or end the wrong kinds.
  static_assert(std::same_as<std::variant_alternative_t<kFirstToEnd, Content>, std::string>);
  content_.~Content();
}

Value::Value(std::nullptr_t) : Value() {}
Value::Value(bool value) : content_(value) {}
// Stored as a double, so Value(1) equals Value(1.0) but not Value::Integer(1), which holds an
// int64_t.
Value::Value(int value) : content_(static_cast<double>(value)) {}
// Without this overload a literal would become a bool, as that conversion of a pointer wins over
// one to a string class. The pointer must not be null.
Value::Value(const char* text) : content_(std::string(text)) {}
Value::Value(std::string_view text) : content_(std::string(text)) {}
Value::Value(std::string text) : content_(std::move(text)) {}
Value::Value(Vector2 value) : content_(value) {}
Value::Value(Vector3 value) : content_(value) {}
Value::Value(Vector4 value) : content_(value) {}
Value::Value(Quaternion value) : content_(value) {}
Value::Value(Color value) : content_(value) {}
Value::Value(Rect value) : content_(value) {}
Value::Value(List list) : content_(std::make_shared<const List>(std::move(list))) {}
Value::Value(Map map) : content_(std::make_shared<const Map>(std::move(map))) {}
Value::Value(Callable function) : content_(std::move(function)) {}
Value::Value(Table table) : content_(std::move(table)) {}

Value::Value(Object* object) : Value() {
  if (!object) return;
  auto* shared = dynamic_cast<SharedObject*>(object);
  // weak_from_this().lock() gives null for an object that no shared_ptr owns, where
  // shared_from_this() would throw. Such an object is only watched.
  content_ = Handle{object, shared ? shared->weak_from_this().lock() : nullptr};
}

Value::Value(std::shared_ptr<SharedObject> object) : Value() {
  if (object) content_ = Handle{object.get(), object};
}

Value::Value(Handle handle) : content_(std::move(handle)) {}

bool Value::IsNone() const {
  if (const auto* handle = If<Handle>()) return !handle->object;
  return Is<std::monostate>();
}

const Value::List* Value::IfList() const {
  const auto* list = If<std::shared_ptr<const List>>();
  return list ? list->get() : nullptr;
}

const Value::Map* Value::IfMap() const {
  const auto* map = If<std::shared_ptr<const Map>>();
  return map ? map->get() : nullptr;
}

Object* Value::IfObject() const {
  const auto* handle = If<Handle>();
  return handle ? handle->object.Get() : nullptr;
}

const char* Value::KindName() const {
  // In the order of the alternatives of Content, since the index picks the name.
  static constexpr const char* names[] = {"none",    "bool",    "number",     "integer",  "integer", "Vector2",
                                          "Vector3", "Vector4", "Quaternion", "Color",    "Rect",    "text",
                                          "list",    "map",     "object",     "function", "table"};
  // Notices a missing name, but not two that are swapped.
  static_assert(std::size(names) == std::variant_size_v<decltype(content_)>);
  return IsNone() ? names[0] : names[content_.index()];
}

template <class... Numbers>
static std::string TupleText(Numbers... numbers) {
  // Each number brings a separator and the last one is cut off: "(1, 2, " becomes "(1, 2" and then
  // "(1, 2)". It takes at least one number, or there would be nothing to cut.
  std::string text = "(";
  ((text += NumberText(numbers) + ", "), ...);
  text.resize(text.size() - 2);
  return text + ")";
}

std::string Value::ToText() const {
  struct Print {
    std::string operator()(std::monostate) const { return "none"; }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(double value) const { return NumberText(value); }
    std::string operator()(int64_t value) const { return std::to_string(value); }
    std::string operator()(uint64_t value) const { return std::to_string(value); }
    std::string operator()(const std::string& text) const { return '"' + text + '"'; }
    std::string operator()(const Vector2& v) const { return TupleText(v.x, v.y); }
    std::string operator()(const Vector3& v) const { return TupleText(v.x, v.y, v.z); }
    std::string operator()(const Vector4& v) const { return TupleText(v.x, v.y, v.z, v.w); }
    std::string operator()(const Quaternion& q) const { return TupleText(q.x, q.y, q.z, q.w); }
    std::string operator()(const Color& c) const { return TupleText(c.r, c.g, c.b, c.a); }
    std::string operator()(const Rect& r) const { return TupleText(r.x, r.y, r.width, r.height); }
    std::string operator()(const std::shared_ptr<const List>& list) const {
      std::string text = "[";
      // A text longer than the bracket already has an item in it, so a separator is due.
      for (const Value& item : *list) text += (text.size() > 1 ? ", " : "") + item.ToText();
      return text + "]";
    }
    std::string operator()(const std::shared_ptr<const Map>& map) const {
      std::string text = "{";
      for (const auto& [key, item] : *map) text += (text.size() > 1 ? ", " : "") + key + ": " + item.ToText();
      return text + "}";
    }
    std::string operator()(const Handle& handle) const {
      const Object* object = handle.object.Get();
      return object ? object->GetType().Name() + " " + std::to_string(object->InstanceId()) : "none";
    }
    std::string operator()(const Callable&) const { return "function"; }
    std::string operator()(const Table&) const { return "table"; }
  };
  return Visit(Print{});
}

bool Value::operator==(const Value& other) const {
  // Compared here because the variant would compare the shared pointers, and two equal lists made
  // apart would differ.
  if (const List* list = IfList(), *others = other.IfList(); list && others) return *list == *others;
  // Order counts, as a map is a vector of pairs.
  if (const Map* map = IfMap(), *others = other.IfMap(); map && others) return *map == *others;
  // Must precede the last line: an empty value and a handle to a gone object have different
  // indices there, yet are equal.
  if (IsNone() || other.IsNone()) return IsNone() && other.IsNone();
  return content_ == other.content_;
}

}  // namespace engine

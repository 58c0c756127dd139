#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/callable.h"
#include "engine/type/ref.h"
#include "engine/type/table.h"

namespace engine {

/// Anything that crosses between the client's classes and what reads their descriptions: scripts, templates, tools.
///
/// "engine/type/convert.h" turns every C++ type that a description may name into a Value and back.
class Value {
 public:
  using List = std::vector<Value>;
  using Map = std::vector<std::pair<std::string, Value>>;  // keeps its order

  /// An object. What a scene owns is only watched; what its users own together is held.
  struct Handle {
    Ref<Object> object;
    std::shared_ptr<SharedObject> held;
    bool operator==(const Handle& other) const { return object == other.object; }
  };

  // Most values are numbers, and those cost little. What the others need stands in the source file, since a variant of
  // so many types takes long to compile.
  Value() : content_() {}
  Value(double value) : content_(std::in_place_type<double>, value) {}
  Value(const Value&);
  Value(Value&& other) noexcept {
    if (const double* number = other.If<double>())
      new (&content_) Content(std::in_place_type<double>, *number);
    else
      TakeNew(other);
  }
  Value& operator=(const Value&);
  Value& operator=(Value&& other) noexcept {
    const double* number = other.If<double>();
    if (number && content_.index() < kFirstToEnd)
      new (&content_) Content(std::in_place_type<double>, *number);
    else
      Take(other);
    return *this;
  }
  ~Value() {
    if (content_.index() >= kFirstToEnd) End();
  }

  Value(std::nullptr_t);
  Value(bool value);
  Value(int value);
  Value(const char* text);
  Value(std::string_view text);
  Value(std::string text);
  Value(Vector2 value);
  Value(Vector3 value);
  Value(Vector4 value);
  Value(Quaternion value);
  Value(Color value);
  Value(Rect value);
  Value(List list);
  Value(Map map);
  Value(Callable function);
  Value(Table table);
  Value(Object* object);
  Value(std::shared_ptr<SharedObject> object);
  Value(Handle handle);
  template <class T>
  Value(const Ref<T>& object) : Value(static_cast<Object*>(object.Get())) {}
  template <class T>
  requires std::derived_from<T, Object> Value(T* object) : Value(static_cast<Object*>(object)) {}

  /// A whole number of 64 bits that keeps all of them.
  template <std::integral T>
  static Value Integer(T value) {
    Value result;
    if (std::in_range<int64_t>(value))
      result.content_ = static_cast<int64_t>(value);
    else
      result.content_ = static_cast<uint64_t>(value);
    return result;
  }

  bool IsNone() const;  // also an object that is gone
  bool IsBool() const { return Is<bool>(); }
  bool IsNumber() const { return Is<double>() || Is<int64_t>() || Is<uint64_t>(); }
  bool IsText() const { return Is<std::string>(); }

  /// The content if it is of this very kind, else nullptr: value.If<double>(), value.If<Vector3>().
  template <class T>
  const T* If() const {
    return std::get_if<T>(&content_);
  }
  const List* IfList() const;
  const Map* IfMap() const;
  Object* IfObject() const;  // nullptr also for one that is gone

  /// Calls `visitor` with the content, whatever kind it is; std::monostate stands for an empty one.
  template <class F>
  decltype(auto) Visit(F&& visitor) const {
    return std::visit(std::forward<F>(visitor), content_);
  }

  /// Converted to a type that a description may name, or throws BadValue. In "engine/type/convert.h".
  template <class T>
  T As() const;

  /// For logs and tools: True, 12.5, "text", [1, 2], a class name with an instance id.
  std::string ToText() const;
  const char* KindName() const;

  /// Exact: 1 is not "1". Lists and maps are compared by content.
  bool operator==(const Value& other) const;

 private:
  template <class T>
  bool Is() const {
    return std::holds_alternative<T>(content_);
  }

  void TakeNew(Value& other) noexcept;  // this one has no content yet
  void Take(Value& other) noexcept;
  void End();

  using Content =
      std::variant<std::monostate, bool, double, int64_t, uint64_t, Vector2, Vector3, Vector4, Quaternion, Color, Rect,
                   std::string, std::shared_ptr<const List>, std::shared_ptr<const Map>, Handle, Callable, Table>;
  static constexpr size_t kFirstToEnd = 11;  // those before it hold nothing that must end
  union {
    Content content_;
  };
};

}  // namespace engine

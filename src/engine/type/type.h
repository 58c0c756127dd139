#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/type/object.h"
#include "engine/type/small_function.h"
#include "engine/type/value.h"

namespace engine {

struct Kind;  // in "engine/type/kind.h"

// In the functions below, `self` is the address of the Object, or of the record itself where a class is no Object.

struct Field {
  std::string name;
  SmallFunction<Value(const void* self)> get;
  SmallFunction<bool(void* self, const Value& value)> set;  // false if the value doesn't fit; null if read-only
  SmallFunction<void(const void* from, void* to)> copy;     // null if templates and copies leave it out
  SmallFunction<void(void* self)> repoint;                  // see Twins in "engine/type/copy.h"
  const Kind* kind = nullptr;                               // "number", "Sprite"
};

/// One way to call a method. Returns false, and does nothing, if the arguments don't fit; ConversionError knows why.
/// Scripts have to give as many as there are parameters.
struct Overload {
  static constexpr size_t kAnyNumber = -1;  // it gets them all as they are
  size_t parameters = 0;
  bool gives_several = false;   // its result is a list of them
  const Kind* kinds = nullptr;  // of its result and of each parameter
  SmallFunction<bool(void* self, std::span<const Value> arguments, Value& result)> call;
};

struct Method {
  std::string name;
  std::vector<Overload> overloads;  // the first that fits is called

  /// Throws BadValue if no overload fits.
  Value Call(void* self, std::span<const Value> arguments) const;
};

/// Thrown when a value doesn't fit where it is put.
class BadValue : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// What a class says about itself in its Describe: its base, fields, methods and static members. Templates and copies
/// are made through it, scripts see the class through it, and tools drive objects through it.
class Type {
 public:
  template <class T>
  static const Type& Of();

  /// Makes classes findable by name. A class that is used in code only needs no entry.
  template <class... Classes>
  static void Register() {
    (Register(Of<Classes>()), ...);
  }
  static const Type* Find(std::string_view name);
  static const std::vector<const Type*>& Registered();  // in order of registration

  const std::string& Name() const { return name_; }
  bool IsForScripts() const { return is_for_scripts_; }
  const std::string& Module() const { return module_; }  // the script table that holds it; empty for the global one
  const Type* Base() const { return base_; }
  bool Is(const Type& other) const;
  bool IsInstance(const Object& object) const { return is_instance_ && is_instance_(object); }

  /// These look in the bases too.
  const Field* FindField(std::string_view name) const;
  const Method* FindMethod(std::string_view name) const;

  const std::vector<Field>& Fields() const { return fields_; }  // the class's own, as are the rest
  const std::vector<Method>& Methods() const { return methods_; }
  const std::vector<Method>& StaticMethods() const { return static_methods_; }
  const std::vector<Field>& StaticFields() const { return static_fields_; }
  const std::vector<std::pair<std::string, Value>>& Constants() const { return constants_; }
  const Method& Constructor() const { return constructor_; }  // without overloads if there is none

  bool IsLenient() const { return is_lenient_; }  // see TypeOf::Lenient
  /// Components are made so: they are added to an object by the name of their class.
  bool CanMake() const { return make_ != nullptr; }
  std::unique_ptr<Object> Make() const { return make_(); }

 private:
  template <class T>
  friend class TypeOf;
  friend class Object;

  static void Register(const Type& type);
  static const Type& OfObject(const Object& object);
  static void Remember(std::type_index index, const Type& type);

  std::string name_, module_;
  const Type* base_ = nullptr;
  bool is_for_scripts_ = false, is_lenient_ = false;
  std::vector<Field> fields_, static_fields_;
  std::vector<Method> methods_, static_methods_;
  std::vector<std::pair<std::string, Value>> constants_;
  Method constructor_{"New", {}};
  std::unique_ptr<Object> (*make_)() = nullptr;
  bool (*is_instance_)(const Object&) = nullptr;
};

/// The names of a class's fields or methods, and of those of its bases: NamesOf(type, &Type::Fields).
template <class Member>
std::vector<std::string> NamesOf(const Type& type, const std::vector<Member>& (Type::*members)() const) {
  std::vector<std::string> names;
  for (const Type* base = &type; base; base = base->Base()) {
    for (const Member& member : (base->*members)()) names.push_back(member.name);
  }
  return names;
}

/// Reads and writes fields, and calls methods, by name. Unknown names and bad values throw BadValue.
Value GetField(const Object& object, std::string_view name);
void SetField(Object& object, std::string_view name, const Value& value);
Value CallMethod(Object& object, std::string_view name, std::span<const Value> arguments = {});

}  // namespace engine

#pragma once

#include <string>
#include <utility>

#include "engine/type/convert.h"
#include "engine/type/copy.h"
#include "engine/type/kind.h"
#include "engine/type/seen.h"

namespace engine {

namespace detail {
/// "KeepSize" of pelm::KeepSize, and "ComponentEvent" of all of its kinds: scripts see these names.
template <class T>
constexpr std::string_view ClassName() {
  std::string_view name = __PRETTY_FUNCTION__;  // "... [with T = pelm::KeepSize; std::string_view = ...]"
  name.remove_prefix(name.find("T = ") + 4);
  name = name.substr(0, name.find_first_of("<;]"));
  size_t colons = name.rfind("::");
  return colons == name.npos ? name : name.substr(colons + 2);
}

/// "timeFormat" of &CountDownTimer::timeFormat.
template <auto member>
constexpr std::string_view MemberName() {
  std::string_view name =
      __PRETTY_FUNCTION__;  // "... [with auto member = &pelm::KeepSize::target; std::string_view = ...]"
  name = name.substr(0, name.find("; std::string_view"));
  name = name.substr(name.rfind("::") + 2);
  return name.substr(0, name.find_first_of(")]"));
}

/// "Left" of Edge::Left, and nothing where the enumeration has no such constant.
template <auto constant>
constexpr std::string_view ConstantName() {
  std::string_view name = __PRETTY_FUNCTION__;  // "... [with auto constant = pelm::Edge::Left; std::string_view = ...]"
  name.remove_prefix(name.find("constant = ") + 11);
  name = name.substr(0, name.find_first_of(";]"));
  return name.starts_with('(') ? "" : name.substr(name.rfind("::") + 2);  // "(pelm::Edge)7"
}

template <class Result>
constexpr bool kSeveral = false;
template <class... T>
constexpr bool kSeveral<std::tuple<T...>> = true;
}  // namespace detail

/// What a class fills in its `static void Describe(engine::TypeOf<Class>&)`. An enumeration needs none: its constants
/// have their names. Where scripts see it, or know other names, it has a free function `Describe` beside it.
///
///     type.ForScripts().Field<&KeepSize::target>().Method<&KeepSize::Follow>();
///
/// A member has the name that it has in C++, unless a text says another: `Field("Target", &KeepSize::target)`.
template <class T>
class TypeOf {
 public:
  explicit TypeOf(Type& type) : type_(type) {}

  /// For a higher folder that has something to add, before scripts start.
  static TypeOf Extend() { return TypeOf(const_cast<Type&>(Type::Of<T>())); }

  TypeOf& Name(std::string name) { return type_.name_ = std::move(name), *this; }  // if scripts know it by another
  /// Scripts see the class: in that table, such as "Engine.UI", or among the global names.
  TypeOf& ForScripts(std::string module = "") {
    type_.is_for_scripts_ = true;
    return type_.module_ = std::move(module), *this;
  }

  /// Only needed where the base is one of the client's own classes.
  template <class B>
  TypeOf& Base() {
    static_assert(std::derived_from<T, B>);
    return type_.base_ = &Type::Of<B>(), *this;
  }

  /// For records that others write, such as servers: a map may hold more than is described here, and null leaves a
  /// field as it is.
  TypeOf& Lenient() { return type_.is_lenient_ = true, *this; }

  /// State that templates set and copies keep.
  template <class F, class C>
  TypeOf& Field(std::string name, F C::*field) {
    engine::Field& entry = AddVisible(
        std::move(name), [field](const T& self) -> const F& { return self.*field; },
        [field](T& self, F value) { self.*field = std::move(value); });
    entry.copy = [field](const void* from, void* to) { Self(to).*field = Self(from).*field; };
    if constexpr (detail::MayRefer<F>) entry.repoint = [field](void* self) { detail::Repoint(Self(self).*field); };
    return *this;
  }

  template <class F, class C>
  TypeOf& Field(std::string name, Seen<F> C::*field) {
    return Property(
        std::move(name), [field](const T& self) -> const F& { return self.*field; },
        [field](T& self, F value) { self.*field = std::move(value); });
  }

  template <auto field>
  TypeOf& Field() {
    return Field(std::string(detail::MemberName<field>()), field);
  }

  /// The same behind a getter and a setter.
  template <class Get, class Set>
  TypeOf& Property(std::string name, Get get, Set set) {
    engine::Field& entry = AddVisible(std::move(name), get, set);
    entry.copy = [get, set](const void* from, void* to) { std::invoke(set, Self(to), std::invoke(get, Self(from))); };
    using F = std::remove_cvref_t<std::invoke_result_t<Get, const T&>>;
    if constexpr (detail::MayRefer<F>) {
      entry.repoint = [get, set](void* self) {
        F value = std::invoke(get, Self(self));
        detail::Repoint(value);
        std::invoke(set, Self(self), value);
      };
    }
    return *this;
  }

  /// What follows from other state, and so is neither stored nor copied.
  template <class Get>
  TypeOf& Computed(std::string name, Get get) {
    engine::Field entry{std::move(name)};
    entry.get = Getter(get);
    entry.kind = kKinds<std::invoke_result_t<Get, const T&>>;
    type_.fields_.push_back(std::move(entry));
    return *this;
  }
  template <class Get, class Set>
  TypeOf& Computed(std::string name, Get get, Set set) {
    return AddVisible(std::move(name), get, set), *this;
  }

  /// A member function, or a lambda that takes the object as its first parameter. Several with one name are overloads,
  /// tried in this order. One that takes a std::span<const Value> gets any number of arguments.
  template <class F>
  TypeOf& Method(const std::string& name, F function) {
    return AddOverload(type_.methods_, name, MemberOverload(function)), *this;
  }

  template <auto function>
  TypeOf& Method() {
    return Method(std::string(detail::MemberName<function>()), function);
  }

  template <class F>
  TypeOf& Static(const std::string& name, F function) {
    return AddOverload(type_.static_methods_, name, FreeOverload(+function)), *this;
  }
  template <auto function>
  TypeOf& Static() {
    return Static(std::string(detail::MemberName<function>()), function);
  }

  template <class F>
  TypeOf& StaticField(std::string name, F* variable) {
    engine::Field entry{std::move(name)};
    entry.get = [variable](const void*) { return ToValue(*variable); };
    entry.kind = kKinds<F>;
    if constexpr (!std::is_const_v<F>) {
      entry.set = [variable](void*, const Value& value) { return Convert<F>::From(value, *variable); };
    }
    type_.static_fields_.push_back(std::move(entry));
    return *this;
  }

  template <auto variable>
  TypeOf& StaticField() {
    return StaticField(std::string(detail::MemberName<variable>()), variable);
  }

  /// A static value behind functions. Without a setter it can only be read.
  template <class Get>
  TypeOf& StaticProperty(std::string name, Get get) {
    engine::Field entry{std::move(name)};
    entry.get = [get](const void*) { return ToValue(get()); };
    entry.kind = kKinds<std::invoke_result_t<Get>>;
    type_.static_fields_.push_back(std::move(entry));
    return *this;
  }
  template <class Get, class Set>
  TypeOf& StaticProperty(std::string name, Get get, Set set) {
    StaticProperty(std::move(name), get);
    type_.static_fields_.back().set = [set](void*, const Value& value) {
      std::remove_cvref_t<std::invoke_result_t<Get>> converted{};
      if (!Convert<decltype(converted)>::From(value, converted)) return false;
      const LenientConversions exactly(false);
      set(std::move(converted));
      return true;
    };
    return *this;
  }

  template <class V>
  TypeOf& Constant(std::string name, V value) {
    return type_.constants_.emplace_back(std::move(name), ToValue(value)), *this;
  }

  /// Those of an enumeration that are numbered from 0 to 63, by their names in C++.
  TypeOf& AllConstants() {
    return [this]<int... number>(std::integer_sequence<int, number...>)->TypeOf& {
      constexpr std::string_view names[] = {detail::ConstantName<static_cast<T>(number)>()...};
      for (int i = 0; const std::string_view name : names) {
        if (!name.empty()) Constant(std::string(name), static_cast<T>(i));
        ++i;
      }
      return *this;
    }
    (std::make_integer_sequence<int, 64>());
  }

  /// Lets scripts make one with these parameters. Several are overloads.
  template <class... Parameters>
  TypeOf& Constructor() {
    static_assert(std::derived_from<T, SharedObject>, "components are made by adding them to an object");
    type_.constructor_.overloads.push_back(
        FreeOverload(+[](Parameters... values) { return std::make_shared<T>(std::move(values)...); }));
    return *this;
  }

 private:
  friend class Type;

  static T& Self(void* self) {
    if constexpr (std::derived_from<T, Object>)
      return static_cast<T&>(*static_cast<Object*>(self));
    else
      return *static_cast<T*>(self);
  }
  static const T& Self(const void* self) { return Self(const_cast<void*>(self)); }

  template <class Get>
  static auto Getter(Get get) {
    return [get](const void* self) { return ToValue(std::invoke(get, Self(self))); };
  }

  template <class Get, class Set>
  engine::Field& AddVisible(std::string name, Get get, Set set) {
    using F = std::remove_cvref_t<std::invoke_result_t<Get, const T&>>;
    engine::Field entry{std::move(name)};
    entry.get = Getter(get);
    entry.set = [set](void* self, const Value& value) {
      F converted{};
      if (!Convert<F>::From(value, converted)) return false;
      const LenientConversions exactly(false);
      std::invoke(set, Self(self), std::move(converted));
      return true;
    };
    entry.kind = kKinds<F>;
    type_.fields_.push_back(std::move(entry));
    return type_.fields_.back();
  }

  static void AddOverload(std::vector<engine::Method>& methods, const std::string& name, Overload overload) {
    auto found = std::ranges::find(methods, name, &engine::Method::name);
    if (found == methods.end()) found = methods.insert(methods.end(), {name, {}});
    found->overloads.push_back(std::move(overload));
  }

  template <class R, class F, class... Parameters>
  static Overload Bound(F function) {
    return {sizeof...(Parameters), detail::kSeveral<R>, kKinds<R, Parameters...>,
            [function](void* self, std::span<const Value> arguments, Value& result) {
              return detail::CallWith<Parameters...>(function, arguments, result, Self(self));
            }};
  }

  template <class R, class C, class... A>
  static Overload MemberOverload(R (C::*function)(A...)) {
    return Bound<R, decltype(function), A...>(function);
  }
  template <class R, class C, class... A>
  static Overload MemberOverload(R (C::*function)(A...) const) {
    return Bound<R, decltype(function), A...>(function);
  }
  template <class R, class C>
  static Overload MemberOverload(R (*function)(C, std::span<const Value>)) {
    return {Overload::kAnyNumber, false, kKinds<R>,
            [function](void* self, std::span<const Value> arguments, Value& result) {
              result = ToValue(function(Self(self), arguments));
              return true;
            }};
  }
  template <class R, class C, class... A>
  static Overload MemberOverload(R (*function)(C, A...)) {
    return Bound<R, decltype(function), A...>(function);
  }
  template <class L>
  requires requires { &L::operator(); }
  static Overload MemberOverload(L lambda) { return MemberOverload(+lambda); }

  template <class R>
  static Overload FreeOverload(R (*function)(std::span<const Value>)) {
    return {Overload::kAnyNumber, false, kKinds<R>, [function](void*, std::span<const Value> arguments, Value& result) {
              result = ToValue(function(arguments));
              return true;
            }};
  }
  template <class R, class... A>
  static Overload FreeOverload(R (*function)(A...)) {
    return {sizeof...(A), detail::kSeveral<R>, kKinds<R, A...>,
            [function](void*, std::span<const Value> arguments, Value& result) {
              return detail::CallWith<A...>(function, arguments, result);
            }};
  }

  static void Build(Type& type) {
    type.name_ = detail::ClassName<T>();
    if constexpr (std::derived_from<T, Object>) {
      if constexpr (!std::same_as<T, typename T::DescribedBase>)
        type.base_ = &Type::Of<typename T::DescribedBase>();
      else if constexpr (!std::same_as<T, Object>)
        type.base_ = &Type::Of<Object>();
      type.is_instance_ = []([[maybe_unused]] const Object& object) {
        if constexpr (std::same_as<T, Object>)
          return true;
        else
          return dynamic_cast<const T*>(&object) != nullptr;
      };
      Type::Remember(typeid(T), type);
      if constexpr (T::kMadeByName && std::default_initializable<T>) {
        type.make_ = []() -> std::unique_ptr<Object> { return std::make_unique<T>(); };
      }
    }
    TypeOf description(type);
    if constexpr (requires { T::Describe(description); }) {
      T::Describe(description);
    } else if constexpr (std::is_enum_v<T>) {
      if constexpr (requires { Describe(description); })
        Describe(description);
      else
        description.AllConstants();
    }
  }

  Type& type_;
};

template <class T>
requires(requires(TypeOf<T>& type) { T::Describe(type); } &&
         !std::derived_from<T, Object>) void detail::Repoint(T& record) {
  RepointFields(Type::Of<T>(), &record);
}

template <class T>
requires T::kIsPart void detail::Repoint(std::shared_ptr<T>& part) {
  if (!part) return;
  const auto original = std::exchange(part, std::make_shared<T>());
  CopyFields(Type::Of<T>(), *original, *part);
  RepointFields(Type::Of<T>(), static_cast<Object*>(part.get()));
}

template <class T>
const Type& Type::Of() {
  static Type type;
  [[maybe_unused]] static bool built = (TypeOf<T>::Build(type), true);
  return type;
}

}  // namespace engine

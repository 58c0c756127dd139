/*
 * Works out at compile time what a C++ type is called for authors. KindOf drops const and
 * reference, then goes through a chain of cases in which the first match wins; for pointers, Refs
 * and optionals it asks again about what they hold. kKinds lists the kind of a function's result
 * first, then those of its parameters.
 */
#pragma once

#include <concepts>
#include <string_view>
#include <type_traits>

#include "engine/type/type.h"

namespace engine {

namespace detail {

template <class T>
constexpr std::string_view ClassName();

// Has no Type in general, which is how KindOf tells that something isn't a pointer of any sort.
template <class T>
struct Pointee {};
template <class T>
requires requires { typename T::element_type; }
struct Pointee<T> {
  using Type = typename T::element_type;  // std::shared_ptr
};
template <class T>
struct Pointee<Ref<T>> {
  using Type = T;
};
template <class T>
struct Pointee<T*> {
  using Type = T;
};

// These are other names of templates.
template <class T>
inline constexpr std::string_view kTuple = "";
template <>
inline constexpr std::string_view kTuple<Vector2> = "Vector2";
template <>
inline constexpr std::string_view kTuple<Vector3> = "Vector3";
template <>
inline constexpr std::string_view kTuple<Vector4> = "Vector4";
template <>
inline constexpr std::string_view kTuple<Quaternion> = "Quaternion";

}  // namespace detail

/// What an author calls a C++ type: "number", "text", "list", "Sprite".
struct Kind {
  std::string_view name;
  const Type& (*names)() = nullptr;  // those that stand for its values, if it is an enumeration
};

template <class T>
constexpr Kind KindOf() {
  using Plain = std::remove_cvref_t<T>;
  // The order matters. bool is arithmetic too, so it comes before "number". A const char* and a
  // const Type* are pointers, so "text" comes before Pointee. Strings and maps have an
  // allocator_type as vectors do, so "list" comes after both.
  if constexpr (std::is_void_v<Plain>)
    return {""};
  else if constexpr (std::same_as<Plain, bool>)
    return {"boolean"};
  else if constexpr (std::is_arithmetic_v<Plain>)
    return {"number"};
  else if constexpr (!detail::kTuple<Plain>.empty())
    return {detail::kTuple<Plain>};
  else if constexpr (std::same_as<Plain, Value>)
    return {"anything"};
  else if constexpr (std::convertible_to<Plain, std::string_view> || std::same_as<Plain, const Type*>)
    return {"text"};
  else if constexpr (std::same_as<Plain, Table> || requires { typename Plain::mapped_type; })
    return {"table"};
  else if constexpr (std::same_as<Plain, Callable> || requires { typename Plain::result_type; })
    return {"function"};
  else if constexpr (requires { typename detail::Pointee<Plain>::Type; })
    return KindOf<typename detail::Pointee<Plain>::Type>();
  else if constexpr (requires(Plain thing) { thing.has_value(); })
    return KindOf<typename Plain::value_type>();
  else if constexpr (requires { typename Plain::allocator_type; })
    return {"list"};
  else if constexpr (std::is_enum_v<Plain>)
    return {detail::ClassName<Plain>(), &Type::template Of<Plain>};
  else
    return {detail::ClassName<Plain>()};
}

/// Of a function's result, and of its parameters.
template <class Result, class... Parameters>
inline constexpr Kind kKinds[] = {KindOf<Result>(), KindOf<Parameters>()...};

}  // namespace engine

#pragma once

#include <map>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/object/ref.h"

namespace engine {

class SceneObject;
class Type;
template <class T>
class TypeOf;

/// A copy of an object with its components and all below it, inactive or not as the original is, and in no scene yet.
/// The described fields are copied; references that lead into the original lead into the copy; run-time listeners are
/// left behind. Scene objects offer it as Copy().
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original);

namespace detail {

/// The copy of an object, while the tree that it belongs to is being copied; else nullptr.
Object* TwinOf(Object* original);

/// The object type that a field refers to.
template <class F>
struct Referred {};
template <class T>
struct Referred<Ref<T>> {
  using Type = T;
};
template <class T>
requires std::derived_from<T, Object>
struct Referred<std::shared_ptr<T>> {
  using Type = T;
};
template <class T>
struct Referred<std::vector<T>> : Referred<T> {};

void RepointFields(const Type& type, void* record);

/// Turns references to objects that have a twin into references to the twin.
template <class T>
void Repoint(Ref<T>& reference) {
  if (Object* twin = TwinOf(const_cast<std::remove_const_t<T>*>(reference.Get()))) reference = dynamic_cast<T*>(twin);
}
template <class T>
requires requires(T& thing) { thing.Repoint(); }
void Repoint(T& thing) { thing.Repoint(); }
template <class T>
requires(requires(TypeOf<T>& type) { T::Describe(type); } &&
         !std::derived_from<T, Object>) void Repoint(T& record);  // in "engine/type/type_of.h"
template <class T>
void Repoint(std::vector<T>& things);
template <class T>
void Repoint(std::optional<T>& thing);
template <class K, class T>
void Repoint(std::map<K, T>& things);

template <class F>
concept MayRefer = requires(F& field) {
  Repoint(field);
};

template <class T>
void Repoint(std::vector<T>& things) {
  if constexpr (MayRefer<T>) {
    for (T& thing : things) Repoint(thing);
  }
}
template <class T>
void Repoint(std::optional<T>& thing) {
  if constexpr (MayRefer<T>) {
    if (thing) Repoint(*thing);
  }
}
template <class K, class T>
void Repoint(std::map<K, T>& things) {
  if constexpr (MayRefer<T>) {
    for (auto& [key, thing] : things) Repoint(thing);
  }
}

}  // namespace detail
}  // namespace engine

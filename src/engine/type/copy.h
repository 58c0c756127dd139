#pragma once

#include <map>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/type/ref.h"

namespace engine {

/// The objects of a tree that is being copied, and their copies. Scene objects offer such copies as Copy().
class Twins {
 public:
  Twins() = default;
  ~Twins();
  Twins(const Twins&) = delete;
  Twins& operator=(const Twins&) = delete;

  void Add(const Object& original, Object& copy);
  /// Makes references of the copies that lead to an original lead to its copy.
  void Repoint();

  /// The copy of an object, or nullptr if it isn't being copied.
  static Object* Of(Object* original) { return original ? original->twin_ : nullptr; }

 private:
  std::vector<std::pair<const Object*, Object*>> pairs_;
};

/// Copies the described fields. Both objects are of this type.
void CopyFields(const Type& type, const Object& from, Object& to);

namespace detail {

void RepointFields(const Type& type, void* record);

/// Turns references to objects that have a twin into references to the twin.
template <class T>
void Repoint(Ref<T>& reference) {
  if (Object* twin = Twins::Of(const_cast<std::remove_const_t<T>*>(reference.Get())))
    reference = dynamic_cast<T*>(twin);
}
template <class T>
requires T::kIsPart void Repoint(std::shared_ptr<T>& part);  // in "engine/type/type_of.h"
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

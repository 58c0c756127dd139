#pragma once

#include <concepts>
#include <cstddef>
#include <stdexcept>
#include <utility>

#include "engine/type/object.h"

namespace engine {

/// Thrown when something is asked of an object that is gone.
class NoObject : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

namespace detail {
[[noreturn]] void ThrowNoObject(const char* wanted);
}

/// A reference that knows when its object is gone: it reads as null from then on, and using it throws NoObject.
///
/// A plain pointer is for now; whatever is kept, and whatever outlives a wait, is a Ref.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), life_(object ? static_cast<const Object*>(object)->SharedLife() : nullptr) {}
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : object_(other.object_), life_(Hold(other.life_)) {}
  Ref(Ref&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
  template <class U>
  requires std::convertible_to<U*, T*> &&(!std::same_as<U, T>)Ref(const Ref<U>& other)
      : Ref(static_cast<T*>(other.Get())) {}
  ~Ref() { detail::Life::Release(life_); }

  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    std::swap(life_, other.life_);
    return *this;
  }

  /// The object, or nullptr if there is none or it is gone.
  T* Get() const { return life_ && life_->alive ? object_ : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }

  T* operator->() const {
    if (!life_ || !life_->alive) [[unlikely]]
      detail::ThrowNoObject(__PRETTY_FUNCTION__);
    return object_;
  }
  T& operator*() const { return *operator->(); }

  template <class U>
  bool operator==(const Ref<U>& other) const {
    return Get() == other.Get();
  }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return Get() == nullptr; }

 private:
  static detail::Life* Hold(detail::Life* life) {
    if (life) ++life->holders;
    return life;
  }

  T* object_ = nullptr;
  detail::Life* life_ = nullptr;
};

}  // namespace engine

#pragma once

#include <memory>
#include <utility>

namespace engine {

namespace detail {
template <class T>
struct ServiceSlot {
  static inline T* current = nullptr;
};
}  // namespace detail

/// The one instance of a service that everybody uses: `The<Clock>().Now()`.
///
/// It is made on first use and lives as long as the process. A service with a static `MakeDefault()` is an interface
/// that says there which class stands behind it.
template <class T>
T& The() {
  T*& current = detail::ServiceSlot<T>::current;
  if (!current) {
    if constexpr (requires { T::MakeDefault(); }) {
      current = T::MakeDefault().release();
    } else {
      current = new T();
    }
  }
  return *current;
}

/// Puts another instance in the place of a service for as long as it lives: for tests, and for options at the start.
template <class T, class Substitute = T>
class Replaced {
 public:
  template <class... Args>
  explicit Replaced(Args&&... args)
      : substitute_(std::forward<Args>(args)...),
        former_(std::exchange(detail::ServiceSlot<T>::current, &substitute_)) {}
  ~Replaced() { detail::ServiceSlot<T>::current = former_; }
  Replaced(const Replaced&) = delete;
  Replaced& operator=(const Replaced&) = delete;

  Substitute* operator->() { return &substitute_; }
  Substitute& operator*() { return substitute_; }

 private:
  Substitute substitute_;
  T* former_;
};

}  // namespace engine

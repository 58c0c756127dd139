#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <utility>

namespace engine {

namespace detail {
/// One for all: a service may need others as it is made.
inline std::recursive_mutex& MakingServices() {
  static std::recursive_mutex mutex;
  return mutex;
}

template <class T>
struct ServiceSlot {
  static inline std::atomic<T*> current = nullptr;

  static T& Make() {
    const std::lock_guard lock(MakingServices());
    if (!current) {
      if constexpr (requires { T::MakeDefault(); }) {
        current = T::MakeDefault().release();
      } else {
        current = new T();
      }
    }
    return *current;
  }
};
}  // namespace detail

/// The one instance of a service that everybody uses: `The<Clock>().Now()`.
///
/// It is made on first use, by whichever thread comes first, and lives as long as the process. A service with a static
/// `MakeDefault()` is an interface that says there which class stands behind it.
template <class T>
T& The() {
  T* known = detail::ServiceSlot<T>::current.load(std::memory_order_acquire);
  return known ? *known : detail::ServiceSlot<T>::Make();
}

/// Puts another instance in the place of a service for as long as it lives: for tests, and for options at the start.
template <class T, class Substitute = T>
class Replaced {
 public:
  template <class... Args>
  explicit Replaced(Args&&... args)
      : substitute_(std::forward<Args>(args)...),
        former_(detail::ServiceSlot<T>::current.exchange(&substitute_)) {}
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

#pragma once

#include <cstddef>
#include <cstring>
#include <new>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class SmallFunction;

/// A std::function for what is small and plain, like a lambda that holds a pointer to a member. Descriptions make
/// thousands of them: these are quicker to compile and to call.
template <class R, class... A>
class SmallFunction<R(A...)> {
 public:
  SmallFunction() = default;
  template <class F>
  requires(!std::same_as<F, SmallFunction>) SmallFunction(F function) {
    static_assert(std::is_trivially_copyable_v<F> && sizeof(F) <= sizeof held_ && alignof(F) <= alignof(void*));
    new (held_) F(function);
    call_ = [](const std::byte* held, A... arguments) -> R {
      return (*std::launder(reinterpret_cast<const F*>(held)))(std::forward<A>(arguments)...);
    };
  }

  explicit operator bool() const { return call_ != nullptr; }
  R operator()(A... arguments) const { return call_(held_, std::forward<A>(arguments)...); }

 private:
  R (*call_)(const std::byte* held, A... arguments) = nullptr;
  alignas(void*) std::byte held_[4 * sizeof(void*)] = {};  // two pointers to member functions
};

}  // namespace engine

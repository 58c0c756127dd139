#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <span>
#include <type_traits>
#include <vector>

namespace engine {

class Value;

/// A function that was handed over: a script function, or a C++ lambda in its place.
///
/// It releases itself, knows whether the runtime behind it still lives, and does nothing afterwards. Include
/// "engine/type/convert.h" to call one or to make one from a lambda.
class Callable {
 public:
  /// What stands behind a Callable.
  class Target {
   public:
    virtual ~Target() = default;
    virtual bool IsAlive() const { return true; }
    virtual std::vector<Value> Call(std::span<const Value> arguments) = 0;
  };

  Callable() = default;
  Callable(std::nullptr_t) {}
  explicit Callable(std::shared_ptr<Target> target) : target_(std::move(target)) {}
  template <class F>
  requires(!std::same_as<std::decay_t<F>, Callable> && requires { &std::decay_t<F>::operator(); }) Callable(F function);

  explicit operator bool() const { return target_ && target_->IsAlive(); }
  bool operator==(const Callable&) const = default;  // the same function, not an equal one

  /// Calls it and returns its first result, or nothing.
  template <class... Arguments>
  Value operator()(Arguments&&... arguments) const;
  std::vector<Value> Call(std::span<const Value> arguments) const;

  const std::shared_ptr<Target>& target() const { return target_; }

 private:
  std::shared_ptr<Target> target_;
};

}  // namespace engine

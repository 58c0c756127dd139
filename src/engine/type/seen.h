#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

/// How often a Seen was written. Pictures that know the number know that they can stay as they are.
inline uint64_t seen_changes = 0;

/// A setting that can be seen. It is read and written like any other, and whoever writes it makes the pictures look
/// anew.
template <class T>
class Seen {
 public:
  Seen() = default;
  Seen(T value) : value_(std::move(value)) {}
  Seen(const Seen&) = default;

  Seen& operator=(T value) {
    if (value_ == value) return *this;
    value_ = std::move(value);
    ++seen_changes;
    return *this;
  }
  Seen& operator=(const Seen& other) { return *this = other.value_; }
  T& Edit() { return ++seen_changes, value_; }  // counts as a change

  operator const T&() const { return value_; }
  // Once a number is converted, the language does the rest.
  explicit operator bool() const requires(!std::is_arithmetic_v<T>) { return static_cast<bool>(value_); }
  bool operator==(const Seen& other) const requires(!std::is_arithmetic_v<T>) { return value_ == other.value_; }
  bool operator==(const T& other) const requires(!std::is_arithmetic_v<T>) { return value_ == other; }

  const T& operator*() const { return value_; }
  decltype(auto) operator->() const {
    if constexpr (requires { value_.operator->(); })
      return (value_);
    else
      return &value_;
  }

 private:
  T value_{};
};

}  // namespace engine

#pragma once

#include <utility>

#include "engine/type/convert.h"

namespace pelm {

/// A text or a list that nobody may have set yet. Scripts read nil then, and the client's own code an empty one.
template <class T>
class OrNone : public T {
 public:
  OrNone() = default;
  template <class Content>
  requires std::constructible_from<T, Content> && (!std::same_as<std::remove_cvref_t<Content>, OrNone>)
  OrNone(Content&& content) : T(std::forward<Content>(content)), is_set_(true) {}

  bool IsSet() const { return is_set_ || !this->empty(); }

 private:
  bool is_set_ = false;
};

}  // namespace pelm

template <class T>
struct engine::Convert<pelm::OrNone<T>> {
  static bool From(const Value& value, pelm::OrNone<T>& to) {
    to = {};
    if (value.IsNone()) return true;
    T content;
    if (!Convert<T>::From(value, content)) return false;
    to = std::move(content);
    return true;
  }
  static Value To(const pelm::OrNone<T>& from) { return from.IsSet() ? Convert<T>::To(from) : Value(); }
};

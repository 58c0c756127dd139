#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/type/type_of.h"

namespace engine {

/// A call that a template binds to an event: "SetActive of that object, with true".
struct Binding {
  Ref<Object> target;
  std::string method;             // a described one; "LoginPanel.Close" says which component of the target has it
  std::optional<Value> argument;  // else it gets the event's own, as far as it takes them

  static void Describe(TypeOf<Binding>& type);
};

namespace detail {
class Bindings {
 public:
  void Add(Binding binding);  // throws BadValue if the target has no such method
  bool Assign(const Value& list);
  void Repoint();

  bool IsEmpty() const { return bindings_.empty(); }
  void Call(std::span<const Value> arguments) const;

 private:
  std::vector<Binding> bindings_;
};
}  // namespace detail

/// The event of a component: a click, a changed value.
///
/// Besides those who listen at run time, its template can bind it: "on click, call Close of that panel". Copies of the
/// component keep what is bound, led into the copy, and leave the listeners behind; RemoveAll removes listeners only.
template <class... Arguments>
class ComponentEvent : public Object, public Event<Arguments...> {
 public:
  ComponentEvent() = default;
  ComponentEvent(const ComponentEvent& other) : Object(), Event<Arguments...>(), bindings_(other.bindings_) {}
  ComponentEvent& operator=(const ComponentEvent& other) {
    bindings_ = other.bindings_;
    return *this;
  }

  void Bind(Binding binding) { bindings_.Add(std::move(binding)); }

  /// Makes the bound calls, then tells the listeners.
  void Raise(Arguments... arguments) const {
    if (!bindings_.IsEmpty()) bindings_.Call(std::initializer_list<Value>{ToValue(arguments)...});
    Event<Arguments...>::Raise(arguments...);
  }

  // It is a field of its component: templates write its bindings, copies lead them into the copy, scripts see methods.
  bool Assign(const Value& bindings) { return bindings_.Assign(bindings); }
  void Repoint() { bindings_.Repoint(); }
  static void Describe(TypeOf<ComponentEvent>& type) {
    type.Method("Add", &ComponentEvent::AddFunction)
        .Method("Remove", &ComponentEvent::RemoveFunction)
        .Method("RemoveAll", &ComponentEvent::RemoveAll)
        .Method("Raise", &ComponentEvent::Raise);
  }

  /// A script function can be taken out again by itself. Everybody else keeps a Subscription.
  void AddFunction(Callable function) {
    this->Add(function ? Listener(Heard{std::move(function)}) : nullptr);
  }
  void RemoveFunction(const Callable& function) {
    this->RemoveFirst([&](const Listener& listener) {
      const Heard* heard = listener.template target<Heard>();
      return heard && heard->function == function;
    });
  }

 private:
  using typename Event<Arguments...>::Listener;
  struct Heard {
    Callable function;
    void operator()(Arguments... arguments) const { function(arguments...); }
  };

  detail::Bindings bindings_;
};

}  // namespace engine

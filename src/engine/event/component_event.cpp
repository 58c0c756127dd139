/*
 * Resolves, stores and makes the calls that templates bind to events. Add looks up the method on
 * the target or its components, and stores the object that has it together with the bare method
 * name. Call relies on that: it looks the name up in the type of the stored target and uses the
 * result without a test. Assign replaces the whole list by way of Add, so written bindings go
 * through the same lookup.
 */
#include "engine/event/component_event.h"

#include <algorithm>

#include "engine/base/nearest.h"
#include "engine/object/scene_object.h"

namespace engine {

void Binding::Describe(TypeOf<Binding>& type) {
  type.Field<&Binding::target>().Field<&Binding::method>().Field<&Binding::argument>();
}

namespace detail {

/// The target itself, or the first of its components that has the method.
static Object* FindWithMethod(Object* target, std::string_view class_name, std::string_view method) {
  auto has = [&](const Object& object) {
    const Type& type = object.GetType();
    return (class_name.empty() || type.Name() == class_name) && type.FindMethod(method);
  };
  if (target && has(*target)) return target;
  if (auto* object = dynamic_cast<SceneObject*>(target)) {
    std::vector<Component*> components = object->Components();
    auto found = std::ranges::find_if(components, [&](Component* component) { return has(*component); });
    if (found != components.end()) return *found;
  }
  return nullptr;
}

static std::vector<std::string> MethodsOf(const Object* target) {
  std::vector<std::string> names = target ? NamesOf(target->GetType(), &Type::Methods) : std::vector<std::string>();
  if (auto* object = dynamic_cast<const SceneObject*>(target)) {
    for (const Component* component : object->Components()) {
      for (std::string& name : NamesOf(component->GetType(), &Type::Methods)) names.push_back(std::move(name));
    }
  }
  return names;
}

void Bindings::Add(Binding binding) {
  size_t dot = binding.method.rfind('.');
  // "LoginPanel.Close" splits at 10 into "LoginPanel" and "Close". Without a dot the class stays
  // empty, which matches any type, and npos + 1 wraps to 0, so the whole text is the method.
  std::string class_name = binding.method.substr(0, dot == std::string::npos ? 0 : dot);
  std::string method = binding.method.substr(dot + 1);
  Object* owner = FindWithMethod(binding.target.Get(), class_name, method);
  if (!owner) {
    throw BadValue("nothing there has a method \"" + binding.method + '"' +
                   Nearest(method, MethodsOf(binding.target.Get())));
  }
  binding.target = owner;
  binding.method = std::move(method);
  bindings_.push_back(std::move(binding));
}

bool Bindings::Assign(const Value& list) {
  // Read into a list of its own first, so that a value of the wrong form returns false with the
  // old bindings untouched.
  std::vector<Binding> written;
  if (!Convert<std::vector<Binding>>::From(list, written)) return false;
  bindings_.clear();
  for (Binding& binding : written) Add(std::move(binding));
  return true;
}

void Bindings::Repoint() { detail::Repoint(bindings_); }

void Bindings::Call(std::span<const Value> arguments) const {
  for (const Binding& binding : std::vector(bindings_)) {  // a call may change them, or end the event
    Object* target = binding.target.Get();
    if (!target) continue;
    const Method& method = *target->GetType().FindMethod(binding.method);
    auto given = binding.argument ? std::span(&*binding.argument, 1) : arguments;
    // Arguments beyond the longest overload are cut off: an event with two, bound to a method
    // whose overloads take none and one, passes only its first.
    size_t taken = std::ranges::max(method.overloads, {}, &Overload::parameters).parameters;
    Guard("A call that a template binds to an event",
          [&] { method.Call(target, given.first(std::min(given.size(), taken))); });
  }
}

}  // namespace detail
}  // namespace engine

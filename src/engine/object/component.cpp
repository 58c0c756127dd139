/*
 * Brings a component's state in line with its object and its own switch, and ends it. Refresh
 * works out what should hold, compares it with the flags and calls hooks only for a difference, so
 * it may be called at any time once object_ is set.
 */
#include "engine/object/component.h"

#include "engine/object/life_cycle.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace engine {

SceneObject& Component::object() const {
  if (!object_) throw NoObject("a component that is not on an object yet was asked for it");
  return *object_;
}

std::string Component::Label() const { return GetType().Name() + (object_ ? " on " + object_->Path() : ""); }

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  if (object_) Refresh();
}

void Component::Refresh() {
  if (object_->IsActive() && !is_created_ && !is_gone_) {
    // Set before the call, for OnCreate may lead back into Refresh and must not run twice.
    is_created_ = true;
    Guarded("OnCreate", [&] { OnCreate(); });
  }
  // Worked out only after OnCreate, which may have disabled or destroyed the component.
  bool on = object_->IsActive() && enabled_ && !is_gone_;
  if (on == is_on_) return;
  is_on_ = on;
  if (on) {
    TurnedOn();
    Guarded("OnEnable", [&] { OnEnable(); });
  } else {
    TurnedOff();  // first, for OnDisable may turn it on again
    Guarded("OnDisable", [&] { OnDisable(); });
  }
}

void Component::Destroy() { The<LifeCycle>().DestroyLater(*this); }

void Component::DestroyNow() {
  if (is_gone_) return;
  // With this set, Refresh can only turn the component off, and a second DestroyNow returns at
  // once.
  is_gone_ = true;
  Refresh();
  FellAsleep();
  if (is_created_) Guarded("OnDestroy", [&] { OnDestroy(); });
  Detached();
  EndLife();
  auto& siblings = object_->components_;
  // Looked up after the hooks, since they may have added or removed siblings.
  auto place = std::ranges::find(siblings, this, &std::unique_ptr<Component>::get);
  The<LifeCycle>().FreeLater(std::move(*place));
  siblings.erase(place);
}

Object* Component::Companion(const Type& wanted) {
  if (Type::Of<SceneObject>().Is(wanted)) return &object();
  return object().Get(wanted);
}

void Component::Describe(TypeOf<Component>& type) {
  type.Computed("object", [](const Component& self) { return &self.object(); })
      .Computed("active", &Component::IsActive)
      .Property("enabled", &Component::IsEnabled, &Component::SetEnabled)
      .Method<&Component::Destroy>()
      .Method<&Component::DestroyNow>();
}

}  // namespace engine

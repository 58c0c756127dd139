#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/type/callable.h"
#include "engine/type/value.h"
#include "framework/facade/view.h"

namespace pelm {

class LongPressEventTrigger;

/// Binds a panel to the script module of its name: "Awake", "Start" and "OnDestroy" are called there, and the module
/// registers what happens on a click, a long press or a changed value.
///
/// An object has one registration for clicks and presses, and one for its value; a new one takes the place of the old.
class LuaBehaviour : public View {
 public:
  /// A button, or a switch, which adds its new state to the arguments. With the delay it is ignored just after another
  /// click.
  void AddScriptClick(engine::SceneObject* go, engine::Callable function, std::vector<engine::Value> arguments,
                      bool enable_delay = true);

  /// For the client's own panels: a button, in the place of whoever listened to it before.
  using ClickAction = std::function<void(engine::SceneObject& clicked)>;
  void AddClick(engine::SceneObject* go, ClickAction action);

  /// Any object that can be pressed.
  struct Press {
    float delay;          // in seconds, until a press is long
    float interval = -1;  // in seconds, between calls while it is held; below 0 there is one call only
    engine::Callable long_press, click;
    std::optional<engine::Callable> down, up;  // an empty one calls AfterTrigger all the same
    std::vector<engine::Value> data;           // what both get after the object
    bool enable_delay = true;
  };
  void AddLongClick(engine::SceneObject* go, const Press& press);

  void AddValueChange(engine::SceneObject* slider, engine::Callable function);

  void RemoveClick(engine::SceneObject* go);  // removes all other listeners of that control, too
  void RemoveValueChange(engine::SceneObject* slider);
  void ClearClick();  // all that was registered here

  engine::Callable AfterTrigger;  // called with the object after each of these

  static void Describe(engine::TypeOf<LuaBehaviour>& type);

 private:
  using Listeners = std::vector<engine::Subscription>;
  using Registrations = std::map<int32_t, Listeners>;  // by the instance id of the control's object
  using Arguments = std::vector<engine::Value>;

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  const std::string& ModuleName();
  void Trigger(const engine::Ref<engine::SceneObject>& go);

  std::string module_name_;
  Registrations clicks_, value_changes_;
};

}  // namespace pelm

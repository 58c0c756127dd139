/*
 * Connects the controls of a panel with functions of its script module. The methods that take
 * script functions first clear the control, then subscribe lambdas to its events and keep the
 * subscriptions in clicks_ or value_changes_ under the object's instance id, so that they can be
 * ended later. When an event comes, the lambda calls the function, for clicks and switches through
 * a DelayLuaFun, and then Trigger for AfterTrigger. The function may close the panel, so the
 * lambdas hold Refs and test self after the call.
 */
#include "script/behaviour/lua_behaviour.h"

#include "config/client/client.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "render/audio_manager.h"
#include "script/behaviour/delay_lua_fun.h"
#include "script/behaviour/long_press_event_trigger.h"
#include "script/behaviour/on_click.h"
#include "script/behaviour/sound_id.h"
#include "script/host/call_method.h"

namespace pelm {

using engine::Callable;
using engine::Ref;
using engine::SceneObject;
using engine::Table;

// ---- The panel's own life

void LuaBehaviour::OnCreate() { CallMethod(ModuleName(), "Awake", {&object()}); }

void LuaBehaviour::OnStart() { CallMethod(ModuleName(), "Start"); }

void LuaBehaviour::OnDestroy() {
  // The module is told first, so whatever it still registers in its OnDestroy is dropped right
  // afterwards.
  CallMethod(ModuleName(), "OnDestroy");
  ClearClick();
  AfterTrigger = {};
}

/// A panel that a store's review gets to see has an ending of its own, but the same module.
static std::string ModuleOf(std::string panel) {
  if (!Client::IsReviewBuild) return panel;
  const std::string ending = "_" + Client::Client_Config().ReviewUI;
  // Takes the ending out wherever it stands, not just at the end. With a ReviewUI of "Alt",
  // "Shop_Alt" becomes "Shop".
  for (size_t at; (at = panel.find(ending)) != panel.npos;) panel.erase(at, ending.size());
  return panel;
}

const std::string& LuaBehaviour::ModuleName() {
  // Worked out on first use and then kept, so renaming the object later doesn't lead to another
  // module.
  if (module_name_.empty()) module_name_ = ModuleOf(object().name);
  return module_name_;
}

// ---- Clicks

static void PlaySound(int id) {
  if (auto* audio = AudioManager::Find()) audio->Play(SoundType::SE, id);
}

/// Scripts choose the sound of their buttons, but for those that have their own.
static void PlayClickSound(const SceneObject& clicked) {
  if (const auto* sound = clicked.Get<SoundID>())
    PlaySound(sound->soundID);
  else
    CallMethod("Audio", "PressButtonSound");
}

void LuaBehaviour::Trigger(const Ref<SceneObject>& go) { AfterTrigger(go); }

void LuaBehaviour::AddClick(SceneObject* go, ClickAction action) {
  auto* button = go ? go->Get<engine::Button>() : nullptr;
  if (!button || !action) return;
  // Has to come before the listener below is added, as it takes the place of the button's earlier
  // ones.
  OnClick(go, std::move(action));
  // This listener isn't kept in clicks_, so ClearClick leaves it alone. Once the panel is gone,
  // self is null and it does nothing.
  button->on_click.Add([self = Ref(this), go = Ref(go)] {
    if (self) self->Trigger(go);
  });
}

void LuaBehaviour::AddScriptClick(SceneObject* go, Callable function, Arguments arguments, bool enable_delay) {
  // Checked before anything is removed, so a call without a function leaves the old registration
  // as it is.
  if (!go || !function) return;
  RemoveClick(go);
  const auto delayed = std::make_shared<DelayLuaFun>(std::move(function), enable_delay);
  Listeners& listeners = clicks_[go->InstanceId()];
  if (auto* button = go->Get<engine::Button>()) {
    listeners.push_back(button->on_click.Subscribe([self = Ref(this), go = Ref(go), delayed, arguments] {
      // Asked before the sound, so that an ignored click is silent. The sound in turn comes before
      // the function, which may destroy the object.
      if (!delayed->CanInvoke()) return;
      PlayClickSound(*go);
      delayed->Invoke(arguments);
      if (self) self->Trigger(go);
    }));
  } else if (auto* toggle = go->Get<engine::Toggle>()) {
    listeners.push_back(toggle->on_changed.Subscribe([self = Ref(this), go = Ref(go), delayed, arguments](bool is_on) {
      // A copy, so that the states don't pile up in the stored arguments: {owner, go} becomes
      // {owner, go, true} for this call only.
      Arguments with_state = arguments;
      with_state.push_back(is_on);
      // The function already runs within this check. The sound therefore comes after it, and go is
      // tested because it may be gone by then.
      if (!delayed->InvokeToggle(with_state)) return;
      if (go) PlayClickSound(*go);
      if (self) self->Trigger(go);
    }));
  }
}

void LuaBehaviour::RemoveClick(SceneObject* go) {
  if (!go) return;
  if (auto* button = go->Get<engine::Button>())
    button->on_click.RemoveAll();
  else if (auto* toggle = go->Get<engine::Toggle>())
    toggle->on_changed.RemoveAll();
  // The trigger stays on the object and only loses its listeners; AddLongClick takes it up again.
  if (auto* trigger = go->Get<LongPressEventTrigger>()) {
    for (auto* event : {&trigger->OnLongPress, &trigger->OnDown, &trigger->OnPress, &trigger->OnUp}) event->RemoveAll();
  }
  clicks_.erase(go->InstanceId());
}

void LuaBehaviour::ClearClick() {
  // Dropping the subscriptions ends them, while listeners that others have added to the same
  // controls stay.
  clicks_.clear();
  value_changes_.clear();
}

// ---- Long presses

void LuaBehaviour::AddLongClick(SceneObject* go, const Press& press) {
  const Callable down = press.down.value_or(nullptr), up = press.up.value_or(nullptr);
  if (!go || !(press.long_press || press.click || down || up)) return;
  RemoveClick(go);
  auto& trigger = go->GetOrAdd<LongPressEventTrigger>();
  trigger.TimeDelay = press.delay;
  // An interval of 0 repeats in each frame in which game time moves on; a negative one, such as
  // the default -1, leaves a single call.
  trigger.IsRepeat = press.interval >= 0;
  if (trigger.IsRepeat) trigger.TimeInterval = press.interval;

  // Here the object comes first and the data follows, while AddClick with an owner passes the
  // owner before the object.
  Arguments arguments = {go};
  arguments.insert(arguments.end(), press.data.begin(), press.data.end());
  Listeners& listeners = clicks_[go->InstanceId()];
  const auto call = [&](auto& event, const Callable& function) {
    listeners.push_back(event.Subscribe([self = Ref(this), go = Ref(go), function, arguments] {
      function.Call(arguments);
      if (self) self->Trigger(go);
    }));
  };
  call(trigger.OnLongPress, press.long_press);
  // Tests whether the optional is set, not whether there is a function in it, so an empty one
  // still leads to AfterTrigger.
  if (press.down) call(trigger.OnDown, down);
  if (press.up) call(trigger.OnUp, up);
  if (!press.click) return;
  // Only the click takes part in the countdown that the buttons share. The calls for holding, down
  // and up are not held back.
  const auto delayed = std::make_shared<DelayLuaFun>(press.click, press.enable_delay);
  listeners.push_back(trigger.OnPress.Subscribe([self = Ref(this), go = Ref(go), delayed, arguments] {
    if (!delayed->CanInvoke()) return;
    delayed->Invoke(arguments);
    if (self) self->Trigger(go);
  }));
}

// ---- Values

void LuaBehaviour::AddValueChange(SceneObject* go, Callable function) {
  if (!go || !function) return;
  RemoveValueChange(go);
  auto* slider = go->Get<engine::Slider>();
  if (!slider) return;
  value_changes_[go->InstanceId()].push_back(
      slider->on_changed.Subscribe([self = Ref(this), go = Ref(go), function](float value) {
        // Unlike clicks, changes have no delay: each one plays the sound and calls the function,
        // also while the slider is being dragged.
        PlayClickSound(*go);
        function(go, value);
        if (self) self->Trigger(go);
      }));
}

void LuaBehaviour::RemoveValueChange(SceneObject* go) {
  if (!go) return;
  if (auto* slider = go->Get<engine::Slider>()) slider->on_changed.RemoveAll();
  value_changes_.erase(go->InstanceId());
}

// ---- What scripts see

void LuaBehaviour::Describe(engine::TypeOf<LuaBehaviour>& type) {
  using Self = LuaBehaviour;
  type.ForScripts("LuaFramework").Base<View>();
  // The first that fits is taken, so a flag at the end comes before a table.
  type.Method("AddClick", [](Self& self, SceneObject* go, Callable f) { self.AddScriptClick(go, f, {go}); })
      .Method("AddClick",
              [](Self& self, SceneObject* go, Callable f, bool delay) { self.AddScriptClick(go, f, {go}, delay); })
      .Method("AddClick",
              [](Self& self, SceneObject* go, Callable f, Table owner) {
                // The owner stands first, so a script function defined with a colon gets it as
                // self.
                self.AddScriptClick(go, f, {owner, go});
              })
      .Method("AddClick",
              [](Self& self, SceneObject* go, Callable f, Table owner, bool delay) {
                self.AddScriptClick(go, f, {owner, go}, delay);
              })
      .Method("AddClick",
              [](Self& self, SceneObject* go, Callable f, Table owner, Table data) {
                self.AddScriptClick(go, f, {owner, go, data});
              })
      .Method("AddClick", [](Self& self, SceneObject* go, Callable f, Table owner, Table data, bool delay) {
        self.AddScriptClick(go, f, {owner, go, data}, delay);
      });

  // The interval is left at -1, so the function is called once for each long press.
  type.Method("AddLongClick", [](Self& self, SceneObject* go, float delay,
                                 Callable held) { self.AddLongClick(go, {.delay = delay, .long_press = held}); })
      .Method("AddLongClick",
              [](Self& self, SceneObject* go, float delay, float interval, Callable held) {
                self.AddLongClick(go, {.delay = delay, .interval = interval, .long_press = held});
              })
      .Method("AddLongClick",
              [](Self& self, SceneObject* go, float delay, Callable held, Callable click, Callable up, Table data) {
                // Here down stays unset, so the start of a press calls neither a function nor
                // AfterTrigger.
                self.AddLongClick(go, {.delay = delay, .long_press = held, .click = click, .up = up, .data = {data}});
              })
      .Method("AddLongClick",
              [](Self& self, SceneObject* go, float delay, Callable held, Callable click, Callable down, Callable up,
                 Table data) {
                // Both down and up are set here, even if they hold no function, so AfterTrigger
                // runs for each of them.
                self.AddLongClick(
                    go, {.delay = delay, .long_press = held, .click = click, .down = down, .up = up, .data = {data}});
              })
      .Method("AddLongClick",
              [](Self& self, SceneObject* go, float delay, Callable held, Callable click, Callable down, Callable up,
                 bool enable_delay) {
                // The only form of AddLongClick that lets scripts switch the click's delay off.
                // Its functions get just the object.
                self.AddLongClick(go, {.delay = delay,
                                       .long_press = held,
                                       .click = click,
                                       .down = down,
                                       .up = up,
                                       .enable_delay = enable_delay});
              })
      .Method("AddLongClick", [](Self& self, SceneObject* go, float delay, float interval, Callable held,
                                 Callable click, Callable up, Table data) {
        // The click is called only if the interval is below 0, since a repeating press never
        // counts as short.
        self.AddLongClick(
            go, {.delay = delay, .interval = interval, .long_press = held, .click = click, .up = up, .data = {data}});
      });

  type.Method<&Self::RemoveClick>()
      .Method<&Self::ClearClick>()
      .Method<&Self::AddValueChange>()
      .Method<&Self::RemoveValueChange>()
      .Computed(
          "AfterTrigger", [](const Self& self) { return self.AfterTrigger; },
          [](Self& self, Callable function) { self.AfterTrigger = std::move(function); });
}

}  // namespace pelm

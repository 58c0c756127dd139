/*
 * Checks an event that calls two kinds of receivers: bindings, which name a target and a method as
 * a template would, and listeners added by code. Lamp is the usual target and keeps the outcome in
 * its state; Box carries such an event as a field. The event is used both directly from C++ and by
 * name through GetField, SetField and CallMethod, and both ways reach the same object.
 */
#include "engine/event/component_event.h"

#include "engine/object/behaviour.h"
#include "tests/support/world.h"

namespace {

using engine::Binding;
using engine::ComponentEvent;
using engine::SceneObject;
using engine::Value;

// Bindings find methods by name, so what they are to call has to be registered in Describe.
class Lamp : public engine::Behaviour {
 public:
  std::string state = "off";

  void Switch(bool on) { state = on ? "on" : "off"; }
  void Toggle() { state = state == "on" ? "off" : "on"; }
  void Paint(const std::string& colour) { state = colour; }
  static void Describe(engine::TypeOf<Lamp>& type) {
    type.Method<&Lamp::Switch>().Method<&Lamp::Toggle>().Method<&Lamp::Paint>();
  }
};

class Box : public engine::Component {
 public:
  ComponentEvent<bool> onChanged;
  static void Describe(engine::TypeOf<Box>& type) { type.Field<&Box::onChanged>(); }
};

class ComponentEvents : public tests::World {
 protected:
  // The members are initialised in this order, and each needs those before it: the lamp sits on a
  // child of the panel, so that copying the panel copies the lamp too.
  SceneObject& panel = Make("panel");
  SceneObject& child = Make("lamp", &panel);
  Lamp& lamp = child.Add<Lamp>();
  Box& box = panel.Add<Box>();
};

TEST_F(ComponentEvents, CallWhatTheirTemplateBindsThenTheListeners) {
  struct {
    Binding binding;
    const char* want;
  } rows[] = {
      {{child, "Switch"}, "on"},              // with the event's own argument
      {{child, "Toggle"}, "on"},              // which it needn't take
      {{lamp, "Lamp.Switch", false}, "off"},  // or with one of the template's
      {{child, "Paint", "green"}, "green"},
  };
  for (auto& row : rows) {
    std::string heard;
    ComponentEvent<bool> event;
    // Added before the binding, yet it hears the state that the binding has set, so bindings run
    // first whatever the order of adding.
    event.Add([&](bool) { heard = lamp.state; });
    event.Bind(row.binding);
    lamp.state = "off";
    event.Raise(true);
    EXPECT_EQ(lamp.state, row.want) << row.binding.method;
    EXPECT_EQ(heard, row.want);
  }
}

TEST_F(ComponentEvents, CopiesKeepTheBindingsAndLeaveTheListeners) {
  int heard = 0;
  box.onChanged.Bind({child, "Switch"});
  box.onChanged.Add([&](bool) { ++heard; });
  // The binding in the copy points to the copied lamp, not to the original one, which therefore
  // stays off.
  SceneObject& copy = panel.Copy();
  copy.Get<Box>()->onChanged.Raise(true);
  EXPECT_EQ(copy.Find("lamp")->Get<Lamp>()->state, "on");
  EXPECT_EQ(lamp.state, "off");
  EXPECT_EQ(heard, 0);

  // Takes away the listeners but not the binding: the lamp still goes on, and heard stays 0.
  box.onChanged.RemoveAll();
  box.onChanged.Raise(true);
  EXPECT_EQ(lamp.state, "on");
  EXPECT_EQ(heard, 0);
}

TEST_F(ComponentEvents, LetAScriptFunctionGoByItself) {
  std::string heard;
  engine::Callable first([&](bool) { heard += "first "; }), second([&](bool) { heard += "second "; });
  Value event = GetField(box, "onChanged");
  for (const engine::Callable& function : {first, second, first}) CallMethod(*event.IfObject(), "Add", {{function}});
  box.onChanged.Raise(true);
  EXPECT_EQ(heard, "first second first ");
  // Takes away one entry, the earliest that matches: "first second first" becomes "second first".
  CallMethod(*event.IfObject(), "Remove", {{first}});
  heard.clear();
  box.onChanged.Raise(true);
  EXPECT_EQ(heard, "second first ");
}

TEST_F(ComponentEvents, AreFieldsOfTheirComponent) {
  // A binding can also be set as plain data, a map with the target and the method's name. Toggle
  // turns the lamp from off to on.
  Value::Map binding{{"target", &child}, {"method", "Toggle"}};
  SetField(box, "onChanged", Value::List{binding});
  engine::Object& event = *GetField(box, "onChanged").IfObject();
  bool heard = false;
  CallMethod(event, "Add", std::vector<Value>{engine::Callable([&](bool on) { heard = on; })});
  CallMethod(event, "Raise", std::vector<Value>{true});
  EXPECT_EQ(lamp.state, "on");
  EXPECT_TRUE(heard);
}

TEST_F(ComponentEvents, RefuseWhatCannotBeCalled) {
  // Binding fails at once if the target has no such method, if the class before the dot doesn't
  // fit, or if there is no target.
  EXPECT_THROW(box.onChanged.Bind({child, "Explode"}), engine::BadValue);
  EXPECT_THROW(box.onChanged.Bind({child, "Box.Switch"}), engine::BadValue);
  EXPECT_THROW(box.onChanged.Bind({nullptr, "Switch"}), engine::BadValue);
  // The method exists, so binding succeeds; that a bool is no string shows when the event is
  // raised, and is logged instead of thrown.
  box.onChanged.Bind({child, "Paint"});
  box.onChanged.Raise(true);
  ExpectLogged("Paint can't be called with (bool)");
  child.DestroyNow();
  // The binding outlives its target, and raising has to cope with that.
  box.onChanged.Raise(true);
}

}  // namespace

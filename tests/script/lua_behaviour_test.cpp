/*
 * Drives a panel whose Lua module gets its life-cycle calls and input through LuaBehaviour, then
 * two components that hand clicks on to other objects. The fixture defines the module and a Say
 * function that appends its arguments to the Lua global `said`; a test registers Say on a control,
 * taps or holds it, and compares what Said() returns. Button clicks share a short delay kept by
 * DelayLuaFun, so tests that tap repeatedly must let time pass or clear it.
 */
#include "script/behaviour/lua_behaviour.h"

#include "config/client/client.h"
#include "engine/input/send.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/raw_image.h"
#include "script/behaviour/delay_lua_fun.h"
#include "script/behaviour/long_press_event_trigger.h"
#include "script/touch/event_forward.h"
#include "script/touch/event_pass.h"
#include "tests/support/finger.h"
#include "tests/support/script_world.h"

namespace {

using engine::SceneObject;
using pelm::DelayLuaFun;
using pelm::LuaBehaviour;
using tests::Finger;

/// A panel with controls of 100 pixels, on a screen whose middle is at (500, 500). Its scripts note in `said` what they
/// are told.
class ScriptPanel : public tests::ScriptWorld {
 protected:
  // The order matters: the module must be defined before LuaBehaviour is added, since Awake runs
  // at once and sets the global `panel` that the last script uses. The Said() between them throws
  // away the notes of Awake and Start. Say counts its arguments with select('#'), so a nil among
  // them is noted too.
  ScriptPanel() {
    engine::The<engine::Screen>().Resize(1000, 1000);
    object.Add<engine::Canvas>();
    scripts.DoString(R"(
      said = ''
      function Say(...)
        local words = {...}
        for i = 1, select('#', ...) do
          local word = words[i]
          said = said .. (type(word) == 'userdata' and word.name or type(word) == 'table' and word[1] or tostring(word)) .. ' '
        end
      end
      Panel = { Awake = function(object) panel = object Say('awake', object) end,
                Start = function() Say('start') end,
                OnDestroy = function() Say('end') end }
      Audio = { PressButtonSound = function() Say('*') end }
    )");
    behaviour = object.Add<LuaBehaviour>();
    Seconds(0.5f);
    Said();
    scripts.DoString("behaviour = panel:Get('LuaBehaviour')");
  }

  // Controls lie in the middle by default, so a tap at (500, 500) hits them, and those added at
  // one position overlap.
  template <class C>
  SceneObject& Add(std::string name, engine::Vector2 position = {0, 0}) {
    SceneObject& control = Make(std::move(name), &object);
    control.Add<engine::Area>().SetSize({100, 100});
    control.Get<engine::Area>()->SetAnchoredPosition(position);
    control.Add<engine::Image>();
    control.Add<C>();
    return control;
  }

  // Reads and empties the notes in one go, so an expectation sees just what came since the last
  // one.
  std::string Said() { return Run("local all = said said = '' return all").As<std::string>(); }

  SceneObject& object = Make("Panel");
  engine::Ref<LuaBehaviour> behaviour;
};

TEST_F(ScriptPanel, TellsTheModuleOfItsNameHowItFares) {
  scripts.DoString("Shop = { Awake = function() Say('shop') end } Shop_New = Shop");
  pelm::Client::IsReviewBuild = true;  // in a store's review
  // The same object name finds its module only while the review flag is set, so the two objects
  // leave a single note.
  pelm::Client::Client_Config().ReviewUI = "Store";
  Make("Shop_Store").Add<LuaBehaviour>();
  pelm::Client::IsReviewBuild = false;
  Make("Shop_Store").Add<LuaBehaviour>();  // there is no such module
  EXPECT_EQ(Said(), "shop ");
  SceneObject& other = Make("Panel");
  other.Add<LuaBehaviour>();
  EXPECT_EQ(Said(), "awake Panel ");
  Frames();
  EXPECT_EQ(Said(), "start ");
  other.DestroyNow();
  EXPECT_EQ(Said(), "end ");
}

// A table after the function is unpacked before the clicked object, and a second one after it; a
// boolean adds nothing, while a plain nil is passed on as an argument. The star is the button
// sound, which comes first. AddClick replaces the registration before it, or later rows would be
// told twice.
TEST_F(ScriptPanel, ClicksReachTheFunctionWithWhatItWants) {
  Add<engine::Button>("Ok");
  const struct {
    const char *registration, *said;
  } rows[] = {
      {"Say", "* Ok "},
      {"Say, false", "* Ok "},
      {"Say, {'me'}", "* me Ok "},
      {"Say, nil", "* nil Ok "},
      {"Say, {'me'}, true", "* me Ok "},
      {"Say, {'me'}, {'data'}", "* me Ok data "},
      {"Say, nil, {'data'}, false", "* nil Ok data "},
  };
  scripts.DoString("behaviour.AfterTrigger = function(object) Say('after', object) end");
  for (const auto& row : rows) {
    scripts.DoString("behaviour:AddClick(panel:Find('Ok'), " + std::string(row.registration) + ")");
    Finger().Tap({500, 500});
    EXPECT_EQ(Said(), row.said + std::string("after Ok ")) << row.registration;
    // Lets the click delay run out, or the next row's tap would be dropped.
    Seconds(0.3f);
  }
  Run("behaviour:AddClick(panel:Find('Ok'), Say, 3)");
  ExpectLogged("invalid arguments to method: LuaFramework.LuaBehaviour.AddClick");
  Run("behaviour:AddClick(nil, Say) behaviour:AddClick(panel:Find('Ok'), nil)");  // change nothing
  behaviour->RemoveClick(object.Find("Ok"));
  Finger().Tap({500, 500});
  EXPECT_EQ(Said(), "");
}

TEST_F(ScriptPanel, OneClickAtATimeButEachSwitchForItself) {
  for (const char* name : {"a", "b"}) Add<engine::Button>(name);
  for (const char* name : {"c", "d"}) Add<engine::Toggle>(name);
  scripts.DoString(R"(
    for _, name in ipairs {'a', 'b', 'c', 'd'} do behaviour:AddClick(panel:Find(name), Say) end
    function Click(names) for name in names:gmatch('.') do
      local object = panel:Find(name)
      local control = object:Get('Button') or object:Get('Toggle')
      control:Click()
    end end
  )");
  const auto click = [&](const char* names) { return Run("Click('" + std::string(names) + "')"), Said(); };
  // Buttons share one delay, so b is dropped right after a. Toggles keep one each, so c and d both
  // pass and just the second c is dropped.
  EXPECT_EQ(click("ab"), "* a ");
  EXPECT_EQ(click("cdc"), "c true * d true * ");
  Seconds(0.25f);
  EXPECT_EQ(click("ba"), "* b ");
  DelayLuaFun::ClearTime();
  EXPECT_EQ(click("a"), "* a ");
}

TEST_F(ScriptPanel, ForgetsItsClicksWithoutATrace) {
  Add<engine::Button>("Ok");
  Run("behaviour:AddClick(panel:Find('Ok'), Say) behaviour:ClearClick()");
  Finger().Tap({500, 500});
  EXPECT_EQ(Said(), "");
  // A handler may take itself away, and the whole panel.
  Run("behaviour:AddClick(panel:Find('Ok'), function(ok) behaviour:RemoveClick(ok) panel:DestroyNow() end)");
  Finger().Tap({500, 500});
  EXPECT_FALSE(behaviour);
  EXPECT_EQ(Said(), "* end ");
}

TEST_F(ScriptPanel, PassesValuesOfSliders) {
  auto& slider = *Add<engine::Slider>("Volume").Get<engine::Slider>();
  // Registered twice, yet a change is told once: the second registration replaces the first.
  Run("for i = 1, 2 do behaviour:AddValueChange(panel:Find('Volume'), Say) end");
  slider.SetValue(0.5f);
  slider.SetValue(1);
  EXPECT_EQ(Said(), "* Volume 0.5 * Volume 1 ");
  Run("behaviour:RemoveValueChange(panel:Find('Volume'))");
  slider.SetValue(0);
  EXPECT_EQ(Said(), "");
}

TEST_F(ScriptPanel, TellsLongPressesFromShortOnes) {
  Add<engine::Button>("Item");
  scripts.DoString("function As(word) return function(...) Say(word, ...) end end");
  const struct {
    const char* registration;
    float seconds;
    const char* said;
  } rows[] = {
      {"1, As('long')", 2.5f, "long Item "},
      {"1, As('long')", 0.3f, ""},
      {"0.5, 0.5, As('long')", 1.8f, "long Item long Item long Item "},
      {"1, As('long'), As('click'), As('up'), {'data'}", 0.3f, "click Item data up Item data "},
      {"1, As('long'), As('click'), As('up'), {'data'}", 1.3f, "long Item data up Item data "},
      {"1, As('long'), As('click'), As('down'), As('up'), {'data'}", 0.3f,
       "down Item data click Item data up Item data "},
      {"1, nil, As('click'), As('down'), As('up'), false", 0.3f, "down Item click Item up Item "},
      {"0.5, 5, As('long'), As('click'), As('up'), {'data'}", 0.8f, "long Item data up Item data "},
  };
  for (const auto& row : rows) {
    Run("behaviour:AddLongClick(panel:Find('Item'), " + std::string(row.registration) + ")");
    Finger finger;
    finger.Press({500, 500});
    Seconds(row.seconds);
    finger.Release();
    EXPECT_EQ(Said(), row.said) << row.registration;
    Seconds(0.3f);
  }
  Finger finger;  // that leaves the object
  // The last row's limit of 0.5 s is passed, but the finger is outside by then, which cancels the
  // press.
  finger.Press({500, 500});
  finger.Move({900, 900});
  Seconds(1);
  EXPECT_EQ(Said(), "");
}

TEST_F(ScriptPanel, ForwardsClicksToAnotherObject) {
  // Sits 300 to the side, out of the tap's reach, so a click can arrive only through the
  // forwarder.
  SceneObject& target = Add<engine::Button>("Target", {300, 0});
  auto& forward = *Add<pelm::EventForward>("Here").Get<pelm::EventForward>();
  forward.Target = target;
  int clicks = 0, successes = 0;
  target.Get<engine::Button>()->on_click.Add([&] { ++clicks; });
  forward.SuccessAction.Add([&] { ++successes; });
  Finger().Tap({500, 500});
  DelayLuaFun::SetNow();
  Finger().Tap({500, 500});  // comes too soon
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(successes, 1);
}

TEST_F(ScriptPanel, ALayerPassesClicksOnToEachObjectOnce) {
  std::string clicked;
  const auto note = [&](SceneObject& object) {
    object.Get<engine::Button>()->on_click.Add([&] { clicked += object.name; });
  };
  note(Add<engine::Button>("hidden "));
  note(Add<engine::Button>("caught "));
  SceneObject& open = Add<engine::Button>("open ");
  note(open);
  SceneObject& layer = Add<pelm::EventPass>("layer");
  SceneObject& part = Add<pelm::EventPass>("other layer");
  part.SetParent(&layer);
  for (SceneObject* object : {&layer, &part}) object->Get<engine::Image>()->catches_pointer = true;
  // Two nested layers lie over the buttons, but just the nearest button below them may hear the
  // tap, and once; those beneath it stay untouched.
  Finger().Tap({500, 500});
  EXPECT_EQ(clicked, "open ");
}

}  // namespace

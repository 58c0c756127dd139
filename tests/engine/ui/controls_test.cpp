/*
 * Checks buttons, toggles, sliders and scroll bars by touching them with a simulated finger and by
 * calling them directly. The screen is 1000 x 1000, so a control at (x, y) on the canvas lies at
 * the pixel (500 + x, 500 + y). Listeners record what the controls report, and the tests compare
 * that with the state of the control and with what it shows. Fades and layouts need time to pass
 * before they can be read.
 */
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/raw_image.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::Color;
using engine::Control;
using engine::Image;
using engine::SceneObject;
using engine::Vector2;
using tests::Finger;

/// Controls on a canvas whose middle is at the pixel (500, 500).
class Controls : public tests::World {
 protected:
  Controls() {
    engine::The<engine::Screen>().Resize(1000, 1000);
    canvas.Add<engine::Canvas>();
  }

  // The area gets its size and position before the control is added, so the control finds it in
  // place.
  template <class C>
  C& Add(Vector2 position, Vector2 size = {100, 100}, SceneObject* parent = nullptr) {
    SceneObject& object = Make("control", parent ? parent : &canvas);
    object.Add<Area>().SetSize(size);
    object.Get<Area>()->SetAnchoredPosition(position);
    return object.Add<C>();
  }

  // Set up before the body of the constructor runs, which already adds to it.
  SceneObject& canvas = Make("canvas");
};

class Buttons : public Controls {
 protected:
  Buttons() {
    // The button is touched through this image, which also shows its state.
    button.object().Add<Image>();
    button.on_click.Add([this] { ++clicks; });
  }
  engine::Button& button = Add<engine::Button>({0, 0});
  int clicks = 0;
};

TEST_F(Buttons, AreClickedOnlyWhereTheyCanBeUsed) {
  Finger finger;
  finger.Tap({500, 500});
  EXPECT_EQ(clicks, 1);
  button.SetInteractable(false);
  finger.Tap({500, 500});
  // A direct call must respect the state as a tap does.
  button.Click();
  EXPECT_EQ(clicks, 1);
  button.SetInteractable(true);
  button.Click();
  EXPECT_EQ(clicks, 2);
}

TEST_F(Buttons, AreClickedOnceAlsoIfTheirClickClicksThem) {
  // The button's own Click is among its listeners, so without a guard it would call itself without
  // end.
  button.on_click.Bind({button, "Click", {}});
  button.Click();
  EXPECT_EQ(clicks, 1);
}

TEST_F(Buttons, ShowTheirStateByATint) {
  auto& image = *button.object().Get<Image>();
  image.SetColor({1, 0.5f, 1, 1});
  // Reads the color from the vertices, where the tint ends up, and builds the shapes anew for each
  // call.
  auto color = [&] { return image.Shapes()[0].vertices[0].color; };
  Finger finger;
  finger.Press({500, 500});
  EXPECT_EQ(button.GetState(), Control::State::Pressed);
  EXPECT_GT(color().r, 0.78f) << "it fades";
  Seconds(0.2f);
  // The tint of 0.78 is multiplied with the image's color: 0.5 * 0.78 = 0.39 for green.
  EXPECT_EQ(color(), (Color{0.78f, 0.39f, 0.78f, 1}));
  finger.Release();
  button.SetInteractable(false);
  Seconds(0.2f);
  EXPECT_EQ(color().a, 0.5f);
  // The color that was set stays as it was; the tint applies to the drawn shapes alone.
  EXPECT_EQ(image.GetColor(), (Color{1, 0.5f, 1, 1}));
}

TEST_F(Buttons, ShowTheirStateByASprite) {
  auto& image = *button.object().Get<Image>();
  auto pressed = std::make_shared<engine::Sprite>();
  button.SetLook(Control::Look::Sprites);
  button.SetSprites({.pressed = pressed});
  Finger finger;
  finger.Press({500, 500});
  EXPECT_EQ(image.OverrideSprite(), pressed);
  finger.Release();
  Frames();
  // No sprite was given for the other states, so the image falls back to its own.
  EXPECT_EQ(image.OverrideSprite(), nullptr);
}

class Toggles : public Controls {
 protected:
  Toggles() {
    for (int i = 0; i < 3; ++i) {
      // The toggles are 100 wide and 100 apart, so their middles are at the pixels 500, 600 and
      // 700.
      toggles[i] = &Add<engine::Toggle>({i * 100.f, 0});
      toggles[i]->object().Add<Image>();
      toggles[i]->on_changed.Add([this, i](bool on) { heard += std::to_string(i) + (on ? "on " : "off "); });
    }
  }
  // Empties the record as well, so each check sees just what happened since the last one.
  std::string Heard() { return std::exchange(heard, {}); }

  engine::Toggle* toggles[3];
  std::string heard;
};

TEST_F(Toggles, TellOnlyOfRealChangesWhoeverMakesThem) {
  auto& mark = Make("mark", &toggles[0]->object()).Add<Image>();
  toggles[0]->SetMark(mark);
  // The mark is switched off at once, because the toggle is off when it gets it.
  EXPECT_FALSE(mark.IsActive());
  toggles[0]->SetOn(true);
  toggles[0]->SetOn(true);
  EXPECT_EQ(Heard(), "0on ");
  EXPECT_TRUE(mark.IsActive());
  Finger().Tap({500, 500});
  EXPECT_EQ(Heard(), "0off ");
}

TEST_F(Toggles, AreOnOneAtATimeInAGroup) {
  auto& group = canvas.Add<engine::ToggleGroup>();
  for (auto* toggle : toggles) toggle->SetGroup(group);
  toggles[0]->SetOn(true);
  Heard();
  Finger().Tap({600, 500});
  // The former toggle reports before the new one, so listeners don't hear of two that are on.
  EXPECT_EQ(Heard(), "0off 1on ");
  Finger().Tap({600, 500});
  EXPECT_EQ(Heard(), "") << "one stays on";
  toggles[1]->object().SetActive(false);
  // The inactive toggle doesn't count in its group, so it stays on while another one is switched
  // on.
  toggles[2]->SetOn(true);
  EXPECT_EQ(group.On(), toggles[2]);
  toggles[1]->object().SetActive(true);
  EXPECT_EQ(Heard(), "2on 2off ") << "the one that came back is still on";
  group.allows_none = true;
  Finger().Tap({600, 500});
  EXPECT_EQ(Heard(), "1off ");
  EXPECT_EQ(group.On(), nullptr);
}

TEST_F(Toggles, CopiesKeepTheirStateQuietly) {
  auto& group = canvas.Add<engine::ToggleGroup>();
  for (auto* toggle : toggles) toggle->SetGroup(group);
  toggles[1]->SetOn(true);
  Heard();
  SceneObject& copy = canvas.Copy();
  EXPECT_EQ(Heard(), "");
  // The copied toggles belong to the copied group; were they still in the old one, they would
  // compete with their originals.
  EXPECT_EQ(copy.Get<engine::ToggleGroup>()->On(), copy.Child(1).Get<engine::Toggle>());
  EXPECT_EQ(group.On(), toggles[1]);
}

/// A track of 400 units with a handle.
struct SliderTest : Controls {
  template <class C>
  Area& AddHandle(C& control) {
    control.object().template Add<engine::TouchArea>();
    Area& handle = Make("handle", &control.object()).template Add<Area>();
    // With no size of its own, the handle is as large as the control's anchors make it: a point
    // for the slider, a stretch for the bar.
    handle.SetSizeDelta({0, 0});
    control.SetHandle(handle);
    return handle;
  }
};

TEST_F(SliderTest, AValueFollowsTheFinger) {
  auto& slider = Add<engine::Slider>({0, 0}, {400, 40});
  Area& handle = AddHandle(slider);
  slider.SetMax(10);
  std::vector<float> heard;
  slider.on_changed.Add([&](float value) { heard.push_back(value); });
  Finger finger;
  finger.Press({400, 500});  // beside the handle: it jumps there
  // The track reaches from 300 to 700, so the pixel 400 is a quarter of the way, and 0.25 * 10 =
  // 2.5.
  EXPECT_FLOAT_EQ(slider.Value(), 2.5f);
  finger.Move({600, 500});
  EXPECT_FLOAT_EQ(slider.Value(), 7.5f);
  EXPECT_FLOAT_EQ(handle.object().Position().x, 600);
  finger.Move({2000, 500});
  finger.Release();
  // The finger is far beyond the track, but the value stops at the maximum.
  EXPECT_EQ(heard.back(), 10);
  slider.SetWhole(true);
  slider.SetValue(3.4f);
  EXPECT_EQ(heard.back(), 3);
  slider.SetDirection(engine::Direction::Left);
  // The value 3 of 10 is now counted from the right: 700 - 0.3 * 400 = 580.
  EXPECT_FLOAT_EQ(handle.object().Position().x, 580);
}

TEST_F(SliderTest, ABarIsHeldWhereItWasTouched) {
  auto& bar = Add<engine::ScrollBar>({0, 0}, {400, 40});
  Area& handle = AddHandle(bar);
  bar.SetSize(0.25f);
  EXPECT_EQ(handle.Width(), 100);
  Finger finger;
  finger.Press({310, 500});  // 10 units into the handle, which reaches from 300 to 400
  EXPECT_EQ(bar.Value(), 0);
  finger.Move({460, 500});
  // The handle of 100 can travel 400 - 100 = 300, and the finger moved by 150, so the value is a
  // half.
  EXPECT_FLOAT_EQ(bar.Value(), 0.5f);
  finger.Release();
  finger.Press({690, 500});  // beside it
  // The handle reaches from 450 to 550 after the drag, so this press misses it, and the bar goes
  // to its end.
  EXPECT_EQ(bar.Value(), 1);
}

}  // namespace

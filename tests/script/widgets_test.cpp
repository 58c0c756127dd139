/*
 * Tries four widgets in a running interface: the joystick, the arrows of a scroll view, the item
 * slot and the text that follows an object in the world. Widgets that read their parts when they
 * start are built on an inactive object and switched on once the parts are set. Input comes from a
 * simulated finger, and frames are run where a widget does its work over time.
 */
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/image.h"
#include "script/ui/ui_manager.h"
#include "script/widgets/ui_item_container.h"
#include "script/widgets/ui_joystick_ctrl.h"
#include "script/widgets/ui_scroller_ctrl.h"
#include "script/widgets/ui_world_text_update.h"
#include "tests/support/finger.h"
#include "tests/support/panels.h"

namespace {

using engine::Image;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using pelm::JoystickModeEnum;

class Widgets : public tests::Panels {
 protected:
  Widgets() { Frames(1); }
  Image& AddImage(const std::string& name, SceneObject& parent) { return Make(name, &parent).Add<Image>(); }

  SceneObject& root = pelm::UIManager::GetInst()->object();  // 1334 x 750 pixels, one for each unit
  tests::Finger finger;
};

TEST_F(Widgets, JoystickTellsWhereTheKnobIs) {
  // A press at 375 is the middle of the screen, and the numbers fit a reach of 80 units. In the
  // first row the knob is 40 above the base, which is half of 80 and gives 50. Free moves the base
  // to where the pan began, 405 - 375 = 30. Follow drags it along behind the finger: 675 - 375 =
  // 300, less the reach of 80, is 220.
  struct {
    JoystickModeEnum mode;
    Vector2 to, base;
    float strength;
  } rows[] = {
      {JoystickModeEnum::JME_Fix, {667, 415}, {0, 0}, 50},
      {JoystickModeEnum::JME_Fix, {667, 675}, {0, 0}, 100},
      {JoystickModeEnum::JME_Free, {667, 675}, {0, 30}, 100},
      {JoystickModeEnum::JME_Follow, {667, 675}, {0, 220}, 100},
  };
  for (const auto& row : rows) {
    SceneObject& object = Make("Joystick", &root);
    // Kept inactive until the mode, the images and the listener are set, so that the joystick
    // doesn't start half built.
    object.SetActive(false);
    auto& joystick = object.Add<pelm::UI_Joystick_Ctrl>();
    Image& base = AddImage("Base", object);
    Image& knob = AddImage("Knob", base.object());
    SetField(joystick, "m_eMode", static_cast<int>(row.mode));
    joystick.SetImage(base, knob, nullptr);
    std::vector<Vector3> ways;
    joystick.OnJoystickMoveFunc = [&](Vector3 way, float) { ways.push_back(way); };
    object.SetActive(true);

    finger.Press({667, 375});
    finger.Move({667, 405});  // is a pan from here on
    finger.Move(row.to);
    EXPECT_NEAR(joystick.Power(), row.strength, 0.1f);
    // Up on the screen is told as forward in the world, along z.
    EXPECT_TRUE(engine::Near(ways.back(), Vector3(0, 0, 1)));
    EXPECT_NEAR(base.object().LocalPosition().y, row.base.y, 0.1f);
    finger.Release();
    Frames(1);
    // Letting go must clear the direction, the axis and the place of the knob together; a value
    // left on the axis would keep the player walking.
    EXPECT_EQ(joystick.Direction(), engine::kZero);
    EXPECT_EQ(engine::The<engine::Input>().Axis("Vertical"), 0) << "nobody walks on";
    EXPECT_EQ(knob.object().LocalPosition(), engine::kZero);

    finger.Press({667, 375});
    finger.Move({667, 405});
    finger.Move({667, 445});
    EXPECT_NE(joystick.Direction(), engine::kZero);
    // No release reaches the joystick before the check, so being switched off has to clear the
    // direction by itself.
    object.SetActive(false);  // in the middle of a press
    EXPECT_EQ(joystick.Direction(), engine::kZero);
    // Lifts the finger and removes the joystick at once, so that the next row starts with neither.
    finger.Release();
    object.DestroyNow();
  }
}

TEST_F(Widgets, ArrowsSlideTheContentAndShowWhereThereIsMore) {
  SceneObject& view = Make("View", &root);
  view.SetActive(false);
  auto& bar = Make("Bar", &root).Add<engine::ScrollBar>();
  bar.SetSize(0.5f);
  view.Add<engine::ScrollView>().SetHorizontalBar(bar);
  auto& arrows = view.Add<pelm::UI_ScrollerCtrl>();
  arrows.button_L = Make("Left", &root).Add<engine::Button>();
  arrows.button_R = Make("Right", &root).Add<engine::Button>();
  arrows.obj_Content = Make("Content", &view);
  view.SetActive(true);
  Frames(1);

  arrows.button_R->Click();
  // The slide takes time, so the place is checked after 0.6 seconds. The right arrow moves the
  // content 200 units to the left.
  Seconds(0.6f);
  EXPECT_TRUE(engine::Near(arrows.obj_Content->LocalPosition(), Vector3(-200, 0, 0)));
  struct {
    float value;
    bool left, right;
  } rows[] = {{1, true, false}, {0.5f, true, true}, {0, false, true}};
  // At 1 the content is at its right end, so just the left arrow stays; at 0 it is the other way
  // round, and in between both are shown. The event is raised directly, without dragging the bar.
  for (const auto& row : rows) {
    bar.on_changed.Raise(row.value);
    EXPECT_EQ(arrows.button_L->object().IsActive(), row.left) << row.value;
    EXPECT_EQ(arrows.button_R->object().IsActive(), row.right) << row.value;
  }
}

TEST_F(Widgets, ItemSlotsKeepTheirPartsInOrder) {
  SceneObject& slot = Make("Slot", &root);
  auto& container = slot.Add<pelm::UI_Item_Container>();
  // The part for the top is made before the one for the bottom, so the order found below can't
  // come from the order in which they were made.
  container.TopMarkImage = Make("M", &slot);
  container.BottomImage = Make("B", &slot);
  Frames(1);
  Image& potion = AddImage("Potion", root);
  container.setContent(potion.object());
  std::vector<std::string> names;
  for (const SceneObject* child : slot.Children()) names.push_back(child->name);
  // The parts are known by new names, and the content, though added last, lies between them.
  EXPECT_EQ(names, (std::vector<std::string>{"Panel", "content", "mark"}));
  container.onChoosed();
  EXPECT_TRUE(slot.Find("mark")->IsActive());

  Image& key = AddImage("Key", root);
  // Potion has no sprite of its own set, so finding this one in the slot proves that the content
  // was exchanged.
  key.SetSprite(std::make_shared<engine::Sprite>());
  container.changeContent(key.object());
  EXPECT_EQ(slot.Find("content")->Get<Image>()->GetSprite(), key.GetSprite());
}

TEST_F(Widgets, TextsStayBeforeWhatTheyFollow) {
  auto& camera = Make("Camera").Add<engine::Camera>();
  // The text doesn't get the camera handed over; the tag is what marks it as the main one.
  camera.object().tag = "MainCamera";
  SceneObject& tree = Make("Tree");
  tree.SetPosition({1, 1, 5});
  auto& text = Make("Text", &root).Add<pelm::UI_WorldText_Update>();
  text.target = tree;
  Frames(1);
  const Vector3 in_world = camera.WorldToScreen(tree.Position());
  const Vector3 in_interface = pelm::UIManager::UICamera()->WorldToScreen(text.object().Position());
  // Both cameras must put the two points at the same place on the screen. The distance takes in
  // the third coordinate as well.
  EXPECT_LT(glm::distance(in_world, in_interface), 0.01f);
}

}  // namespace

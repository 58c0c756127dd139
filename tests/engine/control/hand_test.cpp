/*
 * Sends text commands such as "press", "type", "drag" and "key" through Tell and checks what the
 * objects on a canvas have noticed. Tell answers with an empty string on success and with "error:
 * ..." otherwise. Small components record clicks, text or a drop position, and Show puts them on
 * the screen together with a graphic that a touch can hit. One test goes past the canvas and asks
 * where a thing in front of a camera would be touched.
 */
#include "engine/control/hand.h"

#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/graphic.h"
#include "tests/support/commands.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::SceneObject;
using engine::The;
using tests::Tell;

// Draws no shapes; it is there because a touch needs a graphic to land on.
class Picture : public engine::Graphic {
  void Build(std::vector<engine::Shape>&) override {}
};

class Button : public engine::Component, public engine::PointerDownHandler, public engine::PointerClickHandler {
 public:
  int clicks = 0;
  double held = 0;

 private:
  // Starts from minus the time of the press, so that adding the time of the click leaves the
  // duration: down at 2.0 and clicked at 2.5 gives -2.0 + 2.5 = 0.5. Each press starts afresh.
  void OnPointerDown(engine::PointerEvent&) override { held = -The<engine::Clock>().Time(); }
  void OnPointerClick(engine::PointerEvent&) override {
    ++clicks;
    held += The<engine::Clock>().Time();
  }
};

class Field : public engine::Component, public engine::SelectHandler, public engine::TypingHandler {
 public:
  std::string text = "früher";
  static void Describe(engine::TypeOf<Field>& type) { type.Field<&Field::text>(); }

 private:
  void OnSelect(bool) override {}
  // Appends and never replaces, so whatever stood there before has to be removed by the one who
  // types.
  void OnType(std::string_view typed) override { text += typed; }
  void OnEditKey(engine::EditKey key) override {
    // Takes away one whole UTF-8 character: first the trailing bytes of the form 10xxxxxx, then
    // the byte that leads them. For "ü" (C3 BC) that is BC, then C3; for "r" the loop has nothing
    // to do.
    if (key != engine::EditKey::Backspace) return;
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
  }
};

class Card : public engine::Component, public engine::DragHandler, public engine::EndDragHandler {
  void OnDrag(engine::PointerEvent&) override {}
  void OnEndDrag(engine::PointerEvent& event) override { dropped_at = event.position; }

 public:
  engine::Vector2 dropped_at{0, 0};
};

/// Objects of 100 x 100 units on the screen itself.
class Hand : public tests::World {
 protected:
  // Both anchors lie in the canvas's corner, so x and y are the same numbers that a pointer
  // position has: a drop on the slot at 400, 300 is reported as (400, 300).
  SceneObject& Show(std::string name, float x, float y) {
    SceneObject& object = Make(std::move(name), &canvas_);
    object.Add<engine::Area>().SetAnchors({0, 0}, {0, 0});
    object.Get<engine::Area>()->SetAnchoredPosition({x, y});
    object.Add<Picture>();
    return object;
  }

  // Has to stand before surface_, as members are initialized in this order and surface_ is added
  // to this object.
  SceneObject& canvas_ = Make("Canvas");
  engine::Canvas& surface_ = canvas_.Add<engine::Canvas>();
};

TEST_F(Hand, PressesWhatAPersonCanReach) {
  auto& button = Show("Ok", 100, 100).Add<Button>();
  // Has an area but no graphic or handler of its own; pressing it still counts as a click on the
  // button around it.
  Make("Label", &button.object()).Add<engine::Area>();
  EXPECT_EQ(Tell("press Canvas/Ok"), "");
  EXPECT_EQ(Tell("press Ok/Label"), "");
  // The button reaches from 50 to 150 in both directions, so this point is off its middle but
  // inside.
  EXPECT_EQ(Tell("press 120,80"), "");
  EXPECT_EQ(button.clicks, 3);
  EXPECT_EQ(Tell("press Ok 0.5"), "");
  EXPECT_NEAR(button.held, 0.5, 0.05);
  tests::Finger().Tap(button.object());
  EXPECT_EQ(button.clicks, 5);

  // Made later, it lies above the button, and its square from 70 to 170 includes the button's
  // middle at 100, 100.
  SceneObject& curtain = Show("Curtain", 120, 120);
  EXPECT_EQ(Tell("press Ok"), "error: \"Canvas/Ok\" is covered by \"Canvas/Curtain\"");
  curtain.SetActive(false);
  button.object().Get<Picture>()->catches_pointer = false;
  EXPECT_EQ(Tell("press Ok"), "error: \"Canvas/Ok\" lets every touch through");
  // The graphic still lets touches through, yet the answer is about the place: being on the screen
  // is checked before what a touch would hit.
  button.object().Get<engine::Area>()->SetAnchoredPosition({-200, 0});
  EXPECT_EQ(Tell("press Ok"), "error: \"Canvas/Ok\" is not on the screen");
  EXPECT_EQ(Tell("press Curtain"), "error: \"Canvas/Curtain\" is not active");
  // With a question mark the command accepts that the object is inactive or doesn't exist, and
  // presses nothing.
  EXPECT_EQ(Tell("press? Curtain"), "");
  EXPECT_EQ(Tell("press? Nobody"), "");
  EXPECT_EQ(button.clicks, 5);
}

TEST_F(Hand, TouchesThingsOfTheSceneInTheMiddleOfTheirColliders) {
  auto& camera = Make("Camera").Add<engine::Camera>();
  camera.object().tag = "MainCamera";
  camera.object().SetPosition({0, 0, -10});
  SceneObject& thing = Make("Thing");  // its origin is at its feet, and beside it
  auto& collider = Make("Body", &thing).Add<engine::BoxCollider>();
  // Both objects stand at the origin without rotation or scale, so the collider's center is (3, 2,
  // 0) in the world too. A touch aimed at the thing's own position would miss it.
  collider.SetCenter({3, 2, 0});
  const engine::Vector2 touched = engine::WhereToTouch(thing), wanted = camera.WorldToScreen({3, 2, 0});
  EXPECT_NEAR(touched.x, wanted.x, 0.1f);
  EXPECT_NEAR(touched.y, wanted.y, 0.1f);
}

TEST_F(Hand, WritesInThePlaceOfWhatStandsThere) {
  auto& field = Show("Name", 100, 100).Add<Field>();
  // Outside the quotes two spaces separate words and become one; inside them both are kept.
  EXPECT_EQ(Tell("type Name später  \"und  mehr\""), "");
  EXPECT_EQ(field.text, "später und  mehr");
  EXPECT_EQ(Tell("key Backspace"), "");
  EXPECT_EQ(field.text, "später und  meh");
  Show("Picture", 300, 100);
  EXPECT_EQ(Tell("type Picture x"), "error: \"Canvas/Picture\" is no field to write into");
}

TEST_F(Hand, DragsAndPressesKeys) {
  auto& card = Show("Card", 100, 100).Add<Card>();
  Show("Slot", 400, 300);
  EXPECT_EQ(Tell("drag Card Slot"), "");
  EXPECT_EQ(card.dropped_at, engine::Vector2(400, 300));

  struct BackKey : engine::Behaviour {
    int count = 0;
    // Adds 1 for a frame in which the key went down, so a count of 1 also shows that the press
    // wasn't seen twice.
    void Update() override { count += The<engine::Input>().WentDown(engine::Key::Back); }
  };
  auto& back = Make("Back").Add<BackKey>();
  EXPECT_EQ(Tell("key back"), "");
  EXPECT_EQ(back.count, 1);
  EXPECT_THAT(Tell("key Bach"), testing::StartsWith("error: there is no key \"Bach\"; nearest: \"Back\""));
}

}  // namespace

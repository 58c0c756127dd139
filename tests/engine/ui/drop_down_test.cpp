/*
 * Checks a drop-down from opening to choosing, with real taps on the lines of its list. The
 * fixture builds the field, a hidden list with a single item, and three options. The tests tap at
 * pixels worked out from that layout and compare the values reported. Frames pass between opening
 * and tapping, so that the lines are laid out first.
 */
#include "engine/ui/controls/drop_down.h"

#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/raw_image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/line_layout.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::DropDown;
using engine::SceneObject;
using engine::Vector2;
using tests::Finger;

/// A field of 200 x 40 around the pixel (500, 500). Its list hangs below it, with lines of 40.
class DropDowns : public tests::World {
 protected:
  DropDowns() {
    engine::The<engine::Screen>().Resize(1000, 1000);
    canvas.Add<engine::Canvas>();
    drop_down.object().Add<engine::TouchArea>().area().SetSize({200, 40});
    drop_down.caption = Make("caption", &drop_down.object()).Add<engine::Text>();

    SceneObject& list = Make("list", &drop_down.object());
    list.SetActive(false);
    auto& area = list.Add<Area>();
    area.SetPivot({0.5f, 1});
    area.SetAnchors({0, 0}, {1, 0});
    // The list hangs from the lower edge of the field at 480 and reaches down to 360, which is
    // room for three lines.
    area.SetOffsets({0, -120}, {0, 0});
    list.Add<engine::VerticalLayout>();
    SceneObject& item = Make("item", &list);
    auto& line = item.Add<engine::DropDownItem>();
    line.toggle = item.Add<engine::Toggle>();
    item.Add<engine::TouchArea>().area().SetSize({200, 40});
    line.text = Make("text", &item).Add<engine::Text>();
    line.text->area().SetSize({200, 40});
    drop_down.list = list;

    drop_down.SetOptions({{"one"}, {"two"}, {"three"}});
    // Added after the options, so that nothing from the setup is recorded.
    drop_down.on_changed.Add([this](int value) { heard.push_back(value); });
  }

  SceneObject& canvas = Make("canvas");
  // Must come after canvas, which it needs as its parent.
  DropDown& drop_down = Make("drop-down", &canvas).Add<DropDown>();
  std::vector<int> heard;
};

TEST_F(DropDowns, OfferTheirOptionsAndTakeOne) {
  EXPECT_EQ(drop_down.caption->GetText(), "one");
  Finger finger;
  finger.Tap({500, 500});
  ASSERT_TRUE(drop_down.IsOpen());
  Frames();
  // The lines reach from 480 to 440, from 440 to 400 and from 400 to 360; 420 is the middle of the
  // second, whose value is 1.
  finger.Tap({500, 420});  // the second line
  EXPECT_FALSE(drop_down.IsOpen());
  EXPECT_EQ(heard, std::vector<int>{1});
  EXPECT_EQ(drop_down.caption->GetText(), "two");
  Frames();
  finger.Tap({500, 420});
  EXPECT_EQ(heard.size(), 1u) << "the list is gone";
}

TEST_F(DropDowns, CloseAtAPressElsewhere) {
  Finger finger;
  finger.Tap({500, 500});
  finger.Tap({50, 50});
  EXPECT_FALSE(drop_down.IsOpen());
  EXPECT_TRUE(heard.empty());
}

TEST_F(DropDowns, TurnTheListUpwardsAtTheEdgeOfTheScreen) {
  Area& area = *drop_down.object().Get<Area>();
  area.SetAnchoredPosition({0, -420});
  drop_down.Open();
  Frames();
  // The field now reaches from 60 to 100, and a list of 120 below it would leave the screen. Above
  // it, the list covers 100 to 220 with its lines in the same order, so the last is at 120.
  Finger().Tap({500, 120});  // the last line, right above the field
  EXPECT_EQ(heard, std::vector<int>{2});
}

TEST_F(DropDowns, StayClosedWhereNoCanvasShowsThem) {
  drop_down.object().SetParent(nullptr);
  drop_down.Open();
  EXPECT_FALSE(drop_down.IsOpen());
  ExpectLogged("can't open");
}

TEST_F(DropDowns, ClampTheirValue) {
  drop_down.SetValue(7);
  drop_down.SetValue(2);
  // 7 is cut to 2, the last of three options, and setting 2 again changes nothing, so one report
  // is heard.
  EXPECT_EQ(heard, std::vector<int>{2});
  drop_down.SetOptions({{"only"}});
  // With one option left, the value 2 drops to 0, and that is reported too.
  EXPECT_EQ(heard, (std::vector<int>{2, 0}));
}

}  // namespace

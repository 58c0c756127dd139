/*
 * Checks small interface parts in a real interface on a simulated screen: tips, frames that fit
 * their content, dragged things, tabs, a drop-down and queues of notices. Tests build areas under
 * the interface's root, add the component, and then move a finger or let time pass. Components
 * that read their settings when they wake are added to hidden objects, which are shown once
 * everything is set. The queue tests number their items, so one short string tells what is on
 * display.
 */
#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/input/pointers.h"
#include "engine/physics/collider_2d.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/grid_layout.h"
#include "script/ui/ui_manager.h"
#include "tests/support/finger.h"
#include "tests/support/panels.h"
#include "ui/controls/drop_down_helper.h"
#include "ui/controls/tab_navigator.h"
#include "ui/controls/ui_display_one_by_one.h"
#include "ui/controls/ui_replace_display_item.h"
#include "ui/drag/my_drag_object.h"
#include "ui/drag/ui_drag_ctrl.h"
#include "ui/layout/fixed_shape.h"
#include "ui/layout/size_by_content.h"
#include "ui/layout/ui_screen_adapter.h"

namespace {

using engine::Area;
using engine::Image;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

/// The interface: 1334 x 750 pixels, one for each unit.
class Widgets : public tests::Panels {
 protected:
  Widgets() { Frames(1); }
  Area& AddArea(const std::string& name, SceneObject& parent, Vector2 position, Vector2 size) {
    auto& area = Make(name, &parent).Add<Area>();
    area.object().layer = root.layer;  // which the interface's camera sees
    area.SetSizeDelta(size);
    area.SetAnchoredPosition(position);
    return area;
  }
  template <class T>
  T& AddAsleep(SceneObject& object) {  // so that it finds what the test sets
    object.SetActive(false);
    return object.Add<T>();
  }

  static SceneObject& Root() {
    // The size is set before the manager is asked for, so an interface made by that call already
    // finds it. This runs while the member root is initialised, before the finger exists.
    engine::The<engine::Screen>().Resize(1334, 750);
    return pelm::UIManager::GetInst()->object();
  }
  SceneObject& root = Root();
  tests::Finger finger;
};

TEST_F(Widgets, ATipIsPlacedWhereThereIsRoom) {
  // The screen reaches from -667 to 667 and from -375 to 375. In the first row the target ends at
  // -450, so the tip's middle is at -450 + 100 = -350, and 50 - 150 = -100 lines up the upper
  // edges. The same rule gives -400 in the second, where the lower edge would leave the screen and
  // is moved up to -375. In the third 650 + 200 is more than 667, so the tip goes to the left.
  const struct {
    Vector2 target, tip_size, tip;
  } rows[] = {
      {{-500, 0}, {200, 300}, {-350, -100}},     // to the right, its upper edge with that of the target
      {{-500, -300}, {200, 300}, {-350, -225}},  // pushed up
      {{600, 0}, {200, 300}, {450, -100}},      {{0, 0}, {1300, 200}, {0, 150}},  // above
      {{0, 300}, {1300, 200}, {0, 150}},        {{0, 0}, {1300, 700}, {9, 9}},    // nowhere
  };
  for (const auto& row : rows) {
    Area& target = AddArea("target", root, row.target, {100, 100});
    Area& tip = AddArea("tip", root, {9, 9}, row.tip_size);
    tip.object().Add<pelm::UIScreenAdapter>().AdaptScreen(target.object());
    EXPECT_LT(glm::distance(tip.AnchoredPosition(), row.tip), 0.1f)
        << tip.AnchoredPosition().x << " " << tip.AnchoredPosition().y;
    target.object().DestroyNow();
    tip.object().DestroyNow();
  }
}

TEST_F(Widgets, FramesGetTheSizeOfTheirContent) {
  Area& frame = AddArea("frame", root, {0, 0}, {10, 10});
  AddArea("picture", frame.object(), {0, 0}, {30, 40}).object().Add<Image>();
  AddArea("hidden", frame.object(), {0, 0}, {99, 99}).object().Add<Image>().object().SetActive(false);
  auto& text = Make("text", &frame.object()).Add<engine::Text>();
  text.SetText("Ahoy");
  // The widths of image and text are added up, 30 + 5 and that of the text; the hidden 99 doesn't
  // count. ApplyWidth leaves the height to the default, 7 + 1 = 8.
  auto& fit = AddAsleep<pelm::PreferredAutoSize>(frame.object());
  fit.FindImage = fit.FindText = fit.ApplyWidth = true;
  fit.DefaultSize = {0, 7};
  fit.Offset = {5, 1};
  frame.object().SetActive(true);
  EXPECT_FLOAT_EQ(frame.SizeDelta().x, 35 + text.PreferredWidth());
  EXPECT_EQ(frame.SizeDelta().y, 8);
  text.object().SetActive(false);
  fit.UpdateSize();
  EXPECT_EQ(frame.SizeDelta().x, 35);

  Area& label = AddArea("label", root, {0, 0}, {10, 10});
  AddArea("text", label.object(), {0, 0}, {50, 20}).object().Add<engine::Text>().SetText("Tea");
  auto& width = label.object().Add<pelm::ResetWidth>();
  // The width follows the text's area, 50 + 20 = 70, until m_IsMutil makes it follow the preferred
  // width of the text itself.
  width.m_Offset = 20;
  Frames();
  EXPECT_EQ(label.SizeDelta(), Vector2(70, 50));
  width.m_IsMutil = true;
  Frames();
  EXPECT_FLOAT_EQ(label.SizeDelta().x, label.object().GetBelow<engine::Text>()->PreferredWidth() + 20);
  EXPECT_EQ(label.SizeDelta().y, 30);

  auto& grid = AddArea("grid", root, {0, 0}, {300, 200}).object().Add<engine::GridLayout>();
  auto& cells = grid.object().Add<pelm::AutoLayoutGridView>();
  cells.col = 3;
  cells.row = 4;
  Frames();
  EXPECT_EQ(grid.CellSize(), Vector2(100, 50));
}

TEST_F(Widgets, AreasKeepTheirShape) {
  Area& picture = AddArea("picture", root, {0, 0}, {300, 1});
  auto& shape = AddAsleep<pelm::RectFixedScale>(picture.object());
  shape.StandSize = {4, 3};
  picture.object().SetActive(true);
  EXPECT_EQ(picture.Size(), Vector2(300, 225));

  Area& panel = AddArea("panel", root, {0, 0}, {800, 400});
  Area &beside = AddArea("beside", root, {0, 0}, {10, 60}), &below = AddArea("below", root, {0, 0}, {50, 20});
  auto& turn = AddAsleep<pelm::AdjustRotateUIObj>(panel.object());
  turn.horObjs = {{beside}};
  turn.verObjs = {{below}};
  // Waking at 800 by 400 gives the sizes to compare with. At half the width the height of beside
  // is halved, 60 to 30; at twice the height the width of below is doubled, 50 to 100.
  panel.object().SetActive(true);
  panel.SetSizeDelta({400, 400});
  Frames();
  EXPECT_EQ(beside.SizeDelta(), Vector2(10, 30));
  panel.SetSizeDelta({400, 800});
  Frames();
  EXPECT_EQ(below.SizeDelta(), Vector2(100, 20));
}

TEST_F(Widgets, ThingsAreDraggedAndGoBack) {
  Area& thing = AddArea("thing", root, {0, 0}, {100, 100});
  thing.object().Add<Image>();
  auto& drag = thing.object().Add<pelm::MyDragObject>();
  std::vector<std::string> heard;
  drag.StartFuncParam1 = "begin";
  drag.StartDragFunc = [&](std::string word) { heard.push_back(word); };
  drag.DragUpFunc = [&](Vector3 place) { heard.push_back("at " + std::to_string(static_cast<int>(place.x))); };
  drag.MouseUpFunc = [&](engine::Value) { heard.push_back("up"); };
  drag.DestroyFunc = [&](engine::Value, engine::Value) { heard.push_back("never"); };
  engine::The<engine::Pointers>().drag_threshold = 5;
  finger.Press({667, 375});
  finger.Move({687, 375});
  // The thing is held 5 to the left of the finger and 60 above it: 687 - 667 - 5 = 15.
  EXPECT_EQ(thing.object().LocalPosition(), Vector3(15, 60, 0));
  finger.Move({717, 395});
  EXPECT_EQ(drag.currPos, Vector3(45, 80, 0));
  finger.Release();
  // The callback gets the place of the release, so the way back to the start has to come after it.
  EXPECT_THAT(heard, ElementsAre("begin", "up", "at 45"));
  EXPECT_EQ(thing.object().LocalPosition(), engine::kZero);

  heard.clear();
  finger.Press({667, 375});
  finger.Move({717, 395});
  // Hiding ends the drag without a word to the callbacks, and the later release must not bring
  // them either.
  thing.object().SetActive(false);
  finger.Release();
  EXPECT_EQ(thing.object().LocalPosition(), engine::kZero) << "hidden under the finger";
  EXPECT_THAT(heard, ElementsAre("begin"));
}

TEST_F(Widgets, ADraggedPartTellsWhatItIsOver) {
  Area& part = AddArea("part", root, {0, 0}, {60, 60});
  part.object().Add<Image>();
  auto& drag = AddAsleep<pelm::UIDragCtrl>(part.object());
  int clicks = 0;
  const auto clicked = part.object().Add<engine::Button>().on_click.Subscribe([&] { ++clicks; });
  drag.UseUICamera = true;
  drag.SweepLayer = 1u << root.layer;
  std::vector<std::string> heard;
  drag.OnSweepObject = [&](engine::Value, SceneObject* object) { heard.push_back(object ? object->name : "none"); };
  part.object().SetActive(true);
  for (int i = 0; i < 2; ++i) {
    Area& slot = AddArea("slot" + std::to_string(i), root, {static_cast<float>(100 + i * 100), 0}, {50, 50});
    // With this width slot0 covers 50 to 150 from the middle and slot1 150 to 250.
    slot.object().Add<engine::Collider2D>().size = {100, 50};
  }
  finger.Press({667, 375});
  // From the middle at 667 these are 23, 93, 103, 203, 533 and 543. The two steps over slot0 are
  // told once, and leaving both slots is told as none.
  for (float x : {690.0f, 760.0f, 770.0f, 870.0f, 1200.0f, 1210.0f}) finger.Move({x, 375});
  EXPECT_THAT(heard, ElementsAre("slot0", "slot1", "none"));
  finger.Release();
  EXPECT_NEAR(part.AnchoredPosition().x, 520, 24);
  EXPECT_EQ(drag.BeginPosition, Vector2(0, 0));
  EXPECT_EQ(clicks, 0) << "a drag is no click, though the finger is still on the part";

  heard.clear();
  // The second round is told of slot0 again, so hiding has to forget it; the hiding itself tells
  // nothing, not even none.
  for (int i = 0; i < 2; ++i) {  // hidden while it is over something, and dragged there again
    part.SetAnchoredPosition({0, 0});
    finger.Press({667, 375});
    finger.Move({690, 375});
    finger.Move({760, 375});
    part.object().SetActive(false);
    finger.Release();
    part.object().SetActive(true);
  }
  EXPECT_THAT(heard, ElementsAre("slot0", "slot0"));
}

TEST_F(Widgets, OneTabIsCurrent) {
  SceneObject& panel = Make("panel", &root);
  auto& navigator = AddAsleep<pelm::TabNavigator>(panel);
  std::vector<SceneObject*> pages;
  for (int i = 0; i < 3; ++i) {
    Area& tab = AddArea("tab" + std::to_string(i), panel, {static_cast<float>(i * 100), 0}, {90, 50});
    tab.object().Add<Image>();
    navigator._Selectable.emplace_back(tab.object().Add<engine::Button>());
    pages.push_back(&Make("page", &panel));
    auto& item = tab.object().Add<pelm::TabItem>();
    item.SelectedColor = {1, 0, 0, 1};
    item.TabPage = pages.back();
    if (i == 0) navigator.FirstSelect = tab.object();
  }
  for (SceneObject* page : {pages[1], pages[2]}) page->SetActive(false);
  panel.SetActive(true);
  EXPECT_EQ(navigator._Selectable[2]->object().Get<pelm::TabItem>()->index, 2);
  // The tap has to change two tabs: the new one gets its colour and page, and the former loses
  // them.
  finger.Tap(navigator._Selectable[1]->object());
  finger.Tap({10, 10});  // selects nothing, and the tab stays
  EXPECT_FALSE(pages[0]->IsActive());
  EXPECT_TRUE(pages[1]->IsActive());
  EXPECT_EQ(navigator._Selectable[1]->object().Get<Image>()->GetColor().r, 1);
  EXPECT_EQ(navigator._Selectable[0]->object().Get<Image>()->GetColor().r, 0);
}

TEST_F(Widgets, ADropDownIsFilledByScripts) {
  auto& control = Make("choice", &root).Add<engine::DropDown>();
  auto& helper = control.object().Add<pelm::DropDownHelper>();
  std::vector<int> heard;
  helper.OnOptionsChanged = [&](int index) { heard.push_back(index); };
  Frames();
  helper.AddOption("a", true, false);
  helper.AddOption("b", false, true);
  helper.AddOption("c", true, true);
  EXPECT_EQ(control.Options().size(), 3u);
  helper.SetValue(2);
  EXPECT_EQ(helper.GetDropDownValue(), 2);
  EXPECT_THAT(heard, ElementsAre(2));
}

// ---- Queues

class Queues : public Widgets {
 protected:
  Queues() {
    Seconds(2);
    notice.SetActive(false);
    notice.Add<Area>();
  }
  // Joins the tags in the order of the children. Hidden ones are skipped, as the queues keep them
  // to use again.
  std::string Visible(const SceneObject& parent) {
    std::string tags;
    for (const SceneObject* item : parent.Children()) tags += item->IsActive() ? item->tag : "";
    return tags;
  }
  // Gives each item the next number as its tag, so a new number shows a new display even when the
  // object is an old one.
  std::function<void(SceneObject*)> Number() {
    return [this](SceneObject* item) { item->tag = std::to_string(++count); };
  }
  SceneObject& notice = Make("notice");
  int count = 0;
};

TEST_F(Queues, OneItemAfterTheOther) {
  SceneObject& place = Make("place", &root);
  auto& queue = AddAsleep<pelm::UIDisplayOneByOne>(place);
  queue.Prefab = engine::Ref(notice);
  queue.MiniInterval = 1;
  queue.AutoRecycleTime = 3;
  queue.OnShowItem = [this, number = Number()](SceneObject* item) { number(item); };
  place.SetActive(true);
  for (int i = 0; i < 3; ++i) queue.ShowOne();
  // The looks are 1.01 seconds apart. Items 1 and 2 yield to the next after the interval of 1;
  // item 3 has no follower, stays its 3 seconds and is gone at the sixth look, after 5.05.
  for (const char* seen : {"1", "2", "3", "3", "3", ""}) {
    EXPECT_EQ(Visible(place), seen);
    Seconds(1.01f);
  }
  queue.ShowOne();
  Seconds(0.3f);
  // Asked for 0.3 seconds after item 4, item 5 waits for the rest of the interval: at 0.8 it isn't
  // there, at 1.1 it is.
  queue.ShowOne();
  Seconds(0.5f);
  EXPECT_EQ(Visible(place), "4");
  Seconds(0.3f);
  EXPECT_EQ(Visible(place), "5");
  EXPECT_LE(place.ChildCount(), 3);

  Seconds(2);
  // Item 5 goes after about 2 of its 3 seconds. The rest of its time must not hide 6, 7 or 8,
  // which come at about 0, 1 and 2 seconds from here.
  queue.Recycle(place.Child(0).IsActive() ? &place.Child(0) : &place.Child(1));  // a script is done with it earlier
  for (int i = 0; i < 3; ++i) queue.ShowOne();
  Seconds(2.5f);
  EXPECT_EQ(Visible(place), "8") << "the time of the one before doesn't count for it";
  Seconds(3);
  queue.MiniInterval = 0;
  // The callback asks for another item while one is being shown. Without a limit for each frame
  // this would never come to an end.
  queue.OnShowItem = [&](SceneObject* item) {
    Number()(item);
    queue.ShowOne();
  };
  queue.ShowOne();
  EXPECT_EQ(count, 9);
  Frames(3);
  EXPECT_EQ(count, 12) << "one in a frame, though each asks for the next";
}

TEST_F(Queues, AFewItemsOfWhichTheOldestGoes) {
  SceneObject& place = Make("place", &root);
  auto& queue = place.Add<pelm::UIReplaceDisplayItem>();
  queue.Prefab = engine::Ref(notice);
  queue.MaxCount = 2;
  queue.MinSeconds = 1;
  queue.RemainSeconds = 3;
  queue.OnShowNext = [this, number = Number()](SceneObject* item) { number(item); };
  std::string hidden;
  queue.OnHide = [&](SceneObject* item) { hidden += item->tag; };
  // Two fit. The third waits until item 1 has had its MinSeconds of 1, then takes its place before
  // the 3 seconds are over.
  for (int i = 0; i < 3; ++i) queue.AddOne();
  EXPECT_EQ(Visible(place), "12");
  Seconds(1.1f);
  EXPECT_EQ(Visible(place), "23");
  // The newest item is the last child, so the first one is item 2.
  queue.ForceHide(&place.Child(0));
  EXPECT_EQ(Visible(place), "3");
  Seconds(3);
  EXPECT_EQ(Visible(place), "");
  EXPECT_EQ(hidden, "123");
  EXPECT_EQ(place.ChildCount(), 2);

  queue.MinSeconds = 0;
  // Each item that goes asks for one more, which may push out the next. The bound below allows 3
  // from before, 3 asked for here and 8 more.
  queue.OnHide = [&](SceneObject*) { queue.AddOne(); };
  for (int i = 0; i < 3; ++i) queue.AddOne();
  Frames(3);
  EXPECT_LE(count, 3 + 3 + 4 * 2) << "a few in a frame, though each that goes asks for another";
}

}  // namespace

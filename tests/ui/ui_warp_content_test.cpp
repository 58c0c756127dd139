/*
 * Checks a scrolling list that keeps items just for the lines in view and fills them again as it
 * moves. The fixture uses cells of 100 by 50 in a vertical list and marks each item with its index
 * when it is filled. Tests scroll by setting the content's position or by moving a finger, let
 * frames pass so that the list notices, and compare items, positions and fills. Later ones cover
 * snapping, a grid that takes over and two lists with one template.
 */
#include "ui/lists/ui_warp_content.h"

#include <gmock/gmock.h>

#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/layout/grid_layout.h"
#include "tests/ui/list_world.h"

namespace {

using engine::kVertical;
using engine::Vector2;
using pelm::UIWarpContent;
using testing::ElementsAre;

class FixedList : public tests::ListWorld {
 protected:
  FixedList() {
    list.scrollRect = view;
    list.content = content;
    list.goItemPrefab = engine::Ref(original);
    list.arrangement = UIWarpContent::Arrangement::Vertical;
    list.cellWidth = 100;
    list.cellHeight = 50;
    list.onInitializeItem = [this](engine::SceneObject& item, int index) { Mark(item, index); };
  }
  void ScrollTo(float y) {
    content.SetAnchoredPosition({0, y});
    Frames();
  }

  UIWarpContent& list = view.object().Add<UIWarpContent>();
};

TEST_F(FixedList, HasItemsOnlyForTheLinesInView) {
  view.ends = engine::ScrollView::Ends::Open;
  list.maxPerLine = 3;
  list.viewCount = 2;
  list.cellWidthSpace = 5;
  list.cellHeightSpace = 10;
  // Two lines of three are kept. Item 5 is the third of the second line, at 2 * (100 + 5) = 210
  // and 50 + 10 = 60 down.
  list.Init(7);
  EXPECT_EQ(Entries(), Range(0, 6));
  EXPECT_EQ(Items()[5], Vector2(210, -60));
  EXPECT_EQ(content.Height(), 3 * 50 + 2 * 10);
  EXPECT_EQ(Filled(), Range(0, 6));

  ScrollTo(60);
  EXPECT_EQ(Entries(), Range(3, 7));
  EXPECT_EQ(list.GetCurrentScrollPerLineIndex(), 1);
  Filled();
  ScrollTo(70);
  EXPECT_TRUE(Filled().empty()) << "the same lines are in view";

  list.arrangement = UIWarpContent::Arrangement::Horizontal;
  list.Init(7);
  EXPECT_EQ(Items()[5], Vector2(105, -120));
  EXPECT_EQ(content.Width(), 3 * 105) << "with a gap behind the last column";
  list.arrangement = UIWarpContent::Arrangement::Ignore;
  list.Init(2);
  EXPECT_EQ(Items()[1], Vector2(0, 0));
}

TEST_F(FixedList, FillsAgainWhatHasChanged) {
  list.Init(10);
  Frames(2);
  Filled();
  list.UpdateItem(7);  // isn't in view
  Frames();
  EXPECT_TRUE(Filled().empty());
  // The change is worked off at the next frame, and then for all five items in view, not for item
  // 2 alone.
  list.UpdateItem(2);
  EXPECT_TRUE(Filled().empty());
  Frames();
  EXPECT_EQ(Filled(), Range(0, 5));

  list.AddItem(11);
  list.DelItem(-1);
  EXPECT_EQ(content.Height(), 500);
  list.DelItem(2);
  EXPECT_EQ(content.Height(), 450);
  Frames();
  EXPECT_EQ(Filled(), Range(0, 5));

  list.ClearItems();
  EXPECT_TRUE(Entries().empty());
  list.AddItem(0);
  EXPECT_EQ(Entries(), Range(0, 1));
  list.Init(-3);
  EXPECT_TRUE(Entries().empty());
}

TEST_F(FixedList, BringsAnItemIntoView) {
  list.viewCount = 6;
  list.visibleCount = 6;
  // Numbers begin with 1, and each row starts where the one before stopped. Item 11 lies at 10 *
  // 50 = 500; as the last of six in view it needs 500 - 5 * 50 = 250. Twenty items in a view of
  // 300 end at 1000 - 300 = 700, so item 20 gets no farther, and 21 changes nothing.
  struct {
    void (UIWarpContent::*aim)(int number);
    int number;
    float scrolled;
  } rows[] = {
      {&UIWarpContent::AimAtFirstPos, 11, 500}, {&UIWarpContent::AimAtCenterPos, 11, 400},
      {&UIWarpContent::AimAtEndPos, 11, 250},   {&UIWarpContent::AimAtFirstPos, 1, 0},
      {&UIWarpContent::AimAtFirstPos, 20, 700}, {&UIWarpContent::AimAtFirstPos, 21, 700},
      {&UIWarpContent::AimAtFirstPos, 1, 0},    {&UIWarpContent::SetItemInView, 12, 300},
      {&UIWarpContent::SetItemInView, 5, 300},
  };
  list.Init(20);
  for (const auto& row : rows) {
    (list.*row.aim)(row.number);
    EXPECT_NEAR(content.AnchoredPosition().y, row.scrolled, 0.01f) << row.number;
  }
  list.ResetPos();
  EXPECT_EQ(content.AnchoredPosition().y, 0);
  EXPECT_EQ(Entries(), Range(0, 6));
  list.Init(6);
  list.AimAtFirstPos(3);  // there is nothing to scroll
  EXPECT_EQ(content.AnchoredPosition().y, 0);
}

TEST_F(FixedList, TellsOfAPressAndOfTheRestAfterIt) {
  std::vector<std::string> heard;
  auto& bar = Make("bar", &canvas).Add<engine::ScrollBar>();
  view.SetVerticalBar(bar);
  list.onBeginDragLua = [&] { heard.push_back("press"); };
  // A value of 1 means the top; the second rest comes farther down and has another.
  list.onStopLua = [&](float value) { heard.push_back(value == 1 ? "rest at the top" : "rest"); };
  list.Init(100);
  Frames(2);
  tests::Finger finger, other(1);
  finger.Tap({10, 10});  // anywhere
  Frames(2);
  EXPECT_THAT(heard, ElementsAre("press", "rest at the top"));
  heard.clear();

  finger.Press({500, 400});
  finger.Move({500, 420});
  finger.Move({500, 500});
  finger.Release();
  Frames(3);
  EXPECT_THAT(heard, ElementsAre("press")) << "it still glides";
  Seconds(6);
  EXPECT_THAT(heard, ElementsAre("press", "rest"));
}

TEST_F(FixedList, BeginsAnewAtItsStartWhateverTheFingerDoes) {
  list.Init(100);
  Frames(2);
  tests::Finger finger;
  finger.Press({500, 400});
  finger.Move({500, 420});
  finger.Move({500, 500});
  // The finger has gone 100 by now. Init must also move the start of the drag to here, or the next
  // step of 1 would bring the content back to about 100.
  list.Init(50);
  finger.Move({500, 501});
  EXPECT_NEAR(content.AnchoredPosition().y, 1, 0.1f) << "still held";
  finger.Move({500, 540});
  list.ResetPos();
  finger.Move({500, 541});
  EXPECT_NEAR(content.AnchoredPosition().y, 1, 0.1f);
  finger.Move({500, 600});
  finger.Release();
  Frames(2);
  // What is left of the glide has to end with Init, or the new list would drift off its start.
  list.Init(100);
  Seconds(1);
  EXPECT_EQ(content.AnchoredPosition().y, 0) << "it was gliding";
}

TEST_F(FixedList, SnapsToTheNearestItem) {
  list.CanLerp = true;
  list.Init(100);
  Frames(2);
  ScrollTo(120);
  Frames(30, 0);
  EXPECT_NEAR(content.AnchoredPosition().y, 120, 1) << "no time, no way";
  // Items lie 50 apart: 120 / 50 = 2.4 goes to item 2 at 100, and below 4690 / 50 = 93.8 to item
  // 94 at 4700.
  Seconds(0.5f);
  EXPECT_NEAR(content.AnchoredPosition().y, 100, 0.1f);
  EXPECT_TRUE(view.inertia);
  ScrollTo(4690);  // the last item that could snap is out of reach
  Seconds(1);
  EXPECT_NEAR(content.AnchoredPosition().y, 4700, 0.1f);
  const Vector2 rest = content.AnchoredPosition();
  Frames(3);
  EXPECT_EQ(content.AnchoredPosition(), rest);
}

TEST_F(FixedList, GlidesAlsoWhenItIsFlickedWhileAnItemSnaps) {
  list.CanLerp = true;
  list.Init(1000);
  Frames(2);
  const auto flick = [this] {
    const float start = content.AnchoredPosition().y;
    tests::Finger finger;
    finger.Press({500, 400});
    for (int y = 430; y <= 550; y += 30) finger.Move({500, static_cast<float>(y)});
    finger.Release();
    Seconds(4);
    return content.AnchoredPosition().y - start;
  };
  const float way = flick();
  ScrollTo(content.AnchoredPosition().y + 20);
  Frames(2);
  // This flick starts while a snap is under way. Both flicks end on an item, so their ways may
  // differ by up to a cell of 50.
  EXPECT_NEAR(flick(), way, 50);
}

TEST_F(FixedList, LeavesAFewItemsToTheGrid) {
  auto& grid = content.object().Add<engine::GridLayout>();
  grid.SetCellSize({30, 30});
  grid.SetLines(engine::GridLayout::Lines::Columns);
  list.Init(3);
  Frames(2);
  // This is the second line of the grid's 30 by 30 cells; the list itself would have put item 2 at
  // 100 down.
  EXPECT_EQ(Items()[2], Vector2(0, -30));
  EXPECT_FALSE(view.IsEnabled());
  list.Init(100);
  EXPECT_FALSE(view.IsEnabled()) << "it is decided once";
}

TEST_F(FixedList, TwoCanUseOneTemplateAndTakeTheirItemsWithThem) {
  auto& other_content = Make("other content", &view.object()).Add<engine::Area>();
  auto& other = Make("other", &canvas).Add<UIWarpContent>();
  other.scrollRect = Make("other view", &canvas).Add<engine::ScrollView>();
  other.scrollRect->content = other_content;
  other.content = other_content;
  other.goItemPrefab = engine::Ref(original);
  list.Init(8);
  other.Init(3);
  EXPECT_EQ(Entries(), Range(0, 5));
  // The items of this list lie under a content that isn't below its own object. They have to go
  // with it all the same, and those of the first list must stay.
  other.object().DestroyNow();
  Frames(3);
  EXPECT_EQ(other_content.object().ChildCount(), 0);
  EXPECT_EQ(Entries(), Range(0, 5));

  list.goItemPrefab = {};
  list.Init(1);
  ExpectLogged("GoItemPrefab");
}

}  // namespace

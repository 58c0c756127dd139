/*
 * Checks a list whose items differ in size: where each is put, which of them exist for the part in
 * view, and how far the content is scrolled. Entries go in through AddItem, the list fills item
 * objects through onInitializeItem, and the fixture reads back what was filled and where it lies.
 * Entries for the top take a longer way: they wait in a queue and join the data some frames later.
 */
#include "ui/lists/ui_diff_size_warp_content.h"

#include <gmock/gmock.h>

#include "engine/ui/controls/scroll_bar.h"
#include "tests/ui/list_world.h"

namespace {

using engine::Vector2;
using pelm::ListItemData;
using pelm::UIDiffSizeWarpContent;
using LoadType = UIDiffSizeWarpContent::LoadType;

class ListOfSizes : public tests::ListWorld {
 protected:
  ListOfSizes() {
    list.itemPrefab = engine::Ref(original);
    list.onInitializeItem = [this](engine::SceneObject& item, int index) { Mark(item, index); };
  }
  void Add(std::vector<float> heights) {
    // The index is the current number of entries, so they are numbered on without gaps.
    for (float height : heights) list.AddItem(static_cast<int>(list.Data().size()), {100, height});
  }
  float Scrolled() const { return content.AnchoredPosition().y; }

  UIDiffSizeWarpContent& list = view.object().Add<UIDiffSizeWarpContent>();
};

// Each item starts after the size and gap of those before it: 30 + 4 = 34, then 34 + 50 + 4 = 88.
// The content ends with a gap as well, 88 + 20 + 4 = 112. The horizontal layout takes the other
// spacing, 6.
TEST_F(ListOfSizes, PutsItsItemsOneBehindTheOther) {
  list.spacing = {6, 4};
  Add({30, 50, 20});
  EXPECT_EQ(Items()[1], Vector2(0, -34));
  EXPECT_EQ(Items()[2], Vector2(0, -88));
  EXPECT_EQ(content.Size(), Vector2(300, 112));
  EXPECT_EQ(Scrolled(), 0);

  list.layout = UIDiffSizeWarpContent::Layout::Horizontal;
  list.ClearItems();
  list.AddItem(0, {10, 5});
  list.AddItem(1, {20, 5});
  EXPECT_EQ(Items()[1], Vector2(16, 0));
  EXPECT_EQ(content.Size(), Vector2(42, 300));
}

TEST_F(ListOfSizes, HasItemsForWhatIsInView) {
  list.needMoveTop = false;
  Add(std::vector<float>(50, 90));
  EXPECT_EQ(Entries(), Range(0, 6));
  list.spacing = {0, 4};
  content.SetAnchoredPosition({0, 97});  // let go of one gap later than one would think
  list.Refresh();
  EXPECT_EQ(Entries(), Range(0, 6));
  Filled();
  // Item 0 is let go at 90 + 4 + 4 = 98, so 97 above still keeps it. Just the one entry that came
  // into view is filled.
  content.SetAnchoredPosition({0, 98});
  Frames();
  EXPECT_EQ(Entries(), Range(1, 7));
  EXPECT_EQ(Filled(), Range(6, 7));
  view.ends = engine::ScrollView::Ends::Open;
  content.SetAnchoredPosition({0, 1e6f});
  Frames();
  EXPECT_EQ(Entries(), Range(0, 6));
}

TEST_F(ListOfSizes, ShowsWhatIsNewAtTheEnd) {
  Add({200, 90});
  EXPECT_EQ(Scrolled(), 0);
  Add({90});
  EXPECT_EQ(Scrolled(), 80);
  tests::Finger finger;  // also while somebody holds it
  finger.Press({500, 500});
  finger.Move({500, 520});
  Add({100});
  finger.Move({500, 510});
  // The new item moves the end to 480 - 300 = 180, and the finger then goes back by 10. The drag
  // has to continue from the new position, not from where it was pressed.
  EXPECT_NEAR(Scrolled(), 170, 0.1f);
  finger.Release();
}

TEST_F(ListOfSizes, BeginsAnewAtItsStartAlsoWhileItGlides) {
  list.needMoveTop = false;
  Add(std::vector<float>(50, 90));
  Frames(2);
  tests::Finger finger;
  finger.Press({500, 400});
  finger.Move({500, 420});
  finger.Move({500, 500});
  finger.Release();
  Frames(2);
  EXPECT_GT(Scrolled(), 100);
  // Clearing has to stop the glide as well, or the new items would be carried away from the start.
  list.ClearItems();
  Add(std::vector<float>(50, 90));
  Seconds(1);
  EXPECT_EQ(Scrolled(), 0);
}

// The click lands where an item was, though the data behind it is gone, so it must not be looked
// up.
TEST_F(ListOfSizes, TakesAClickAfterAScriptHasEmptiedIt) {
  Add({90, 90});
  list.SetData({});
  engine::PointerEvent click;
  click.position = {400, 600};  // where the first item was
  list.OnPointerClick(click);
  EXPECT_TRUE(Entries().empty());
}

/// Its ends can be reached with a finger.
class ListWithMore : public ListOfSizes {
 protected:
  ListWithMore() {
    view.SetVerticalBar(engine::Ref(Make("bar", &canvas).Add<engine::ScrollBar>()));
    list.spacing = {0, 5};
    list.needMoveTop = false;
    list.onLoadHistoryItemLua = [this] {
      ++asked;
      for (int i = 0; i < 3; ++i) list.AddItem(i, {100, 40}, LoadType::Top);
    };
    list.onHistoryAddLua = [this] { added = Entries(); };
    Add(std::vector<float>(10, 95));
    Frames(2);
  }
  void DragToTheTop() {
    finger.Press({500, 500});
    finger.Move({500, 480});
    finger.Move({500, 400});
    finger.Release();
  }

  tests::Finger finger;
  int asked = 0;
  std::vector<int> added;
};

// The queue joins the data after some frames and the old entries are renumbered. Three items of 40
// + 5 push the former first one down by 135, and the scrolling follows so that the view does not
// jump to the top.
TEST_F(ListWithMore, TakesInWhatAScriptQueuesAtTheTop) {
  DragToTheTop();
  DragToTheTop();
  EXPECT_EQ(asked, 1) << "not twice in a second";
  EXPECT_EQ(list.Data().size(), 10u);
  Frames(12);
  ASSERT_EQ(list.Data().size(), 13u);
  EXPECT_EQ(list.Data()[12].index, 12);
  EXPECT_EQ(added, Range(0, 5)) << "told before they are shown";
  EXPECT_GT(Scrolled(), 30);
  for (const auto* item : content.object().Children()) {
    if (item->IsActive() && item->tag == "0" && item->LocalPosition().y != 0) {
      EXPECT_EQ(item->LocalPosition().y, -135) << "who was there has moved down";
    }
  }
  Seconds(1);
  view.SetPosition(engine::kVertical, 1);
  DragToTheTop();
  EXPECT_EQ(asked, 2);
}

// While hidden, the list keeps its queue without merging it, and a new pull takes in what waits
// there instead of asking for more. ClearItems drops the three that were asked for but leaves the
// one a script added after them.
TEST_F(ListWithMore, LosesNothingWhenItIsHiddenAndForgetsWhatItWasClearedOf) {
  DragToTheTop();
  list.object().SetActive(false);
  Seconds(0.5f);
  EXPECT_EQ(list.Data().size(), 10u);
  EXPECT_EQ(list.QueuedAtTop().size(), 3u);
  list.object().SetActive(true);
  DragToTheTop();
  Seconds(0.5f);
  EXPECT_EQ(asked, 1) << "there were some";
  EXPECT_EQ(list.Data().size(), 13u);

  Seconds(1);
  view.SetPosition(engine::kVertical, 1);
  DragToTheTop();
  list.AddItem(0, {100, 40}, LoadType::Top);
  list.ClearItems();
  Seconds(0.5f);
  EXPECT_TRUE(list.Data().empty());
  EXPECT_EQ(list.QueuedAtTop().size(), 1u) << "what was queued later";
}

}  // namespace

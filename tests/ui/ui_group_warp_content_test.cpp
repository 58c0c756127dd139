/*
 * Checks a list whose items lie in groups under headers that open and close, and the arithmetic
 * beneath it. The fixture marks what the list fills: an item gets its index through all groups, a
 * closed header 100 plus its group, an open one 200 plus it. Tests change the list or scroll its
 * content, then compare what was filled, which entries exist and where they lie. The last test
 * needs no scene and holds ItemGroups against a plain walk through all entries.
 */
#include "ui/lists/ui_group_warp_content.h"

#include <gmock/gmock.h>

#include "tests/ui/list_world.h"

namespace {

using pelm::ItemGroups;
using testing::ElementsAre;

/// Headers are marked with 100 and more.
class GroupedList : public tests::ListWorld {
 protected:
  GroupedList() {
    view.ends = engine::ScrollView::Ends::Open;
    PutToTheCorner(header.Add<engine::Area>());
    header.SetActive(false);
    list.scrollRect = view;
    list.content = content;
    list.goItemPrefab = engine::Ref(original);
    list.goHeaderPrefab = engine::Ref(header);
    list.headerHeight = 50;
    list.cellHeight = 40;
    list.heightSpace = 10;
    list.onInitializeItem = [this](engine::SceneObject& item, const std::string& original, int index, bool is_open) {
      Mark(item, original == "Header" ? index + (is_open ? 200 : 100) : index);
    };
  }
  float TopOf(int entry) { return -Items().at(entry).y; }

  engine::SceneObject& header = Make("Header");
  pelm::UIGroupWarpContent& list = view.object().Add<pelm::UIGroupWarpContent>();
};

TEST_F(GroupedList, OpensAndClosesItsGroups) {
  list.Init({});
  EXPECT_EQ(content.object().ChildCount(), 0);
  list.Init({2, 3});
  EXPECT_THAT(Entries(), ElementsAre(100, 101));
  EXPECT_EQ(content.Height(), 110);
  list.ClickHeader(0);
  // Nothing has read Filled() before, so the two headers from Init come first, then the opened
  // header with its items.
  EXPECT_THAT(Filled(), ElementsAre(100, 101, 200, 0, 1));
  EXPECT_THAT(Entries(), ElementsAre(0, 1, 101, 200));
  list.RefreshAll();
  EXPECT_THAT(Filled(), ElementsAre(200, 0, 1, 200, 101, 101)) << "headers before their items, and after them";
  EXPECT_EQ(TopOf(1), 110);
  EXPECT_EQ(TopOf(101), 160);
  EXPECT_EQ(content.Height(), 210);

  list.viewPixel = 230;
  // Group 1 begins at 160, so its items lie at 220, 270 and 320. Opening it this way adds no entry
  // yet; the move by 5 does, and the view then ends at 5 + 230 = 235, below the first of them.
  list.SetGroupOpen(1, true);
  EXPECT_EQ(Entries().size(), 4u);
  content.SetAnchoredPosition({0, 5});
  Frames();
  EXPECT_THAT(Entries(), ElementsAre(0, 1, 2, 101, 200)) << "and no item that lies too far below";
  EXPECT_EQ(content.Height(), 210);
  list.ClickHeader(7);
  list.ClickHeader(-1);
}

TEST_F(GroupedList, KnowsItsItemsThroughAllGroups) {
  list.Init({2, 0, 3});
  const struct {
    int item, group, place;
  } rows[] = {{0, 0, 0}, {1, 0, 1}, {2, 2, 0}, {4, 2, 2}, {5, -1, -1}, {-1, -1, -1}};
  for (const auto& row : rows) {
    EXPECT_EQ(list.GetItemGroupId(row.item), row.group) << row.item;
    EXPECT_EQ(list.GetItemIndexInGroup(row.item), row.place) << row.item;
  }
  list.viewPixel = 500;
  list.ClickHeader(2);
  Filled();
  list.AddItem(0, 2);  // those of later groups go on as they are
  EXPECT_TRUE(Filled().empty());
  EXPECT_EQ(list.GetItemGroupId(4), 2);
  // Two more items in group 0 shift those of group 2 from 2..4 to 4..6, which its entries learn
  // here.
  list.RefreshGroup(2);
  EXPECT_THAT(Filled(), ElementsAre(4, 5, 6, 202));

  list.DelItem(0, 5);
  EXPECT_EQ(list.GetGroupCount(0), 4);
  list.DelItem(0, 4);
  EXPECT_EQ(list.GetGroupCount(0), 0);
  EXPECT_EQ(list.GetGroupCount(3), -1);
  // The argument is a number of items: groups of 0, 0 and 3 take items 0 to 2, and the new one 3
  // and 4.
  list.AddHeader(2);
  EXPECT_EQ(list.GetItemGroupId(4), 3);
}

TEST_F(GroupedList, KeepsTheHeaderOfAnOpenGroupInView) {
  list.Init({5, 5});
  list.ClickHeader(0);
  // Five items end at 50 + 5 * 50 = 300, so the header of 50 can follow the scroll to 250 and no
  // farther.
  const struct {
    float scrolled, top;
  } rows[] = {{0, 0}, {120, 120}, {250, 250}, {260, 250}, {290, 250}};  // at last its group takes it along
  for (const auto& row : rows) {
    content.SetAnchoredPosition({0, row.scrolled});
    Frames();
    EXPECT_EQ(TopOf(200), row.top) << row.scrolled;
  }
  content.SetAnchoredPosition({0, 301});
  Frames();
  EXPECT_THAT(Entries(), ElementsAre(101));
  list.topHover = false;
  content.SetAnchoredPosition({0, 120});
  Frames();
  EXPECT_EQ(TopOf(200), 0);
}

TEST(ItemGroups, FindWhatIsInViewAsIfTheyWentThroughAll) {
  ItemGroups groups;
  groups.SetSizes({30, 20, 3});
  for (int i = 0; i < 40; ++i) groups.Add(i * 7 % 5, i % 3 != 0);
  // Headers and open items take 40 * 33 + 54 * 23 = 2562, so the sweep runs past the end, where
  // nothing is in view.
  for (float scrolled = -50; scrolled < 4000; scrolled += 11) {
    std::vector<int> places;
    float top = 0;
    for (int group = 0; group < groups.Count(); ++group) {
      const float items = groups.IsOpen(group) ? static_cast<float>(groups.ItemsIn(group)) * 23 : 0;
      const auto is_in_view = [&](float from, float length) {
        return from + length >= scrolled && from <= scrolled + 200;
      };
      // A header counts as in view while any of its open items is, since it may hover over them.
      if (is_in_view(top, 30 + items)) places.push_back(groups.PlaceOf({group, -1}));
      for (int item = 0; item < groups.ItemsIn(group) && groups.IsOpen(group); ++item) {
        const float item_top = top + 33 + static_cast<float>(item) * 23;
        EXPECT_EQ(groups.TopOf({group, item}), item_top);
        if (is_in_view(item_top, 20)) places.push_back(groups.PlaceOf({group, item}));
      }
      top += 33 + items;
    }
    ASSERT_EQ(groups.InView(scrolled, 200), places) << scrolled;
  }
  for (int place = 0; place < 40; ++place) EXPECT_EQ(groups.PlaceOf(groups.At(place)), place);
}

}  // namespace

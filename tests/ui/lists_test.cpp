// What all lists have in common, whatever the finger does to them.

#include <gmock/gmock.h>

#include "engine/control/hand.h"
#include "tests/ui/list_world.h"
#include "ui/lists/ui_diff_size_warp_content.h"
#include "ui/lists/ui_group_warp_content.h"
#include "ui/lists/ui_ring_wrap_content.h"
#include "ui/lists/ui_warp_content.h"

namespace {

using engine::Vector2;
using tests::Finger;

// Marks a group's header. Entries count from 0, so none of them has this number.
constexpr int kHeader = -1;

// Declared ahead, as Kind names it in a function's parameter while Lists itself needs Kind as its
// test parameter.
class Lists;

/// One of the lists.
struct Kind {
  const char* name;
  void (*make)(Lists& world);

  // The test names are made from this output, so a name may only have characters that are allowed
  // there, such as letters and digits.
  friend std::ostream& operator<<(std::ostream& out, const Kind& kind) { return out << kind.name; }
};

// Runs the same tests on each kind of list. A Make method adds the list to the view and sets fill
// and clear, and the tests handle the list mainly through these two. Whatever the list fills is
// marked with its entry, so that the order can be read from the items.
class Lists : public tests::ListWorld, public testing::WithParamInterface<Kind> {
 public:
  void MakeFixed(pelm::UIWarpContent::Arrangement arrangement, int per_line);
  void MakeGroups();
  void MakeSizes();
  void MakeRing();

 protected:
  // The members have their initial values by now, so a Make method can use the view and change
  // onwards without being overwritten.
  Lists() { GetParam().make(*this); }

  /// No entry is there twice or missing between others, all are marked, and there aren't more than can be seen.
  void ExpectOrder(const std::string& when) {
    // The entries come from a map and are sorted, so a gap shows in the comparison: 4, 5, 7 isn't
    // the range from 4 to 7. An empty list passes, so tests that need entries must check for that
    // themselves.
    std::vector<int> entries = Entries();
    std::erase(entries, kHeader);  // stays as long as its group does
    if (entries.empty()) return;
    EXPECT_EQ(entries, Range(entries.front(), entries.back() + 1)) << when;
    EXPECT_LT(entries.size(), 30u) << when;
  }

  std::function<void(int count)> fill;
  std::function<void()> clear;
  // Turns false once the list is destroyed, which a test below relies on.
  engine::Ref<engine::Behaviour> list;
  // Called after an item is marked, while the list is still at work; tests use it to interfere
  // from within.
  std::function<void()> on_fill;
  Vector2 onwards{0, 1};  // the way of a finger that brings later entries
};

void Lists::MakeFixed(pelm::UIWarpContent::Arrangement arrangement, int per_line) {
  auto& made = view.object().Add<pelm::UIWarpContent>();
  list = made;
  made.scrollRect = view;
  made.content = content;
  made.goItemPrefab = engine::Ref(original);
  made.arrangement = arrangement;
  made.maxPerLine = per_line;
  made.cellWidth = 100;
  made.cellHeight = 50;
  // With one item per line, this is more than the 6 rows of 50 or the 3 columns of 100 that fit
  // into 300 units.
  made.viewCount = 8;
  made.CanLerp = true;
  made.onInitializeItem = [this](engine::SceneObject& item, int index) {
    Mark(item, index);
    if (on_fill) on_fill();
  };
  // "made" is a reference already, so the function refers to the component itself and stays usable
  // after this method returns, for as long as the component exists.
  fill = [&made](int count) { made.Init(count); };
  clear = [&made] { made.ClearItems(); };
  if (arrangement == pelm::UIWarpContent::Arrangement::Horizontal) onwards = {-1, 0};
}

void Lists::MakeGroups() {
  auto& made = view.object().Add<pelm::UIGroupWarpContent>();
  list = made;
  made.scrollRect = view;
  made.content = content;
  made.goItemPrefab = engine::Ref(original);
  engine::SceneObject& header = Make("Header");
  header.SetActive(false);
  PutToTheCorner(header.Add<engine::Area>());
  made.goHeaderPrefab = engine::Ref(header);
  made.cellHeight = made.headerHeight = 50;
  made.viewPixel = 300;
  made.topHover = false;
  made.onInitializeItem = [this](engine::SceneObject& item, const std::string& original, int index, bool) {
    // The parameter "original" is the name of the prefab here and hides the member. It tells
    // headers from entries.
    Mark(item, original == "Header" ? kHeader : index);
    if (on_fill) on_fill();
  };
  // All entries are in one group, whose header is clicked to get at them.
  fill = [&made](int count) {
    made.Init({count});
    made.ClickHeader(0);
  };
  // Deletes as many items as the group has. The group and its header stay.
  clear = [&made] { made.DelItem(0, made.GetGroupCount(0)); };
}

void Lists::MakeSizes() {
  auto& made = view.object().Add<pelm::UIDiffSizeWarpContent>();
  list = made;
  made.itemPrefab = engine::Ref(original);
  made.needMoveTop = false;
  made.onInitializeItem = [this](engine::SceneObject& item, int index) {
    Mark(item, index);
    if (on_fill) on_fill();
  };
  fill = [&made](int count) {
    made.ClearItems();
    std::vector<pelm::ListItemData> data;
    // Heights of 40, 50 and 60 in turn, so that a position can't be had by multiplying the index
    // with one height.
    for (int i = 0; i < count; ++i) data.push_back({i, {100, 40.0f + static_cast<float>(i % 3) * 10}});
    made.SetData(std::move(data));
    made.Refresh();
  };
  clear = [&made] { made.ClearItems(); };
}

void Lists::MakeRing() {
  // The ring doesn't scroll, so the view is switched off, and the content moves from the corner to
  // the middle. At 30 degrees for each item, 12 make a full turn.
  view.SetEnabled(false);
  content.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  content.SetAnchoredPosition({0, 0});
  auto& made = view.object().Add<pelm::UIRingWrapContent>();
  list = made;
  made.m_Content = content;
  made.m_ItemPrefab = engine::Ref(original);
  made.m_Radius = 100;
  made.m_OneItemAngle = 30;
  made.onInitializeItem = [this](engine::SceneObject& item, int index) {
    Mark(item, index);
    if (on_fill) on_fill();
  };
  fill = [&made](int count) { made.InitItem(count); };
  clear = [&made] { made.ClearItems(); };
}

using Arrangement = pelm::UIWarpContent::Arrangement;
// The lambdas capture nothing, so they convert to the plain function pointers that Kind holds.
INSTANTIATE_TEST_SUITE_P(Each, Lists,
                         testing::Values(Kind{"Rows", [](Lists& world) { world.MakeFixed(Arrangement::Vertical, 1); }},
                                         Kind{"Columns",
                                              [](Lists& world) { world.MakeFixed(Arrangement::Horizontal, 1); }},
                                         Kind{"Grid", [](Lists& world) { world.MakeFixed(Arrangement::Vertical, 3); }},
                                         Kind{"Groups", [](Lists& world) { world.MakeGroups(); }},
                                         Kind{"Sizes", [](Lists& world) { world.MakeSizes(); }},
                                         Kind{"Ring", [](Lists& world) { world.MakeRing(); }}),
                         testing::PrintToStringParamName());

TEST_P(Lists, KeepTheirItemsInOrderWhateverTheFingerDoes) {
  const Vector2 from{450, 450};
  // No entry, a single one, slightly more than the view holds (7 rows of 50 are 350 of 300 units),
  // and far more than there may be items for.
  for (int count : {0, 1, 7, 200, 1'000'000}) {
    const auto when = [count](const std::string& what) { return what + " with " + std::to_string(count); };
    fill(count);
    Frames(2);
    ExpectOrder(when("at first"));
    // With no entries, a group still shows its header, whose mark counts as an entry here.
    EXPECT_EQ(Entries().empty(), count == 0 && GetParam().name != std::string("Groups"));
    const std::vector<int> at_first = Entries();

    Finger finger, other(1);
    for (int i = 0; i < 3; ++i) {
      finger.Press(from);
      // Seven steps of 30 bring the finger to 210, and it is released without a pause, so that the
      // list glides on. The order is checked at once and again after the glide.
      for (int way = 30; way <= 210; way += 30) finger.Move(from + onwards * static_cast<float>(way));
      finger.Release();
      ExpectOrder(when("gliding"));
      Seconds(0.5f);
    }
    ExpectOrder(when("after a flick"));
    // Shorter lists may have nowhere to go, so only long ones must show other entries now.
    if (count >= 200) {
      EXPECT_NE(Entries(), at_first);
    }

    finger.Press(from);
    for (int i = 1; i <= 60; ++i) finger.Move(from + onwards * static_cast<float>(i));
    // Comes back over the same way in single steps, so that items at the edges have to change
    // there and back.
    for (int i = 60; i > 0; --i) finger.Move(from + onwards * static_cast<float>(i));
    ExpectOrder(when("dragged to and fro"));
    other.Press(from + Vector2(20, 20));
    // The fingers pull in opposite directions while both are down.
    other.Move(from + onwards * 90.0f);
    finger.Move(from - onwards * 90.0f);
    ExpectOrder(when("under two fingers"));
    finger.Release();
    other.Release();

    // Five times 280 is 1400 back, against 3 * 210 = 630 dragged onwards before, not counting the
    // glides.
    for (int i = 0; i < 5; ++i) finger.Drag(from, from - onwards * 280.0f);  // beyond the start
    Seconds(2);
    ExpectOrder(when("back at the start"));

    finger.Press(from);
    finger.Move(from + onwards * 50.0f);
    // The drag is interrupted: the list is hidden with the finger down, and the finger is only
    // released after the list is back.
    view.object().SetActive(false);
    finger.Move(from + onwards * 100.0f);
    Frames(3);
    view.object().SetActive(true);
    finger.Release();
    Seconds(1);
    ExpectOrder(when("hidden under the finger"));
  }
}

TEST_P(Lists, MayBeClearedRefilledAndEndedWhileTheyFillAnItem) {
  int calls = 0;
  // The third item clears the list while it is being filled; if a fifth is filled, the list is
  // refilled from within that call.
  on_fill = [&] {
    if (++calls == 3) clear();
    if (calls == 5) fill(50);
  };
  fill(100);
  on_fill = nullptr;
  Frames(2);
  ExpectOrder("cleared from within");
  fill(100);
  on_fill = [&] {
    if (++calls == 10) fill(20);
  };
  // The third item of the next fill brings the count from 7 to 10 and starts the inner one. That
  // one goes on from 11, so it doesn't start another.
  calls = 7;
  fill(30);
  Frames(2);
  ExpectOrder("refilled from within");
  EXPECT_FALSE(Entries().empty());

  calls = 0;
  on_fill = [&] {
    // Destroys the list within its own callback. fill and clear refer to it and mustn't be called
    // again once it is gone.
    if (++calls == 2) list->object().DestroyNow();
  };
  fill(40);
  Frames(2);
  EXPECT_FALSE(list);
}

class Tapped : public engine::Component, public engine::PointerClickHandler {
 public:
  // Shared by all copies of the item, so the test needn't know which of them was tapped.
  static inline std::string latest;
  // The tag is read at the click and not at the press, so it would show if the item had been given
  // another entry in between.
  void OnPointerClick(engine::PointerEvent&) override { latest = object().tag; }
};

TEST_P(Lists, MayBeRefilledUnderAFingerThatTaps) {
  // Added to the original before the list is filled, so that the copies have both components.
  original.Add<engine::TouchArea>();
  original.Add<Tapped>();
  fill(100);
  fill(5);  // so that some items are free
  Frames(2);
  for (const char* entry : {"1", "0", "3"}) {
    Finger finger;
    engine::SceneObject* item = nullptr;
    for (engine::SceneObject* other : content.object().Children()) {
      // Items that aren't active may still have an old tag, so they don't count.
      if (other->IsActive() && other->tag == entry) item = other;
    }
    ASSERT_TRUE(item);
    finger.Press(engine::WhereToPress(*item));
    // Refilled between press and release: the item under the finger must keep its entry, or the
    // tap would be lost or go to another one.
    fill(5);
    finger.Release();
    // Emptied after each round, so that a lost click can't pass with an earlier result.
    EXPECT_EQ(std::exchange(Tapped::latest, ""), entry);
    ExpectOrder("after a tap");
  }
}

}  // namespace

// Carousels, pages and strips that snap, under a finger.

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/ui/controls/scroll_bar.h"
#include "tests/ui/list_world.h"
#include "ui/scroll/enhanced_scroll_view.h"
#include "ui/scroll/enhanced_scroll_view_2d.h"
#include "ui/scroll/page_scroll_tool.h"
#include "ui/scroll/scroll_view_layout.h"

namespace {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using pelm::ViewMoveType;
using testing::ElementsAre;

// ---- Cards that page through a list

/// Three cards can be seen, from the lowest up, and the one in the middle is selected.
class Cards : public tests::ListWorld {
 protected:
  // The strip is inactive while its view is being set up and is switched on only once the
  // callbacks and the selected slot are in place. Child 0 lies highest at y 200 and child 4 lowest
  // at -200; child 2 sits in the middle at 0 and is the enlarged one.
  Cards() {
    for (int i = 0; i < 5; ++i) {
      auto& card = Make("card" + std::to_string(i), &strip).Add<engine::Area>();
      card.SetAnchoredPosition({0, static_cast<float>(200 - i * 100)});
      card.object().SetLocalScale(Vector3(i == 2 ? 1.5f : 1));
    }
    cards.scrollRect = view;
    cards.selectIndex = 1;
    // The tag keeps the entry a card was last filled with, so Shown() can read it back and the
    // selection callback can check that card and entry still belong together.
    cards.onInitializeItemLua = [this](SceneObject* card, int entry) { card->tag = std::to_string(entry); };
    cards.onItemSelectedLua = [this](SceneObject* card, int entry, bool selected) {
      EXPECT_EQ(card->tag, std::to_string(entry));
      // A deselected entry is noted as -entry - 1 and not as -entry, since entry 0 would otherwise
      // look the same both ways: losing 0 gives -1, losing 1 gives -2.
      heard.push_back(selected ? entry : -entry - 1);
    };
    strip.SetActive(true);
  }
  /// The entries from the lowest slot up; nothing but they can be seen, each in its place.
  std::vector<int> Shown() {
    std::vector<int> entries;
    // The last child is the lowest, so the walk goes backwards. Place and scale are checked for
    // the hidden cards too, which means that a child's index has to match its slot again after
    // each move.
    for (int i = strip.ChildCount() - 1; i >= 0; --i) {
      const SceneObject& card = strip.Child(i);
      EXPECT_EQ(engine::Area::Of(card)->AnchoredPosition(), Vector2(0, static_cast<float>(200 - i * 100)));
      EXPECT_EQ(card.LocalScale(), Vector3(i == 2 ? 1.5f : 1));
      if (card.IsActive()) entries.push_back(std::stoi(card.tag));
    }
    return entries;
  }
  // Reading empties the record, so each expectation covers just what happened since the last call.
  std::vector<int> Heard() { return std::exchange(heard, {}); }

  SceneObject& Asleep(SceneObject& object) {
    object.SetActive(false);
    return object;
  }
  // Members are initialised in the order they are declared: the strip has to come before the view
  // that is added to it, and it is put to sleep before that happens.
  SceneObject& strip = Asleep(Make("strip", &canvas));
  pelm::EnhancedScrollView2D& cards = strip.Add<pelm::EnhancedScrollView2D>();
  tests::Finger finger;
  std::vector<int> heard;
};

// The second click falls into a running move and is dropped, so one step is made: 1 was selected
// by InitItems, then 1 is lost (-2) and 2 selected. Two steps back bring 0 to the middle, and the
// slot below it wraps round to 7, the last of 8.
TEST_F(Cards, PageThroughAListInACircle) {
  cards.InitItems(8);
  EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
  cards.OnButtonClicked(ViewMoveType::Positive);
  cards.OnButtonClicked(ViewMoveType::Positive);  // one at a time
  EXPECT_TRUE(cards.GetMoveFlag());
  Seconds(0.4f);
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3));
  EXPECT_THAT(Heard(), ElementsAre(1, -2, 2));
  for (int i = 0; i < 2; ++i) {
    cards.OnButtonClicked(ViewMoveType::Negative);
    Seconds(0.4f);
  }
  EXPECT_THAT(Shown(), ElementsAre(7, 0, 1));
  EXPECT_THAT(Heard(), ElementsAre(-3, 1, -2, 0));
}

TEST_F(Cards, ComeWhenTheyAreTapped) {
  cards.InitItems(8);
  // The lowest visible slot, which shows entry 0, now counts as the selected one. card1 lies at y
  // 100 and shows entry 2, hence the two steps. Entry 1 is passed on the way: its loss is heard,
  // but no selection of it.
  cards.selectIndex = 0;
  Heard();
  cards.OnItemClicked("card1");  // two slots away, at twice the speed
  Seconds(0.4f);
  EXPECT_THAT(Shown(), ElementsAre(2, 3, 4));
  EXPECT_THAT(Heard(), ElementsAre(-1, -2, 2));
  cards.shouldFilter = true;
  cards.selectIndex = 2;
  // The name is looked up by slot because the children change their order as they move. With slot
  // 2 selected, a tap on the lowest visible card asks for a move backwards, which the filter turns
  // down.
  cards.OnItemClicked(strip.Child(3).name);  // would go back
  cards.shouldFilter = false;
  cards.OnButtonClicked(ViewMoveType::Positive);
  // Long enough for a second step, so steps left over from the refused tap would show up here.
  Seconds(0.8f);
  EXPECT_THAT(Shown(), ElementsAre(3, 4, 5)) << "one step, not those of the refused move";
}

TEST_F(Cards, SkipWhatIsEmptyAndRestWithoutEntries) {
  // Three entries are fewer than the five cards, so entries 3 and 4 have nothing to show and the
  // strip has to run on past them.
  cards.InitItems(3);
  for (int i = 0; i < 3; ++i) cards.OnButtonClicked(ViewMoveType::Positive), Seconds(0.4f);
  Seconds(1);
  EXPECT_EQ(Shown().front(), 0) << "not the empty 3 and 4";
  cards.InitItems(0);
  cards.OnButtonClicked(ViewMoveType::Positive);
  EXPECT_FALSE(cards.GetMoveFlag());
}

// Hiding the strip in the middle of a step completes the step at once. The loss of entry 1 is
// heard right away, but the selection of entry 2 is held back until the strip is active again.
TEST_F(Cards, FollowSwipesAndFinishTheirStepWhenHidden) {
  cards.InitItems(8);
  Heard();
  finger.Press({500, 400});
  finger.Move({500, 415});
  finger.Move({500, 450});
  finger.Release();
  Frames(3);
  EXPECT_TRUE(cards.GetMoveFlag());
  strip.SetActive(false);
  EXPECT_FALSE(cards.GetMoveFlag());
  EXPECT_THAT(Heard(), ElementsAre(-2));
  strip.SetActive(true);
  EXPECT_THAT(Heard(), ElementsAre(2));
  EXPECT_THAT(Shown(), ElementsAre(1, 2, 3));
  for (const SceneObject* card : strip.Children()) EXPECT_NE(card->LocalScale().z, 0) << "it could not be pressed";

  // This swipe covers 15 in all, against 50 for the one above that set off a step.
  finger.Press({500, 450});
  finger.Move({500, 439});
  finger.Move({500, 435});  // too short
  finger.Release();
  EXPECT_FALSE(cards.GetMoveFlag());
}

// Two fingers swipe with their presses and releases interleaved, and the list is filled again
// while a step is still running. Three cards stay visible for each count, even for 0, and
// InitItems has to drop the unfinished step and start at entry 0.
TEST_F(Cards, TakeAnyNumberOfEntriesAndAnyFingers) {
  tests::Finger other(1);
  const auto swipe = [](tests::Finger& by, float from, float to) {
    by.Press({500, from});
    // Four even moves: from 400 to 600 the finger passes 450, 500, 550 and 600.
    for (int i = 1; i <= 4; ++i) by.Move({500, from + (to - from) * static_cast<float>(i) / 4});
  };
  for (int count : {0, 1, 2, 1'000'000}) {
    cards.InitItems(count);
    swipe(finger, 400, 600);
    swipe(other, 450, 550);
    finger.Release();
    other.Release();
    Seconds(2.5f);
    EXPECT_EQ(Shown().size(), 3u);
    if (count > 0) {
      EXPECT_LT(Shown().front(), count);
    }
    swipe(finger, 600, 400);
    finger.Release();
    cards.InitItems(count);  // in the middle of a step
    EXPECT_EQ(Shown().front(), 0);
  }
  // The list is emptied from inside its own callback, while the click is still being handled. The
  // move must notice this when the callback returns and not set off with the entries it had
  // before.
  cards.onItemSelectedLua = [this](SceneObject*, int, bool selected) {
    if (!selected) cards.InitItems(0);
  };
  cards.OnButtonClicked(ViewMoveType::Positive);
  EXPECT_FALSE(cards.GetMoveFlag()) << "emptied as it set off";
  EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
}

// ---- Pages in a ring

class Ring : public tests::ListWorld {
 protected:
  Ring() {
    auto& eye = Make("eye").Add<engine::Camera>();
    eye.object().tag = "MainCamera";
    eye.object().SetPosition({0, 0, -10});
    for (int i = 0; i < 3; ++i) {
      SceneObject& page = Make("page" + std::to_string(i), &ring.object());
      page.SetPosition(places[i]);
      page.Add<engine::BoxCollider>();
      auto& renderer = page.Add<engine::MeshRenderer>();
      renderer.SetSharedMaterial(std::make_shared<engine::Material>());
      // Each page has a material of its own, so the opacity of one can be read without the others;
      // the page in the centre starts opaque.
      renderer.SharedMaterial()->values.Edit().colors["_Color"].a = i == 0 ? 1 : 0.5f;
    }
    view.object().SetActive(false);
  }
  // A page that is still between two places matches none and adds nothing, so a result with three
  // numbers also proves that all the pages have arrived.
  std::vector<int> Places() {  // at which each page is
    std::vector<int> at;
    for (const SceneObject* page : ring.object().Children()) {
      for (int i = 0; i < 3; ++i) {
        if (engine::Near(page->Position(), places[i])) at.push_back(i);
      }
    }
    return at;
  }
  float Alpha(int page) {
    return ring.object().Child(page).Get<engine::Renderer>()->SharedMaterial()->values->colors.at("_Color").a;
  }

  // Place 0 is the centre and lies nearest to the camera, which stands at z -10; 1 is to the right
  // and 2 to the left.
  const Vector3 places[3] = {{0, 0, -2}, {3, 0, 2}, {-3, 0, 2}};
  pelm::EnhancedScrollView& ring = Make("ring").Add<pelm::EnhancedScrollView>();
  const std::vector<std::string> names{"page0", "page1", "page2"};
  tests::Finger finger;
};

TEST_F(Ring, TurnsByOnePageWithEachPan) {
  std::vector<std::string> heard;
  ring.CenterFunc = [&](SceneObject* page, bool done, int) { heard.push_back(page->name + (done ? "!" : "")); };
  ring.StartSliding(pelm::SlideType::Left);
  EXPECT_TRUE(heard.empty()) << "there is no ring yet";
  ring.InitScroll(names, 1);
  // A page's place is its distance from the chosen one, counted round the ring: with page 1
  // chosen, page 0 is at (0 - 1) mod 3 = 2. centerIndex is 0 although page1 is in the centre, so
  // it is no page number.
  EXPECT_THAT(Places(), ElementsAre(2, 0, 1));
  EXPECT_EQ(ring.centerIndex, 0);
  EXPECT_EQ(Alpha(1), 1);
  // A pan to the right brings in the page from the left, page0, and shifts the others by one
  // place. In the record, "!" marks a call that reported the move as done.
  finger.Drag({300, 500}, {700, 500});
  Seconds(0.5f);
  EXPECT_THAT(Places(), ElementsAre(0, 1, 2));
  EXPECT_EQ(Alpha(0), 1);
  EXPECT_THAT(heard, ElementsAre("page1", "page0!"));

  ring.StartSliding(pelm::SlideType::Left);
  Seconds(0.1f);
  ring.InitScroll(names, 2);
  Seconds(0.5f);
  EXPECT_THAT(Places(), ElementsAre(1, 2, 0)) << "also while it turns";
  // A name without a page leaves the ring unable to slide.
  ring.InitScroll({"page0", "nobody"}, 0);
  EXPECT_FALSE(ring.CanSlide);
}

TEST_F(Ring, TellsOfATapOnThePageInItsCentre) {
  std::vector<std::string> heard;
  ring.ClickFunc = [&](SceneObject* page) { heard.push_back(page->name); };
  ring.InitScroll(names, 0);
  Seconds(0.5f);
  const auto tap = [&](const Vector3& place) {
    // The tap goes through the main camera's projection, so it lands on the page wherever the
    // camera has been placed.
    finger.Tap(Vector2(engine::Camera::Main()->WorldToScreen(place)));
    Seconds(0.3f);
  };
  tap(places[1]);
  EXPECT_TRUE(heard.empty());
  tap(places[0]);
  ring.HideColliders();
  tap(places[0]);
  EXPECT_THAT(heard, ElementsAre("page0"));
}

// ---- Strips and pages

class Views : public tests::ListWorld {
 protected:
  // The view is switched off in the middle of a drag and the finger is lifted while it is
  // inactive, so a control that waits for the end of the drag has to recover by itself.
  void HideUnderFinger() {
    tests::Finger finger;
    finger.Press({500, 500});
    finger.Move({480, 520});
    finger.Move({430, 570});
    view.object().SetActive(false);
    finger.Release();
    view.object().SetActive(true);
  }
};

// Forty items lie 50 apart. The refresh callback counts arrivals: one after the set-up, none while
// the finger holds the strip, and one more each time it has settled with an item at y 500, where
// the anchor is.
TEST_F(Views, AStripComesToRestOnItsAnchor) {
  auto& layout = view.object().Add<pelm::ScrollViewLayout>();
  layout.scroll = view;
  layout.CanLerp = true;
  layout.lerpType = pelm::LerpType::Vertical;
  layout.LayoutParent = content.object();
  layout.itemPrefab = engine::Ref(original);
  layout.anchorObject = Make("anchor", &view.object());
  int arrived = 0;
  layout.SetRefreshFunc([&] { ++arrived; });
  content.SetSizeDelta({300, 2000});
  for (int i = 0; i < 40; ++i) {
    layout.Create([&](SceneObject* item) {
      item->SetActive(true);
      engine::Area::Of(*item)->SetAnchoredPosition({0, static_cast<float>(-50 * i)});
    });
  }
  Seconds(1);
  EXPECT_EQ(arrived, 1);
  tests::Finger finger;
  finger.Press({500, 400});
  for (int y = 420; y <= 520; y += 20) finger.Move({500, static_cast<float>(y)});
  EXPECT_EQ(arrived, 1);
  finger.Release();
  Seconds(6);
  EXPECT_EQ(arrived, 2);
  EXPECT_NEAR(content.object().Child(layout.anchorIndex).Position().y, 500, 1);
  HideUnderFinger();
  Seconds(6);
  EXPECT_EQ(arrived, 3);
  layout.LerpToIndex(20);
  // No frame has passed since the call, so LerpToIndex has to put the item in place at once.
  EXPECT_NEAR(content.object().Child(20).Position().y, 500, 0.1f);
  EXPECT_EQ(layout.getClosestIndex(), 20);
  // An index beyond the 40 items has to be put up with.
  layout.LerpToIndex(99);
}

TEST_F(Views, AViewGlidesToTheNearestPage) {
  auto& bar = Make("bar", &canvas).Add<engine::ScrollBar>();
  view.SetHorizontalBar(bar);
  view.vertical = false;
  content.SetSizeDelta({900, 300});
  auto& pages = view.object().Add<pelm::PageScrollTool>();
  pages.bottomParent = Make("marks", &canvas);
  pages.bottomPrefab = engine::Ref(original);
  std::vector<int> shown;
  pages.OnShowBottomItemLua = [&](SceneObject*, int page, bool is_current) {
    if (is_current) shown.push_back(page);
  };
  pages.InitPages(3);
  Frames(2);
  EXPECT_THAT(shown, ElementsAre(0));
  // Three pages rest at 0, 0.5 and 1, so the borders between them are 0.25 and 0.75. Exactly 0.25
  // still goes back to 0, while 0.26 goes on to 0.5.
  const struct { float released_at, rest; } rows[] = {{0.25f, 0}, {0.26f, 0.5f}, {0.8f, 1}, {0.7f, 0.5f}};
  for (const auto& row : rows) {
    view.SetPosition(engine::kHorizontal, row.released_at);
    Frames(1, 0);
    engine::PointerEvent event;
    event.position = {500, 500};
    // The drag begins and ends at one point, so the position set above is all that decides the
    // page.
    view.OnBeginDrag(event);
    view.OnEndDrag(event);
    Seconds(1);
    EXPECT_NEAR(bar.Value(), row.rest, 1e-4f) << row.released_at;
  }
  HideUnderFinger();
  Seconds(1);
  EXPECT_NEAR(bar.Value(), 0.5f, 1e-4f);
  shown.clear();
  view.SetPosition(engine::kHorizontal, 1);  // a finger brings the last page all the way
  view.OnPointerUp();
  Frames();
  EXPECT_THAT(shown, ElementsAre(2));
  view.SetPosition(engine::kHorizontal, 0.5f);
  view.OnPointerUp();
  Frames();
  shown.clear();
  // OnLeftClick leads to the next page, here from 0.5 to 1, and at the last page it changes
  // nothing and reports nothing.
  pages.OnLeftClick();
  Seconds(1);
  pages.OnLeftClick();  // there are no more
  Seconds(1);
  EXPECT_EQ(bar.Value(), 1);
  pages.OnBottomClick(0);
  // No frame has run since the click on the mark, so the current page is reported at once and not
  // on arrival.
  EXPECT_THAT(shown, ElementsAre(2, 0));
  pages.onInitBottomItemLua = [&](SceneObject*, int page) {
    if (page == 1) pages.onInitBottomItemLua = nullptr, pages.InitPages(4);
  };
  pages.InitPages(3);
  Frames();
  EXPECT_EQ(pages.bottomParent->ChildCount(), 4) << "set up anew meanwhile";
  // The distance between pages is 1 / (count - 1), a half for three pages, and does not exist for
  // a single one. Such counts have to leave the bar at a real number, as NaN would fail the check
  // below.
  for (int count : {1, 0, -1}) {
    pages.InitPages(count);
    pages.OnRightClick();
    view.OnPointerUp();
    Seconds(0.5f);
  }
  EXPECT_NEAR(bar.Value(), 0, 1e-4f);
}

}  // namespace

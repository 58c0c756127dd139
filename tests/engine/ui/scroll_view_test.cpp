/*
 * Checks how a scroll view moves its content by finger, wheel, scroll bar and code, and what it
 * reports while doing so. The fixture hangs a long list by its top edge in a smaller view, so the
 * content's anchored y is the distance scrolled. Positions run the other way: 1 is the top and 0
 * the end. Several tests measure just before they act, since content can go on gliding after a
 * finger has left.
 */
#include "engine/ui/controls/scroll_view.h"

#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/graphics/raw_image.h"
#include "engine/ui/layout/content_fit.h"
#include "engine/ui/layout/line_layout.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::kHorizontal;
using engine::kVertical;
using engine::SceneObject;
using engine::ScrollBar;
using engine::ScrollView;
using engine::Vector2;
using tests::Finger;

/// A view of 200 x 200 around the pixel (500, 500), on a list that is 1000 units long and starts at its top.
class ScrollViews : public tests::World {
 protected:
  ScrollViews() {
    engine::The<engine::Screen>().Resize(1000, 1000);
    canvas.Add<engine::Canvas>();
    view.object().Get<Area>()->SetSize({200, 200});
    view.object().Add<engine::TouchArea>();
    // Anchors and pivot at the top make y grow from 0 at the start to 1000 - 200 = 800 at the end.
    content.SetAnchors({0, 1}, {1, 1});
    content.SetPivot({0.5f, 1});
    content.SetSizeDelta({0, 1000});
    content.SetAnchoredPosition({0, 0});
    view.content = content;
    view.horizontal = false;
    view.on_changed.Add([this](Vector2 position) { heard.push_back(position.y); });
    Frames();
    // Forgets what was reported while the view was set up, so that tests count only their own
    // changes.
    heard.clear();
  }
  float Scrolled() const { return content.AnchoredPosition().y; }

  /// Puts a finger down and moves it so far that the drag begins; from then on the content follows.
  static void Grab(Finger& finger, float y) {
    // These first 10 pixels only start the drag and do not scroll.
    finger.Press({500, y + 10});
    finger.Move({500, y});
  }

  SceneObject& canvas = Make("canvas");
  ScrollView& view = Make("view", &canvas).Add<ScrollView>();
  Area& content = Make("content", &view.object()).Add<Area>();
  std::vector<float> heard;
};

// Five moves of 20 scroll by 100 and are reported five times, the last as 1 - 100 / 800 = 0.875;
// beginning the drag reports nothing. A finger that lands on gliding content stops it, and lifting
// it after a rest gives no new speed.
TEST_F(ScrollViews, FollowTheFingerAndGlideOn) {
  Finger finger;
  Grab(finger, 450);
  for (int y = 470; y <= 550; y += 20) finger.Move({500.f, y * 1.f});
  EXPECT_EQ(content.AnchoredPosition(), Vector2(0, 100));
  EXPECT_EQ(heard.size(), 5u);
  EXPECT_FLOAT_EQ(heard.back(), 1 - 100 / 800.f);
  finger.Release();
  EXPECT_GT(view.Velocity().y, 100);
  float released_at = Scrolled();
  Seconds(0.3f);
  EXPECT_GT(Scrolled(), released_at + 10);
  finger.Press({500, 450});  // holds it
  float held_at = Scrolled();
  Seconds(0.3f);
  EXPECT_EQ(Scrolled(), held_at);
  finger.Release();
  heard.clear();
  Seconds(0.3f);
  EXPECT_TRUE(heard.empty());
}

// Move and lift arrive in the same frame of 0.1 seconds. Of the 100 pixels 10 go into starting the
// drag, so 90 remain, and the speed must still be worked out although no frame came between.
TEST_F(ScrollViews, GlideAfterASwipeInOneSlowFrame) {
  auto& input = The<engine::Input>();
  input.Press(0, {500, 450});
  Frames();
  input.Move(0, {500, 550});
  input.Lift(0);
  Frames(1, 0.1f);
  EXPECT_EQ(Scrolled(), 90) << "from where the drag began";
  Seconds(1);
  EXPECT_GT(Scrolled(), 250);
}

TEST_F(ScrollViews, FollowOneFingerAtATime) {
  Finger first, second(1);
  Grab(first, 450);
  first.Move({500, 470});
  // The second finger is down but has no say, so its move to 560 is ignored. Once the first is
  // lifted it takes over from where it is: moving to 570 adds 10, not 20.
  Grab(second, 550);
  EXPECT_EQ(Scrolled(), 20);
  second.Move({500, 560});
  first.Move({500, 480});
  EXPECT_EQ(Scrolled(), 30);
  first.Release();
  second.Move({500, 570});
  EXPECT_EQ(Scrolled(), 40) << "thumbs take turns";
  second.Release();

  Grab(first, 450);
  Grab(second, 550);
  second.Release();
  const float before = Scrolled();
  first.Move({500, 460});
  first.Move({500, 560});
  EXPECT_GT(Scrolled(), before + 80) << "the first one is still there";

  Grab(second, 450);
  engine::PointerEvent nothing;
  // The event names no finger, yet the drag ends for both, though neither has been lifted. Later
  // moves of either must not start it again.
  view.OnEndDrag(nothing);  // as scripts call it
  view.StopMovement();
  const float left_at = Scrolled();
  for (Finger* finger : {&first, &second, &first}) {
    finger->Move({500, 500});
    finger->Move({500, 400});
  }
  EXPECT_EQ(Scrolled(), left_at) << "nobody takes back what was ended";
}

TEST_F(ScrollViews, StayWhereOthersPutThemUnderAFinger) {
  Finger finger;
  Grab(finger, 450);
  finger.Move({500, 500});
  // The finger has scrolled 50 when code moves the content to 400. Its next pixel adds to that and
  // gives 401, rather than pulling the content back to the finger, and the jump of 350 must not
  // become speed.
  view.SetPosition(kVertical, 0.5f);
  finger.Move({500, 501});
  EXPECT_EQ(Scrolled(), 401);
  finger.Release();
  Seconds(1);
  EXPECT_LT(Scrolled(), 600) << "only the finger's way counts as speed";

  view.SetPosition(kVertical, 1);
  Grab(finger, 550);
  finger.Move({500, 450});
  const float pulled = Scrolled();  // beyond the end
  Grab(finger, 450);
  // The content is taken up where it is. Applying the resistance at the end again to what is
  // already pulled would make it jump.
  finger.Move({500, 449});
  EXPECT_NEAR(Scrolled(), pulled, 1) << "grabbed again before it is back";
}

// Pulling 100 pixels past the top moves the content by less than 60, and after release it springs
// back to exactly position 1. With clamped ends it does not leave 0 at all.
TEST_F(ScrollViews, GiveWayAtTheirEndsAndComeBack) {
  Finger finger;
  Grab(finger, 550);
  finger.Move({500, 450});
  EXPECT_LT(Scrolled(), -10);
  EXPECT_GT(Scrolled(), -60) << "less far than the finger";
  EXPECT_GT(view.Position(kVertical), 1);
  finger.Release();
  Seconds(1);
  EXPECT_NEAR(Scrolled(), 0, 0.01f);
  EXPECT_EQ(view.Position(kVertical), 1);

  view.ends = ScrollView::Ends::Clamped;
  Grab(finger, 550);
  finger.Move({500, 450});
  EXPECT_NEAR(Scrolled(), 0, 0.01f);
}

TEST_F(ScrollViews, AreInStepWithTheirBars) {
  auto& bar = Make("bar", &canvas).Add<ScrollBar>();
  // Upwards, so that the bar's value 1 is the top, as it is for the view's position.
  bar.SetDirection(engine::Direction::Up);
  view.SetVerticalBar(bar);
  EXPECT_EQ(bar.Value(), 1);
  EXPECT_FLOAT_EQ(bar.Size(), 0.2f);
  bar.SetValue(0.5f);
  EXPECT_EQ(Scrolled(), 400);
  view.SetPosition(kVertical, 0);
  EXPECT_EQ(Scrolled(), 800);
  EXPECT_EQ(bar.Value(), 0);
  Frames();
  // Bar and code both moved the view within one frame, but only the last position is reported.
  EXPECT_EQ(heard, std::vector<float>{0});
  content.SetAnchoredPosition({0, 200});  // whoever moves it
  Frames();
  EXPECT_FLOAT_EQ(bar.Value(), 0.75f);

  Finger finger;  // beyond the end, where a list may ask for more
  view.SetPosition(kVertical, 1);
  Grab(finger, 550);
  // Beyond the end the value cannot pass 1, so the handle shrinks instead, below its usual 200 /
  // 1000.
  finger.Move({500, 500});
  EXPECT_EQ(bar.Value(), 1);
  EXPECT_LT(bar.Size(), 0.2f);
}

TEST_F(ScrollViews, TakeShortContentForItsEnds) {
  auto& bar = Make("bar", &canvas).Add<ScrollBar>();
  view.SetVerticalBar(bar);
  // 50 units in a view of 200 leave nothing to scroll, so the position can only be one end or the
  // other, depending on which way the finger pulls.
  content.SetSizeDelta({0, 50});
  view.SetPosition(kVertical, 1);
  Frames();
  EXPECT_EQ(Scrolled(), 0);
  EXPECT_EQ(bar.Size(), 1);
  Finger finger;
  Grab(finger, 550);
  finger.Move({500, 500});
  EXPECT_EQ(bar.Value(), 1) << "pulled down, for what comes before";
  finger.Move({500, 590});
  EXPECT_EQ(bar.Value(), 0) << "pushed up, for what comes next";
}

TEST_F(ScrollViews, AreDraggedByWhatIsInThem) {
  int clicks = 0;
  auto& button = Make("button", &content.object()).Add<engine::Button>();
  // The list's top is at pixel 600 and its middle at 100, so 400 above that puts the button at
  // (500, 500), under the finger.
  button.object().Add<engine::TouchArea>().area().SetAnchoredPosition({0, 400});
  button.on_click.Add([&] { ++clicks; });
  Finger finger;
  finger.Drag({500, 500}, {500, 540});
  EXPECT_GE(Scrolled(), 20);
  EXPECT_EQ(clicks, 0);
  view.SetPosition(kVertical, 1);
  finger.Tap({500, 500});
  EXPECT_EQ(clicks, 1);

  // A field handles drags of its own to select text, but this one is not being edited and must
  // leave the drag to the view.
  auto& field = button.object().Add<engine::InputField>();
  field.SetText("Ahoy");
  finger.Drag({500, 500}, {500, 540});
  EXPECT_GE(Scrolled(), 20);
}

TEST_F(ScrollViews, KnowContentThatGrewInTheSameFrame) {
  content.object().Add<engine::VerticalLayout>();
  content.object().Add<engine::ContentFit>().SetHeight(true);
  Frames();
  for (int i = 0; i < 4; ++i) Make("item", &content.object()).Add<Area>().SetSize({100, 100});
  // No frame has passed since the items were added. The view has to bring the layout up to date
  // first, to know that the content is 400 high and ends at 400 - 200 = 200.
  view.SetPosition(kVertical, 0);
  EXPECT_EQ(Scrolled(), 200);
}

TEST_F(ScrollViews, TurnWithTheWheel) {
  // The wheel turns what lies under the mouse, so the mouse has to be over the view first. Each
  // step is worth 40 units; nine steps back would lead to -280, but the wheel stops at the end.
  engine::The<engine::Input>().Move(engine::Input::kMouse, {500, 500});
  Frames();
  engine::The<engine::Input>().TurnWheel({0, -2});
  Frames();
  EXPECT_EQ(Scrolled(), 80);
  engine::The<engine::Input>().TurnWheel({0, 9});
  Frames();
  EXPECT_EQ(Scrolled(), 0);
}

}  // namespace

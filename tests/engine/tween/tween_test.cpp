/*
 * Checks the easing curves and the tweens that apply them to objects over time. A tween starts
 * when it is made, moves on with the frames, and ends by arriving, by being stopped, or with the
 * object it belongs to. What Then was given runs when it arrives and not in the other cases, while
 * a routine that awaits the tween goes on either way. Frames of 0.25 seconds keep the expected
 * values exact.
 */
#include "engine/tween/tween.h"

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "engine/ui/canvas_group.h"
#include "tests/support/world.h"

namespace engine {
namespace {

class TweenTest : public tests::World {};

TEST(EaseTest, EveryKindLeadsFromStartToEnd) {
  for (int ease = 0; ease <= static_cast<int>(Ease::InOutElastic); ++ease) {
    // The exponential curves start from a power of two, about 0.00098, and not from zero; hence
    // the slack.
    float slack = ease >= static_cast<int>(Ease::InExpo) && ease <= static_cast<int>(Ease::InOutExpo) ? 1 / 1000.0f : 0;
    EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0), 0, slack + 1e-6f) << ease;
    EXPECT_NEAR(Eased(static_cast<Ease>(ease), 1), 1, slack + 1e-6f) << ease;
    float before = 0;
    // In steps of a thousandth even the steep curves change by less than 0.05, so a larger
    // difference means a gap between two pieces.
    for (float t = 0; t < 1; t += 0.001f) {  // without a jump where the pieces of a curve meet
      float now = Eased(static_cast<Ease>(ease), t);
      EXPECT_NEAR(now, before, 0.05f) << ease << " at " << t;
      before = now;
    }
  }
}

TEST(EaseTest, GoesItsOwnWay) {
  // The values follow from the formulas: OutCubic at 0.5 is 1 - 0.5³ = 0.875, InOutQuart at 0.25
  // is 8 * 0.25⁴ = 0.03125. Kind 22 returns the part unchanged.
  struct {
    Ease ease;
    float part, want;
  } rows[] = {
      {Ease::InQuad, 0.5f, 0.25f},         {Ease::OutCubic, 0.5f, 0.875f},      {Ease::InOutQuart, 0.25f, 0.03125f},
      {Ease::InSine, 0.5f, 0.2928932f},    {Ease::OutExpo, 0.5f, 0.96875f},     {Ease::InCirc, 0.6f, 0.2f},
      {Ease::OutBounce, 0.5f, 0.765625f},  {Ease::OutBack, 0.5f, 1.0876975f},   {Ease::InOutBack, 0.25f, -0.0996818f},
      {Ease::InOutElastic, 0.6f, 1.0625f}, {static_cast<Ease>(22), 0.3f, 0.3f}, {Ease::Spring, 0.5f, 1.0510158f},
  };
  for (const auto& row : rows) EXPECT_NEAR(Eased(row.ease, row.part), row.want, 1e-5f) << static_cast<int>(row.ease);
}

TEST_F(TweenTest, MovesEvenlyAndTellsOnceWhenItArrives) {
  SceneObject& door = Make("Door");
  int arrived = 0;
  Tween tween = MoveTo(door, {0, 4, 0}, 1).Then([&] { ++arrived; });
  Frames(2, 0.25f);
  EXPECT_EQ(door.Position(), Vector3(0, 2, 0));
  door.SetActive(false);  // goes on all the same
  Frames(1, 0.25f);
  EXPECT_FALSE(tween.IsDone());
  // Two frames more than needed: the door must stop at 4, and the callback must not run again.
  Frames(3, 0.25f);
  EXPECT_EQ(door.Position(), Vector3(0, 4, 0));
  EXPECT_TRUE(tween.IsDone());
  EXPECT_EQ(arrived, 1);
}

TEST_F(TweenTest, EndsWithItsObjectOrWhenItIsStopped) {
  SceneObject& card = Make("Card");
  Ref<CanvasGroup> group = card.Add<CanvasGroup>();
  int arrived = 0;
  Tween fade = FadeTo(*group, 0, 1).Then([&] { ++arrived; });
  // Bound to the group like the fade, so both end when the group is destroyed after 0.25 seconds,
  // and neither counts as arrived.
  CallLater(*group, 0.75f, [&] { ++arrived; });
  Tween move = MoveTo(card, kUp, 1).Then([&] { ++arrived; });
  Frames(1, 0.25f);
  EXPECT_FLOAT_EQ(group->alpha, 0.75f);
  move.Stop();
  group->Destroy();
  Frames(8, 0.25f);
  EXPECT_TRUE(fade.IsDone());
  // The move was stopped after a quarter of its way and stays there, without going back or jumping
  // to its end.
  EXPECT_EQ(card.Position(), Vector3(0, 0.25f, 0));
  const auto held = std::make_shared<int>();
  const Tween last = The<engine::Tweens>()
                         .Start(card, 0.1f,
                                [&card, held](float part) {
                                  // The last step destroys the object the tween belongs to. Then
                                  // must not be called after that, though the part has reached 1.
                                  if (part == 1) card.DestroyNow();
                                })
                         .Then([&] { ++arrived; });
  Frames(2, 0.25f);
  EXPECT_EQ(arrived, 0);
  // The handle in last still exists, but the function with its share of held has been released,
  // which leaves the one owner here.
  EXPECT_EQ(held.use_count(), 1) << "who keeps a tween that has ended keeps nothing else";
}

// The story is held by reference and must outlive the routine. The card is a Ref, so the routine
// can tell that it is gone.
Routine Show(Ref<SceneObject> card, std::string& story) {
  co_await ScaleTo(*card, kZero, 0.5f).With(Ease::OutBack);
  story += "small ";
  Tween way = MoveTo(*card, kUp, 10);
  CallLater(*card, 0.5f, [card] { card->Destroy(); });
  // The way would take 10 seconds, but the card is destroyed after 0.5. The wait must end then, or
  // the story would stop at "small".
  co_await way;
  story += card ? "there" : "gone";
}

TEST_F(TweenTest, StopsWithTheRoutineThatAwaitsIt) {
  SceneObject& card = Make("Card");
  std::string story;
  auto& player = Make("Player").Add<Behaviour>();
  player.StartRoutine(Show(card, story));
  Frames(1, 0.25f);
  const Vector3 scale = card.LocalScale();
  // Ends the routine in the middle of its wait. The card itself is still active, yet its scaling
  // stops, because the tween was awaited by that routine.
  player.object().SetActive(false);
  Frames(4, 0.25f);
  EXPECT_EQ(card.LocalScale(), scale);
  EXPECT_EQ(story, "");
}

TEST_F(TweenTest, ARoutineWaitsForItInEveryCase) {
  std::string story;
  // Started without an object of its own, so the routine lives on when the card is destroyed.
  The<Routines>().Start(Show(Make("Card"), story));
  Frames(2, 0.25f);
  EXPECT_EQ(story, "small ");
  Frames(3, 0.25f);
  EXPECT_EQ(story, "small gone");
}

TEST_F(TweenTest, UnscaledOnesGoOnWhileTheGameIsHalted) {
  SceneObject& hand = Make("Hand");
  float game = 0, real = 0;
  // With game time halted, the first change stays at 0. The unscaled one has done half of its
  // second after two frames: 5 of 10.
  The<Clock>().SetTimeScale(0);
  Change(hand, 0.0f, 10.0f, 1, [&](float now) { game = now; });
  Change(hand, 0.0f, 10.0f, 1, [&](float now) { real = now; }).Unscaled();
  Frames(2, 0.25f);
  EXPECT_EQ(game, 0);
  EXPECT_EQ(real, 5);
}

}  // namespace
}  // namespace engine

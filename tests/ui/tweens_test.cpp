/*
 * Runs tweens on one shared object and checks the values they reach, when they stop and whom they
 * tell. A tween comes from its kind's Begin and is then led in one of two ways: frames let time
 * pass, or Sample puts it at a chosen factor without any time. The first tests cover timing,
 * repetition and listeners with a plain number; those after them check what each kind writes to
 * its object or control. The last ones start tweens through pointer events and from Lua. Begin
 * takes up a tween that is already on the object, so settings and listeners can carry over from
 * one call to the next.
 */
#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_element.h"
#include "script/panels/panel_manager.h"
#include "tests/support/script_world.h"
#include "ui/tween/control_tweens.h"
#include "ui/tween/flight_tweens.h"
#include "ui/tween/path_tweens.h"
#include "ui/tween/transform_tweens.h"
#include "ui/tween/u_button_scale.h"
#include "ui/tween/u_play_tween.h"
#include "ui/tween/u_tween_shake.h"
#include "ui/tween/value_tweens.h"

namespace {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using pelm::uTweener;
using testing::ElementsAre;

class Tweens : public tests::World {
 protected:
  // A second call gives back the same component as long as its tweenGroup is unchanged, so a
  // reference from an earlier call may well be the tween that is now starting over.
  pelm::uTweenFloat& Begin(float from, float to, float duration, float delay = 0) {
    return pelm::uTweenFloat::Begin(object, from, to, duration, delay);
  }
  SceneObject& object = Make("object");
};

TEST_F(Tweens, RunFromStartToEndAndTellIt) {
  auto& tween = Begin(10, 20, 1, 0.5f);
  int told = 0;
  tween.AddOnFinished([&] { ++told; });
  std::vector<float> values;
  tween.onUpdate = [&] { values.push_back(tween.Value()); };
  EXPECT_EQ(tween.Value(), 10);
  // Four frames of 0.125 make up the delay of 0.5, during which no update is heard. The next two
  // of 0.25 lead to about the middle, 15, and the last four go well past the end, which still has
  // to be told just once.
  Frames(4, 0.125f);
  EXPECT_TRUE(values.empty());
  Frames(2, 0.25f);
  EXPECT_NEAR(values.back(), 15, 1.3f);
  Frames(4, 0.25f);
  EXPECT_EQ(values.back(), 20);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(tween.IsEnabled());
  EXPECT_EQ(&Begin(0, 1, 1), &tween) << "begins anew";
  tween.tweenGroup = 3;
  EXPECT_NE(&Begin(0, 1, 1), &tween);

  // Without any duration the end value is there as soon as Begin returns, with no frame needed.
  auto& at_once = Begin(0, 7, 0);
  EXPECT_EQ(at_once.Value(), 7);
  EXPECT_FALSE(at_once.IsEnabled());
}

TEST_F(Tweens, RepeatAndTurnAround) {
  const struct {
    uTweener::Style style;
    bool forward;
    float seconds, factor;
    bool goes_on;
  } rows[] = {
      {uTweener::Style::Once, true, 2.3f, 1, false},        {uTweener::Style::Once, false, 0.6f, 0, false},
      {uTweener::Style::Loop, true, 1.8f, 0.3f, true},      {uTweener::Style::PingPong, true, 1.8f, 0.7f, true},
      {uTweener::Style::PingPong, false, 0.8f, 0.3f, true}, {uTweener::Style::Loop, false, 0.7f, -0.2f, true},
  };
  for (const auto& row : rows) {
    // This is the same tween in each row. Begin has to make it run forward again after a reversed
    // row, while the style is set anew by the row itself.
    auto& tween = Begin(0, 1, 1);
    // A frame without time lets the tween start before its factor is changed by hand.
    Frames(1, 0);
    tween.style = row.style;
    tween.SetFactor(0.5f);
    if (!row.forward) tween.PlayReverse();
    Frames(1, row.seconds);
    EXPECT_NEAR(tween.Factor(), row.factor, 1e-5f) << row.seconds;
    EXPECT_EQ(tween.IsEnabled(), row.goes_on) << row.seconds;
  }
}

TEST_F(Tweens, EndWhereTheyWereHeadingWithoutAnyTime) {
  for (bool forward : {true, false}) {
    auto& tween = Begin(1, 2, 1);
    Frames(1, 0);
    tween.duration = 0;
    tween.Play(forward);
    EXPECT_EQ(tween.Value(), forward ? 2 : 1);
    EXPECT_FALSE(tween.IsEnabled());
  }
}

// A listener may throw, play the tween again or destroy its object. The exception is logged, and
// uTweener::current has to be empty afterwards in each case, or it would refer to a tween that has
// finished or is gone.
TEST_F(Tweens, SurviveWhatIsDoneAtTheirEnd) {
  auto& tween = Begin(0, 1, 0.1f);
  int told = 0;
  tween.SetActionOnFinished([&] {
    ++told;
    EXPECT_EQ(uTweener::current, &tween);
    if (told == 1) throw std::runtime_error("a listener's mistake");
    tween.duration = 0;
    tween.Play(true);  // ends again within
  });
  Frames(2, 0.2f);
  ExpectLogged("a listener's mistake");
  EXPECT_FALSE(uTweener::current);
  // The listener stays on the tween when it begins anew, so it runs a second time. The end it
  // brings about from within does not call it again, which is why the count stops at 2.
  Begin(0, 1, 0.1f);
  Frames(2, 0.2f);
  EXPECT_EQ(told, 2);

  auto& last = Begin(0, 1, 0.1f);
  last.SetActionOnFinished([&] { object.DestroyNow(); });
  Frames(3, 0.2f);
  EXPECT_FALSE(uTweener::current);
}

TEST_F(Tweens, FollowTheGamesTimeIfTheyAreTold) {
  auto& tween = Begin(0, 1, 1);
  tween.ignoreTimeScale = false;
  engine::The<engine::Clock>().SetTimeScale(0);
  Frames(30);
  EXPECT_EQ(tween.Value(), 0);
  // The clock is shared, so its scale is put back. The check above is an EXPECT, which lets the
  // test reach this line even if it fails.
  engine::The<engine::Clock>().SetTimeScale(1);
}

TEST_F(Tweens, GoByTheirCurve) {
  const struct {
    const char* ease;
    // The squares explain the numbers: 0.5 * 0.5 = 0.25 easing in, and 1 - 0.25 = 0.75 easing out.
    float at_half;
  } rows[] = {{"linear", 0.5f}, {"easeInQuad", 0.25f}, {"easeOutQuad", 0.75f}, {"punch", 0.5f}, {"none", 0.5f}};
  for (const auto& row : rows) {
    auto& tween = Begin(0, 1, 1);
    SetField(tween, "method", row.ease);
    tween.Sample(0.5f, false);
    EXPECT_FLOAT_EQ(tween.Value(), row.at_half) << row.ease;
  }
}

// ---- What each kind leads. All run from 0 to 1 in a second; a sample half-way shows it.

class TweenKinds : public Tweens {
 protected:
  // Kind has to be named, the rest is deduced. Both ends must have the same type, hence the 0.0f
  // and the spelled-out vectors in the calls. The sample is taken before the tween is returned, so
  // a setting changed on the result needs another Sample to show.
  template <class Kind, class On, class T>
  Kind& Half(On& on, T from, T to) {
    Kind& tween = Kind::Begin(on, from, to);
    tween.Sample(0.5f, false);
    return tween;
  }
};

TEST_F(TweenKinds, MoveTurnAndScale) {
  // The parent is moved away from the origin so that local and world positions differ: the same
  // world position needs a local x of -98.
  object.SetPosition({100, 0, 0});
  SceneObject& child = Make("child", &object);
  Half<pelm::uTweenLocalPosition>(child, Vector3(0, 0, 0), Vector3(4, 6, 8));
  EXPECT_EQ(child.LocalPosition(), Vector3(2, 3, 4));
  Half<pelm::uTweenWorldPosition>(child, Vector3(0, 0, 0), Vector3(4, 6, 8));
  EXPECT_EQ(child.Position(), Vector3(2, 3, 4));
  Half<pelm::uTweenScale>(child, Vector3(1, 1, 1), Vector3(3, 3, 3));
  EXPECT_EQ(child.LocalScale(), Vector3(2, 2, 2));
  auto& turn = Half<pelm::uTweenRotation>(child, Vector3(0, 0, 0), Vector3(0, 0, 90));
  EXPECT_NEAR(child.LocalEuler().z, 45, 0.01f);
  // OutBack is past its end at 0.8 before it swings back; a rotation has to stop at its target
  // instead of following.
  turn.method = static_cast<pelm::EaseType>(engine::Ease::OutBack);
  turn.Sample(0.8f, false);
  EXPECT_NEAR(child.LocalEuler().z, 90, 0.01f) << "and no further";

  auto& area = object.Add<engine::Area>();
  // On an object with an Area this kind moves the anchored position, of which x and y are checked.
  Half<pelm::uTweenPosition>(object, Vector3(0, 0, 9), Vector3(10, 20, 30));
  EXPECT_EQ(area.AnchoredPosition(), Vector2(5, 10));
  Half<pelm::uTweenRect>(area, Vector2(0, 0), Vector2(10, 20));
  EXPECT_EQ(area.SizeDelta(), Vector2(5, 10));
}

// The start is read once, at Begin, while the target is followed: after both have moved, the
// middle lies between (10, 0) and (20, 20), which is (15, 10). When the target is destroyed, the
// object stays where it was.
TEST_F(TweenKinds, FlyToWhatMoves) {
  SceneObject &from = Make("from"), &to = Make("to");
  from.SetPosition({10, 0, 0});
  auto& flight = pelm::uTweenGameObjectTranslate::Begin(object, from, to);
  EXPECT_EQ(object.Position(), Vector3(10, 0, 0));
  from.SetPosition({99, 0, 0});
  to.SetPosition({20, 20, 0});
  flight.Sample(0.5f, false);
  EXPECT_EQ(object.Position(), Vector3(15, 10, 0));
  to.DestroyNow();
  flight.Sample(1, true);
  EXPECT_EQ(object.Position(), Vector3(15, 10, 0));

  SceneObject& head = Make("sailor");
  auto& eye = Make("eye").Add<engine::Camera>();
  eye.object().tag = "MainCamera";
  eye.object().SetPosition({0, 1, -10});
  head.SetPosition({2, 0, 0});
  // With no duration the flight is over at once. The object is seen by the UI camera and the head
  // by the main one, so the two can only be compared on the screen; the point aimed at lies 1
  // above the head.
  pelm::uTweenGameObject::Begin(object, from, head, 0);
  const Vector3 seen = pelm::PanelManager::UICamera()->WorldToScreen(object.Position());
  EXPECT_LT(glm::distance(seen, eye.WorldToScreen({2, 1, 0})), 0.1f) << "over its head on the screen";
}

TEST_F(TweenKinds, FollowPaths) {
  auto& path = object.Add<pelm::uTweenPath>();
  path.path = {{0, 0, 0}, {1, 0, 0}, {2, 0, 0}};
  Frames(1, 0);
  for (float value : {0.0f, 0.5f, 1.0f}) {
    path.SetValue(value);
    EXPECT_TRUE(engine::Near(object.LocalPosition(), Vector3(2 * value, 0, 0)));
  }
  // A path whose first and last points are equal is closed, so its leading control point is the
  // last but one, (0, 1, 0), and the curve runs smoothly through the join.
  EXPECT_EQ(pelm::uTweenPath::BuildCRSplinePath({{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, 0, 0}}).front(),
            Vector3(0, 1, 0));

  auto& curve = pelm::uTweenBezier::Begin(object, false);
  curve.Sample(0.5f, false);  // there is no path yet
  curve.SetPath({{0, 0, 0}, {2, 4, 0}, {4, 0, 0}});
  curve.Sample(0.5f, false);
  // Three points make a quadratic curve: a quarter of each end and half of the middle point give y
  // = 0.5 * 4 = 2.
  EXPECT_EQ(object.LocalPosition(), Vector3(2, 2, 0));
  curve.method = static_cast<pelm::EaseType>(engine::Ease::OutBack);
  curve.Sample(0.9f, false);
  EXPECT_EQ(object.LocalPosition(), Vector3(4, 0, 0));
}

// The offset differs from call to call, so it is sampled many times and checked by its bounds: at
// most the amplitude of 3 from the rest at x 5. Once the time is up the object has to be back
// exactly where it was.
TEST_F(TweenKinds, ShakeAroundTheRest) {
  object.SetPosition({5, 5, 0});
  auto& shake = pelm::uTweenShake::Begin(object, {3, 0, 0});
  float farthest = 0;
  for (int i = 0; i < 50; ++i) {
    shake.Sample(0, false);
    farthest = std::max(farthest, std::abs(object.Position().x - 5));
  }
  EXPECT_GT(farthest, 1);
  EXPECT_LE(farthest, 3);
  Seconds(1.1f);
  EXPECT_EQ(object.Position(), Vector3(5, 5, 0));
}

TEST_F(TweenKinds, ChangeWhatControlsShow) {
  auto& text = Make("text").Add<engine::Text>();
  Half<pelm::uTweenText>(text, 0.0f, 0.5f).digits = 1;
  // The digits were set after the sample inside Half, so the text has to be written again: 0.25
  // with one digit.
  text.object().Get<uTweener>()->Sample(0.5f, false);
  EXPECT_EQ(text.GetText(), "0.2") << "halves go to the even neighbour";
  Half<pelm::uTweenText>(text, 50'000'000.0f, 1'234'567.0f).Sample(1, true);
  EXPECT_EQ(text.GetText(), "1234567");
  auto& word = Half<pelm::uTweenTextWord>(text, 0.0f, 9.0f);
  // The emoji takes several bytes in UTF-8 and has to appear whole or not at all. A factor that is
  // no number shows nothing.
  word.ShowWord = "ab😀c";
  const std::pair<float, const char*> steps[] = {{0, ""},       {0.1f, "a"}, {0.3f, "ab"},
                                                 {0.4f, "ab😀"}, {1, "ab😀c"}, {NAN, ""}};
  for (const auto& [factor, shown] : steps) {
    word.Sample(factor, false);
    EXPECT_EQ(text.GetText(), shown);
  }
  auto& image = Make("image").Add<engine::Image>();
  Half<pelm::uTweenImage>(image, 0.0f, 0.5f);
  EXPECT_EQ(image.FillAmount(), 0.25f);
  auto& element = object.Add<engine::LayoutElement>();
  Half<pelm::uTweenLayoutElement>(object, 0.0f, 50.0f);
  // The tween leads the preferred height alone; the width keeps its -1.
  EXPECT_EQ(element.Preferred(), Vector2(-1, 25));

  auto& slider = Make("slider").Add<engine::Slider>();
  auto& slide = Half<pelm::uTweenSlider>(slider, 3.0f, 4.0f);
  // The slider shows the part beyond the whole number: 3.5 fills half of it. At exactly 4 that
  // part could be read as full or empty, and NeedCarry decides: 0 if it carries, 1 if not.
  EXPECT_EQ(slider.Value(), 0.5f);
  for (bool carries : {false, true}) {
    slide.NeedCarry = carries;
    slide.Sample(1, true);
    EXPECT_EQ(slider.Value(), carries ? 0 : 1);
  }
  auto& down = Half<pelm::uTweenSliderExt>(slider, 0.0f, 1.0f);
  down.transpose = true;
  down.Sample(0.25f, false);
  // Transposed, the slider runs backwards: 1 - 0.25.
  EXPECT_EQ(slider.Value(), 0.75f);

  auto& bar = Make("bar").Add<engine::ScrollBar>();
  auto& grow = Half<pelm::uTweenScrollbar>(bar, 0.0f, 3.0f);
  // Half-way to 3 is 1.5, and its fraction goes to the size of the bar, while the tween's own
  // Value() stays 0.
  EXPECT_EQ(bar.Size(), 0.5f);
  EXPECT_EQ(grow.Value(), 0);
  bar.DestroyNow();
  grow.Sample(1, false);
  ExpectLogged("can't find 'Scrollbar'");
}

TEST_F(TweenKinds, ColourAndFade) {
  auto& image = object.Add<engine::Image>();
  auto& child = Make("child", &object).Add<engine::Image>();
  auto& color = object.Add<pelm::uTweenColor>();
  // Set before Half, whose Begin takes up this same component and so already colours the child
  // with its first sample.
  color.includeChildren = true;
  Half<pelm::uTweenColor>(object, engine::Color(0, 0, 0, 1), engine::Color(1, 1, 1, 1));
  EXPECT_EQ(image.GetColor(), engine::Color(0.5f, 0.5f, 0.5f, 1));
  EXPECT_EQ(child.GetColor(), image.GetColor());

  auto& group = object.Add<engine::CanvasGroup>();
  auto& fade = Half<pelm::uTweenAlpha>(object, 0.0f, 1.0f);
  EXPECT_EQ(image.GetColor().a, 0.5f) << "until the tween has started";
  EXPECT_EQ(group.alpha, 1);
  // The start is what makes the tween lead the group; until then it wrote the image's own alpha.
  Frames(1, 0);
  fade.Sample(0.25f, false);
  EXPECT_EQ(group.alpha, 0.25f);
}

// ---- Fingers and scripts

TEST_F(Tweens, AreStartedByAFinger) {
  engine::PointerEvent event;
  auto& button = object.Add<pelm::uButtonScale>();
  auto& play = object.Add<pelm::uPlayTween>();
  auto& tween = Begin(0, 1, 0.2f);
  tween.SetEnabled(false);
  tween.tweenGroup = 2;
  // Both groups have to agree for the click to find this tween.
  play.tweenGroup = 2;
  play.playDirection = uTweener::Direction::Toggle;
  Frames();
  button.OnPointerEnter(event);
  Seconds(0.3f);
  EXPECT_TRUE(engine::Near(object.LocalScale(), button.enter));
  button.OnPointerExit(event);
  Seconds(0.3f);
  EXPECT_TRUE(engine::Near(object.LocalScale(), engine::kOne));
  button.OnPointerEnter(event);
  Seconds(0.1f);
  // The pointer is lost while the button is still growing, and it has to shrink back just as it
  // does after an exit.
  button.OnPointerLost(event);
  Seconds(0.3f);
  EXPECT_TRUE(engine::Near(object.LocalScale(), engine::kOne)) << "its panel was closed";

  play.OnPointerDown(event);
  EXPECT_FALSE(tween.IsEnabled());
  // Toggle turns the direction with each click: the first runs to 1, the second back to 0.
  for (float end : {1.0f, 0.0f}) {
    play.OnPointerClick(event);
    Seconds(0.3f);
    EXPECT_EQ(tween.Value(), end);
  }
}

class ScriptedTweens : public tests::ScriptWorld {};

TEST_F(ScriptedTweens, AreBegunAndHeardByScripts) {
  Make("card").Add<engine::Area>();
  // card and heard are globals, since the later chunks read them. The removed listener adds
  // nothing, and the action set last is called after the added one without replacing it, which
  // gives "end " followed by the final x, 10.
  Run(R"(
    card, heard = Engine.Scenes.Find('card'), ''
    local V = Engine.Vector3
    local tween = uTools.uTweenLocalPosition.Begin(card, V.New(0, 0, 0), V.New(10, 0, 0), 0.5, 0)
    tween.method = uTools.EaseType.easeOutQuad
    forget = function() heard = heard .. 'no' end
    tween:AddOnFinished(function() heard = heard .. 'end ' end)
    tween:AddOnFinished(forget)
    tween:RemoveOnFinished(forget)
    tween:SetActionOnFinished(function() heard = heard .. tween.value.x end)
    uTools.uTweenRect.Begin(card:Get('Area'), Engine.Vector2.New(0, 0), Engine.Vector2.New(8, 8), 0.5, 0)
  )");
  Seconds(1);
  EXPECT_EQ(Run("return heard").As<std::string>(), "end 10");
  EXPECT_EQ(Run("return card:Get('Area').sizeDelta").As<Vector2>(), Vector2(8, 8));
  // The tween has already ended, so playing it has to start it again and reach its new listener.
  Run("card:Get('uTweenRect'):SetOnFinished(function() heard = 'other' end) card:Get('uTweenRect'):Play(true, true)");
  Seconds(1);
  EXPECT_EQ(Run("return heard").As<std::string>(), "other");
}

}  // namespace

/*
 * Moves content behind a view by finger, wheel, bar, code or its own momentum, and measures each
 * axis afresh through Along. A finger's drag goes through OnDrag, which adds up where the finger
 * has pulled the content and lets WayBack and GiveWay decide how much of that is shown. LateUpdate
 * then turns the distance dragged into velocity, or lets the content glide when nobody holds it,
 * and raises on_changed if anything differs from the last report. Bars are written by ShowInBars
 * and heard in SetBar, with is_showing_ keeping the two from answering each other.
 */
#include "engine/ui/controls/scroll_view.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/layout/layout.h"

namespace engine {

static constexpr float kAlmostNothing = 0.01f;  // units that nobody sees

const Area& ScrollView::View() const { return viewport ? *viewport : Area::On(object()); }

ScrollView::Stretch ScrollView::Along(Axis axis) const {
  Rect view = View().GetRect(), rect = content->GetRect();
  Stretch along;
  along.view_start = axis == kHorizontal ? view.x : view.y;
  along.view_length = View().Size()[axis];
  float scale = content->object().LocalScale()[axis];
  along.start = content->object().LocalPosition()[axis] + (axis == kHorizontal ? rect.x : rect.y) * scale;
  along.length = content->Size()[axis] * scale;
  // Short content is padded to the view's length, split by its pivot. With 60 units in a view of
  // 100, a pivot of 1 puts all 40 before the start, and 0 puts them after the end. Nothing is
  // hidden then, so the content rests where its pivot says.
  if (float missing = along.view_length - along.length; missing > 0) {
    along.start -= missing * content->Pivot()[axis];
    along.length = along.view_length;
  }
  return along;
}

float ScrollView::Position(Axis axis) const {
  if (!content) return 0;
  Stretch along = Along(axis);
  float passed = along.view_start - along.start, hidden = along.Hidden();
  // With nothing hidden there is no length to divide by, so the answer is one end or the other.
  if (hidden < kAlmostNothing) return passed > kAlmostNothing ? 1 : 0;
  if (std::abs(passed) < kAlmostNothing) return 0;  // exactly, so that one can ask whether an end is reached
  if (std::abs(passed - hidden) < kAlmostNothing) return 1;
  return passed / hidden;
}

void ScrollView::SetPosition(Axis axis, float position) {
  if (!content) return;
  The<Layout>().Run();  // the content may be about to grow
  Stretch along = Along(axis);
  Vector2 place = content->AnchoredPosition();
  // The start belongs at view_start less the hidden part times the position. For a view of 100 at
  // 0 and content of 300 that starts at -50, position 0.5 moves it by -50, to -100. The position
  // isn't clamped, and an axis that is switched off for dragging can still be set here.
  place[axis] += along.view_start - position * along.Hidden() - along.start;
  // Otherwise the next Glide would carry the content away from the place just set.
  velocity_[axis] = 0;
  content->SetAnchoredPosition(place);
  ShowInBars();
}

Vector2 ScrollView::WayBack(Vector2 move) const {
  Vector2 way{0, 0};
  if (ends == Ends::Open) return way;
  for (Axis axis : {kHorizontal, kVertical}) {
    Stretch along = Along(axis);
    // How far the view's start would lie inside the content after the move. Below 0 there is a gap
    // at the start, above Hidden() one at the end. With 200 hidden, -30 gives a way of -30 and 220
    // gives 20; adding the way closes the gap.
    float passed = along.view_start - along.start - move[axis];
    if (passed < 0) way[axis] = passed;
    if (passed > along.Hidden()) way[axis] = passed - along.Hidden();
  }
  return way;
}

void ScrollView::MoveTo(Vector2 content_position) {
  Vector2 place = content->AnchoredPosition();
  if (horizontal) place.x = content_position.x;
  if (vertical) place.y = content_position.y;
  if (place == content->AnchoredPosition()) return;
  content->SetAnchoredPosition(place);
  ShowInBars();
}

// ---- Dragging

/// How far content gives way that is pulled beyond its end: less and less, and never as far as the view is long.
static float GiveWay(float pulled, float view_length) {
  if (view_length <= 0) return 0;
  return std::copysign((1 - 1 / (std::abs(pulled) * 0.55f / view_length + 1)) * view_length, pulled);
}

/// How far it was pulled to give way so far.
static float PullFor(float way, float view_length) {
  if (view_length <= 0) return 0;
  // The cap keeps the divisor below from reaching zero when the content is a whole view length or
  // more beyond its end.
  const float part = std::min(std::abs(way) / view_length, 0.99f);
  return std::copysign((1 / (1 - part) - 1) / 0.55f * view_length, way);
}

Vector2 ScrollView::PulledTo() const {
  Vector2 place = content->AnchoredPosition();
  if (ends != Ends::Elastic) return place;
  const Vector2 back = WayBack({0, 0});
  // From the place to the end, then out again by the full pull. Content that is seen about 35
  // units beyond the end of a view of 100 counts as pulled by 100, so a finger that catches it
  // there causes no jump.
  return place + back - Vector2(PullFor(back.x, View().Width()), PullFor(back.y, View().Height()));
}

bool ScrollView::Follows(const PointerEvent& event) const {
  return hold_ && (event.finger == hold_->finger || event.finger == PointerEvent::kNoFinger);
}

bool ScrollView::WantsDrag(Vector2 way) const {
  // With both axes on, or both off, the direction doesn't matter. Otherwise the larger part of the
  // way decides, and an exact diagonal counts as vertical.
  if (horizontal == vertical) return true;
  return horizontal == (std::abs(way.x) > std::abs(way.y));
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  // Replaces the hold of an earlier finger. left_at stays empty, which makes the next OnDrag work
  // out pulled_to from where the content is by then.
  hold_ = {.finger = event.finger, .finger_place = View().LocalPoint(event.position, event.camera.Get())};
  fingers_.insert(event.finger);
}

void ScrollView::OnDrag(PointerEvent& event) {
  // The view was hidden for a moment, or the finger that held it has gone.
  if (!hold_ && fingers_.contains(event.finger)) ScrollView::OnBeginDrag(event);
  std::optional<Vector2> finger = View().LocalPoint(event.position, event.camera.Get());
  if (!Follows(event) || !content || !finger) return;
  const Vector2 before = content->AnchoredPosition();
  if (hold_->left_at != before) hold_->pulled_to = PulledTo();  // somebody else has moved it, or it is the first time
  // A finger without a known last place adds nothing this time, and only its next movement counts.
  hold_->pulled_to += *finger - hold_->finger_place.value_or(*finger);
  hold_->finger_place = finger;

  // pulled_to runs on beyond the end while the place shown stops or gives way. With clamped ends,
  // a finger that went 50 units too far must therefore come back 50 before the content leaves the
  // end.
  const Vector2 back = WayBack(hold_->pulled_to - before);
  Vector2 place = hold_->pulled_to + back;
  if (ends == Ends::Elastic) place -= Vector2(GiveWay(back.x, View().Width()), GiveWay(back.y, View().Height()));
  MoveTo(place);
  hold_->left_at = content->AnchoredPosition();
  // Measured after MoveTo, so an axis that is switched off adds no speed. It is a sum, as several
  // drags may arrive before LateUpdate takes it.
  dragged_ += *hold_->left_at - before;
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  // Another finger that is still in fingers_ takes hold at its next OnDrag.
  if (Follows(event)) hold_.reset();
  if (event.finger == PointerEvent::kNoFinger)
    fingers_.clear();
  else
    fingers_.erase(event.finger);
}

void ScrollView::OnPointerLost(PointerEvent& event) {
  const bool drags = fingers_.contains(event.finger);
  OnEndDrag(event);
  if (drags) fingers_.insert(event.finger);  // it goes on if the view comes back
}

// ---- Moving by itself

void ScrollView::OnWheel(PointerEvent& /*event*/, Vector2 notches) {
  if (!content) return;
  if (!vertical && notches.x == 0) notches.x = -notches.y;  // a common wheel moves a horizontal list too
  Vector2 move = -notches * wheel_step;
  // Elastic ends don't give way to the wheel: with 15 units left, a notch of 40 moves 15.
  if (ends != Ends::Open) move += WayBack(move);
  MoveTo(content->AnchoredPosition() + move);
}

void ScrollView::Glide(float seconds) {
  Vector2 place = content->AnchoredPosition();
  Vector2 back = WayBack({0, 0});
  for (Axis axis : {kHorizontal, kVertical}) {
    float& velocity = velocity_[axis];
    if (ends == Ends::Elastic && std::abs(back[axis]) > kAlmostNothing) {
      place[axis] = SmoothDamp(place[axis], place[axis] + back[axis], velocity, elasticity, seconds);
    } else {
      // The power makes the slowing independent of the frame rate. From 1000 units a second, 0.135
      // leaves about 367 after half a second and 135 after a whole one, however many frames that
      // took.
      velocity = inertia ? velocity * std::pow(slowing, seconds) : 0;
      place[axis] += velocity * seconds;
    }
    if (std::abs(velocity) < 1) velocity = 0;
  }
  if (ends == Ends::Clamped) place += WayBack(place - content->AnchoredPosition());
  MoveTo(place);
}

void ScrollView::LateUpdate() {
  if (!content) return;
  float seconds = The<Clock>().UnscaledFrameTime();
  const Vector2 dragged = std::exchange(dragged_, {0, 0});
  if (!hold_ && dragged == Vector2(0, 0)) {
    Glide(seconds);
  } else if (inertia && seconds > 0) {
    // Eases towards the speed of this frame, so one uneven frame doesn't decide the throw. A
    // finger that holds still counts as speed 0 and brings the velocity down before it lets go.
    velocity_ = Lerp(velocity_, dragged / seconds, seconds * 10);
  }

  Stretch current[2] = {Along(kHorizontal), Along(kVertical)};
  // Comparing measures instead of noting moves also catches a view or content that has changed its
  // size.
  if (std::ranges::equal(current, reported_)) return;
  std::ranges::copy(current, reported_);
  ShowInBars();
  on_changed.Raise(Position());
}

void ScrollView::ShowInBars() {
  is_showing_ = true;
  for (Axis axis : {kHorizontal, kVertical}) {
    if (!bars_[axis]) continue;
    Stretch along = Along(axis);
    // The handle shrinks while content is pulled beyond its end: for a view of 100 and content of
    // 300, a gap of 30 gives 70 / 300 instead of 100 / 300.
    float seen = along.view_length - std::abs(WayBack({0, 0})[axis]);
    bars_[axis]->SetSize(along.length > 0 ? seen / along.length : 1);
    float value = std::clamp(Position(axis), 0.0f, 1.0f);
    bool is_end = value == 0 || value == 1;
    // Tiny differences are left out so that rounding doesn't raise the bar's event, but the ends
    // are passed on exactly.
    if (is_end || std::abs(value - bars_[axis]->Value()) > 1e-5f) bars_[axis]->SetValue(value);
  }
  is_showing_ = false;
}

void ScrollView::SetBar(Axis axis, Ref<ScrollBar> bar) {
  bars_[axis] = std::move(bar);
  bar_changes_[axis].End();
  if (!IsActive() || !bars_[axis]) return;
  bar_changes_[axis] = bars_[axis]->on_changed.Subscribe([this, axis](float value) {
    // Without the check, showing the position would set it again, which stops the glide and pulls
    // content back from beyond its ends.
    if (!is_showing_) SetPosition(axis, value);
  });
  if (content) ShowInBars();
}

void ScrollView::TurnedOn() {
  Behaviour::TurnedOn();
  Area::On(object());
  SetBar(kHorizontal, bars_[kHorizontal]);
  SetBar(kVertical, bars_[kVertical]);
}

void ScrollView::TurnedOff() {
  hold_.reset();  // cards and scripts may have passed the drag on, and don't tell of its end
  StopMovement();
  for (Subscription& changes : bar_changes_) changes.End();
  Behaviour::TurnedOff();
}

void ScrollView::Describe(TypeOf<ScrollView>& type) {
  type.ForScripts("Engine.UI")
      .Field<&ScrollView::viewport>()
      .Field<&ScrollView::content>()
      .Field<&ScrollView::horizontal>()
      .Field<&ScrollView::vertical>()
      .Field<&ScrollView::ends>()
      .Field<&ScrollView::elasticity>()
      .Field<&ScrollView::inertia>()
      .Field<&ScrollView::slowing>()
      .Field("wheelStep", &ScrollView::wheel_step)
      .Property("horizontalBar", &ScrollView::HorizontalBar, &ScrollView::SetHorizontalBar)
      .Property("verticalBar", &ScrollView::VerticalBar, &ScrollView::SetVerticalBar)
      .Field("onChanged", &ScrollView::on_changed)
      .Computed(
          "horizontalPosition", [](const ScrollView& self) { return self.Position(kHorizontal); },
          [](ScrollView& self, float position) { self.SetPosition(kHorizontal, position); })
      .Computed(
          "verticalPosition", [](const ScrollView& self) { return self.Position(kVertical); },
          [](ScrollView& self, float position) { self.SetPosition(kVertical, position); })
      .Computed("velocity", &ScrollView::Velocity, &ScrollView::SetVelocity)
      .Method<&ScrollView::StopMovement>()
      .Method<&ScrollView::OnBeginDrag>()
      .Method<&ScrollView::OnDrag>()
      .Method<&ScrollView::OnEndDrag>();
}

}  // namespace engine

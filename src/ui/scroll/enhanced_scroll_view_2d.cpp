/*
 * Pages a few cards through a longer ring of entries by moving the cards on instead of making new
 * ones. InitItems records where the children rest and lets the script fill those that can be seen;
 * buttons, clicks on a card and swipes then all lead to Move. Step fills the hidden card at one
 * end and slides the children by one place, while Update keeps the time. FinishStep gives the
 * children their new order, and a routine begins the next step if there is one. InitItems has to
 * come first, since Move does nothing until places_ matches the children.
 */
#include "ui/scroll/enhanced_scroll_view_2d.h"

#include "engine/base/clock.h"
#include "engine/ui/area.h"
#include "ui/script_call.h"
#include "ui/scroll/re_scroll_rect.h"

namespace pelm {

using engine::Area;
using engine::SceneObject;
using engine::The;
using engine::Vector2;

// With 3 entries and no more than 5 slots the ring has 5, so the script is also asked for entries
// 3 and 4, which are empty.
static constexpr int kSmallestRing = 5;
static constexpr float kSwipe = 10;  // pixels

// ---- Cards

int EnhancedScrollView2D::Ring() const { return std::max({count_, kSmallestRing, Slots()}); }

// With 5 children, slots 0, 1 and 2 are children 3, 2 and 1. The hidden ends and slots out of
// range give null.
SceneObject* EnhancedScrollView2D::CardAt(int slot) const {
  const int child = object().ChildCount() - 2 - slot;
  return slot >= 0 && child > 0 ? &object().Child(child) : nullptr;
}

void EnhancedScrollView2D::InitItems(int count) {
  // A step under way is ended first, because the places read below must be those at rest.
  if (is_moving_) FinishStep();
  steps_left_ = 0;
  count_ = std::max(count, 0);
  first_entry_ = 0;
  places_.clear();
  for (const SceneObject* card : object().Children()) {
    const Area* area = Area::Of(*card);
    places_.push_back({area ? area->AnchoredPosition() : Vector2(0, 0), area ? area->SizeDelta() : Vector2(0, 0),
                       card->LocalScale()});
  }
  // With no places IsWhole is false, so a strip of fewer than three children doesn't move.
  if (Slots() < 1) return places_.clear();
  for (int slot = Slots() - 1; slot >= 0; --slot) CallWithSelf(onInitializeItemLua, self_, CardAt(slot), slot);
  TellSelected(true);
  PutInPlace();
}

void EnhancedScrollView2D::PutInPlace() {
  const int last = static_cast<int>(places_.size()) - 1;
  // Bounded by both counts, as a script may have taken cards away since InitItems.
  for (int i = 0; i <= last && i < object().ChildCount(); ++i) {
    SceneObject& card = object().Child(i);
    Area& area = Area::On(card);
    area.SetAnchoredPosition(places_[i].position);
    area.SetSizeDelta(places_[i].size);
    card.SetLocalScale(places_[i].scale);
    card.SetActive(i > 0 && i < last);
  }
}

void EnhancedScrollView2D::TellSelected(bool is_selected) {
  SceneObject* card = CardAt(selectIndex);
  if (card) CallWithSelf(onItemSelectedLua, self_, card, EntryAt(selectIndex), is_selected);
}

void EnhancedScrollView2D::OnItemClicked(const std::string& name) {
  for (int slot = 0; slot < Slots(); ++slot) {
    if (slot == selectIndex || !CardAt(slot) || CardAt(slot)->name != name) continue;
    // A positive step lowers a card's slot by one: with selectIndex 1, a click on the card in slot
    // 3 takes two of them.
    return Move(slot > selectIndex ? ViewMoveType::Positive : ViewMoveType::Negative, std::abs(slot - selectIndex));
  }
}

// ---- Moving

void EnhancedScrollView2D::Move(ViewMoveType type, int steps) {
  // is_moving_ is false between two steps and while Step calls the scripts, so steps_left_ has to
  // refuse a second move there.
  if (is_moving_ || steps_left_ > 0 || count_ < 1 || !IsWhole() || !IsActive()) return;
  if (type == ViewMoveType::Negative && shouldFilter) return;
  type_ = type;
  steps_left_ = steps;
  // With 0.3 seconds and a rate of 2, a single step takes 0.3 seconds and each of several takes
  // 0.15.
  step_duration_ = steps > 1 && mRate > 0 ? mDuration / mRate : mDuration;
  Step();
}

void EnhancedScrollView2D::Step() {
  const bool is_positive = type_ == ViewMoveType::Positive;
  const int last = object().ChildCount() - 1;
  SceneObject& entering = object().Child(is_positive ? 0 : last);
  // With 3 slots, first_entry_ 4 and a ring of 10, a positive step brings in entry 7 and a
  // negative one entry 3.
  const int entry = is_positive ? EntryAt(Slots()) : EntryAt(Ring() - 1);
  CallWithSelf(onInitializeItemLua, self_, entering, entry);
  TellSelected(false);
  if (steps_left_ == 0 || !IsWhole()) return;  // a script has filled it anew, or taken cards away

  entering.SetActive(true);
  is_moving_ = true;
  step_time_ = 0;
  for (int i = 0; i <= last; ++i) {
    SceneObject& card = object().Child(i);
    // With 5 children, a positive step sends child 0 to place 1 and child 4 round to place 0. The
    // card that goes round is the hidden one, so its way across the strip isn't seen.
    const Place& goal = places_[(i + (is_positive ? 1 : last)) % (last + 1)];
    tweens_.push_back(SlideTo(Area::On(card), goal.position, step_duration_).Unscaled());
    tweens_.push_back(ScaleTo(card, goal.scale, step_duration_).Unscaled());
  }
}

void EnhancedScrollView2D::Update() {
  if (!is_moving_) return;
  // Unscaled like the tweens, so that both end together whatever the speed of the game's time.
  step_time_ += The<engine::Clock>().UnscaledFrameTime();
  if (step_time_ <= step_duration_) return;
  FinishStep();
  if (steps_left_ > 0) {
    StartRoutine(StepAfterThisFrame());
    return;
  }
  TellSelected(true);
  // The script just told may have begun a move of its own, hence the first two tests. With 3
  // entries in a ring of 5, a step on from entry 2 continues past 3 and 4 to 0.
  if (steps_left_ == 0 && !is_moving_ && EntryAt(0) >= count_) Move(type_, 1);  // no empty card stays in front
}

/// The children's order is that of their places, so the one that has left the strip goes to its other end.
void EnhancedScrollView2D::FinishStep() {
  for (const engine::Tween& tween : std::exchange(tweens_, {})) tween.Stop();
  is_moving_ = false;
  --steps_left_;
  const int last = object().ChildCount() - 1;
  if (type_ == ViewMoveType::Positive) {
    object().Child(last).SetSiblingIndex(0);
    first_entry_ = EntryAt(1);
  } else {
    object().Child(0).SetSiblingIndex(last);
    first_entry_ = EntryAt(Ring() - 1);
  }
  // Each child now has the index of its goal, so this sets the exact end of the tweens, and the
  // sizes, which weren't tweened.
  PutInPlace();
}

engine::Routine EnhancedScrollView2D::StepAfterThisFrame() {
  co_await engine::EndOfFrame();
  // InitItems or OnDisable may have dropped the remaining steps in the meantime.
  if (steps_left_ > 0) Step();
}

void EnhancedScrollView2D::OnDisable() {
  if (is_moving_) {
    FinishStep();
    // Step has told the script that the card is no longer selected, so the new one must be
    // announced once the strip is back.
    tells_selected_ = true;
  }
  steps_left_ = 0;
}

void EnhancedScrollView2D::OnEnable() {
  if (std::exchange(tells_selected_, false)) TellSelected(true);
}

// ---- Swipes

void EnhancedScrollView2D::OnCreate() {
  if (!scrollRect) return;
  scrollRect->OnPointerDownWithParam = [self = engine::Ref(this)](engine::PointerEvent event) {
    if (self) self->pressed_at_ = event.position;
  };
  scrollRect->OnPointerUpWithParam = [self = engine::Ref(this)](engine::PointerEvent event) {
    if (self) self->Swipe(event.position - self->pressed_at_);
  };
}

void EnhancedScrollView2D::Swipe(Vector2 way) {
  // A drag of 30 pixels to the left gives 30 and moves to later entries, as does one upwards in a
  // vertical strip.
  const float on = m_dirType == ScrollDirType::Vertical ? way.y : -way.x;
  if (on > kSwipe) Move(ViewMoveType::Positive, 1);
  if (on < -kSwipe) Move(ViewMoveType::Negative, 1);
}

void EnhancedScrollView2D::Describe(engine::TypeOf<EnhancedScrollView2D>& type) {
  type.ForScripts()
      .Field<&EnhancedScrollView2D::scrollRect>()
      .Field<&EnhancedScrollView2D::selectIndex>()
      .Field<&EnhancedScrollView2D::onInitializeItemLua>()
      .Field<&EnhancedScrollView2D::onItemSelectedLua>()
      .Field<&EnhancedScrollView2D::shouldFilter>()
      .Field<&EnhancedScrollView2D::m_dirType>()
      .Field<&EnhancedScrollView2D::mDuration>()
      .Field<&EnhancedScrollView2D::mRate>()
      .Method<&EnhancedScrollView2D::SetSelf>()
      .Method<&EnhancedScrollView2D::InitItems>()
      .Method<&EnhancedScrollView2D::OnButtonClicked>()
      .Method<&EnhancedScrollView2D::OnItemClicked>()
      .Method<&EnhancedScrollView2D::GetMoveFlag>();
}

}  // namespace pelm

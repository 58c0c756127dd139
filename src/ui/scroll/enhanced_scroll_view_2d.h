#pragma once

#include <string>
#include <vector>

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/type/callable.h"
#include "engine/type/table.h"

namespace pelm {

class ReScrollRect;

enum class ViewMoveType { Positive = 1, Negative = 2 };  // to later entries, or to earlier ones
enum class ScrollDirType { Horizontal = 1, Vertical = 2 };

/// A few cards that page through a list of any length, in a circle. The cards are the children; their places, sizes and
/// scales are as the panel has them. The first and the last are hidden: they come in when the strip moves.
///
/// Slots count from the last child that can be seen.
class EnhancedScrollView2D : public engine::Behaviour {
 public:
  engine::Ref<ReScrollRect> scrollRect;  // whose swipes move the strip
  ScrollDirType m_dirType = ScrollDirType::Vertical;
  int selectIndex = 0;        // the slot whose card is selected
  bool shouldFilter = false;  // the strip only moves to later entries
  float mDuration = 0.3f;     // seconds for one step
  float mRate = 2;            // how much faster the steps are when there are several

  engine::Callable onInitializeItemLua;  // (card, entry): a card comes in
  engine::Callable onItemSelectedLua;    // (card, entry, whether it is selected or is no longer)
  void SetSelf(engine::Table self) { self_ = std::move(self); }  // comes first in both

  void InitItems(int count);
  void OnButtonClicked(ViewMoveType type) { Move(type, 1); }
  void OnItemClicked(const std::string& name);  // brings that card to the selected slot
  bool GetMoveFlag() const { return is_moving_; }

  static void Describe(engine::TypeOf<EnhancedScrollView2D>& type);

 private:
  struct Place {
    engine::Vector2 position, size;
    engine::Vector3 scale;
  };

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

  int Slots() const { return static_cast<int>(places_.size()) - 2; }
  bool IsWhole() const { return Slots() > 0 && object().ChildCount() == Slots() + 2; }
  int Ring() const;  // entries before the first comes again, with some empty ones if there are too few
  int EntryAt(int slot) const { return (first_entry_ + slot) % Ring(); }
  engine::SceneObject* CardAt(int slot) const;

  void Move(ViewMoveType type, int steps);
  void Step();
  void FinishStep();
  engine::Routine StepAfterThisFrame();
  void PutInPlace();
  void TellSelected(bool is_selected);
  void Swipe(engine::Vector2 way);

  std::vector<Place> places_;  // of the children, in their order
  int count_ = 0, first_entry_ = 0;
  engine::Table self_;

  bool is_moving_ = false;
  ViewMoveType type_ = ViewMoveType::Positive;
  int steps_left_ = 0;
  float step_time_ = 0, step_duration_ = 0;
  std::vector<engine::Tween> tweens_;
  bool tells_selected_ = false;  // when it is seen again
  engine::Vector2 pressed_at_{0, 0};
};

}  // namespace pelm

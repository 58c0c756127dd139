#pragma once

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"

namespace engine {

class ToggleGroup;

/// A switch that is on or off.
class Toggle : public Control, public PointerClickHandler, public SubmitHandler {
 public:
  bool IsOn() const { return is_on_; }
  /// Has the same consequences for a finger and for code: the mark shows it, the group switches others off.
  void SetOn(bool on);
  ComponentEvent<bool> on_changed;

  Ref<Graphic> Mark() const { return mark_; }  // is seen while it is on
  void SetMark(Ref<Graphic> mark);
  Ref<ToggleGroup> Group() const { return group_; }
  void SetGroup(Ref<ToggleGroup> group);

  void OnPointerClick(PointerEvent& /*event*/) override { Click(); }
  void OnSubmit() override { Click(); }
  void Click();  // as if the player did

  static void Describe(TypeOf<Toggle>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
  void ShowMark();
  void JoinGroup();
  void LeaveGroup();

  bool is_on_ = false;
  Ref<Graphic> mark_;
  Ref<ToggleGroup> group_;
};

/// Of its toggles one is on at a time.
class ToggleGroup : public Component {
 public:
  bool allows_none = false;  // the player can switch the last one off

  Toggle* On() const;  // of those that can be seen; null if all are off
  bool IsAnyOn(const Toggle& but) const;

  static void Describe(TypeOf<ToggleGroup>& type);

 private:
  friend class Toggle;
  void SwitchOthersOff(const Toggle& but);

  std::vector<Toggle*> active_;  // its toggles that can be seen
};

}  // namespace engine

/*
 * Switches a mark on and off and keeps the toggles of a group exclusive. A group knows only its
 * active toggles, which enter and leave its list as they turn on and off; an inactive one changes
 * freely and is reconciled when it joins. SetOn does the work for clicks and code alike.
 */
#include "engine/ui/controls/toggle.h"

#include <algorithm>

namespace engine {

void Toggle::Click() {
  if (IsUsable()) SetOn(!is_on_);
}

void Toggle::SetOn(bool on) {
  if (on == is_on_) return;
  ToggleGroup* group = IsActive() ? group_.Get() : nullptr;
  // The last one that is on refuses to go off, unless the group allows none.
  if (!on && group && !group->allows_none && !group->IsAnyOn(*this)) return;
  // Must come before SwitchOthersOff: the others ask the group whether another toggle is on, and
  // find this one.
  is_on_ = on;
  ShowMark();
  if (on && group) group->SwitchOthersOff(*this);
  if (WasActive()) on_changed.Raise(on);
}

void Toggle::ShowMark() {
  if (mark_) mark_->SetEnabled(is_on_);
}

void Toggle::SetMark(Ref<Graphic> mark) {
  mark_ = std::move(mark);
  if (WasActive()) ShowMark();
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (IsActive()) LeaveGroup();
  group_ = std::move(group);
  if (IsActive()) JoinGroup();
}

void Toggle::JoinGroup() {
  if (!group_) return;
  group_->active_.push_back(this);
  // The newcomer wins over one that was already on.
  if (is_on_) group_->SwitchOthersOff(*this);
}

void Toggle::LeaveGroup() {
  if (group_) std::erase(group_->active_, this);
}

void Toggle::TurnedOn() {
  Control::TurnedOn();
  ShowMark();
  JoinGroup();
}

void Toggle::TurnedOff() {
  // The group's list holds plain pointers, so a toggle mustn't stay in it once it is off duty.
  LeaveGroup();
  Control::TurnedOff();
}

void Toggle::Describe(TypeOf<Toggle>& type) {
  type.ForScripts("Engine.UI")
      .Base<Control>()
      .Property("mark", &Toggle::Mark, &Toggle::SetMark)
      .Property("group", &Toggle::Group, &Toggle::SetGroup)
      .Property("isOn", &Toggle::IsOn, &Toggle::SetOn)
      .Field("onChanged", &Toggle::on_changed)
      .Method<&Toggle::Click>();
}

bool ToggleGroup::IsAnyOn(const Toggle& but) const {
  return std::ranges::any_of(active_, [&](const Toggle* toggle) { return toggle != &but && toggle->IsOn(); });
}

Toggle* ToggleGroup::On() const {
  auto found = std::ranges::find_if(active_, &Toggle::IsOn);
  return found == active_.end() ? nullptr : *found;
}

void ToggleGroup::SwitchOthersOff(const Toggle& but) {
  // A copy, since a listener that changes active_ would upset a loop over it; the Refs are checked
  // again before each use.
  std::vector<Ref<Toggle>> all(active_.begin(), active_.end());  // listeners may end or hide some
  for (const Ref<Toggle>& toggle : all) {
    if (toggle && toggle != &but) toggle->SetOn(false);
  }
}

void ToggleGroup::Describe(TypeOf<ToggleGroup>& type) {
  type.ForScripts("Engine.UI").Field("allowsNone", &ToggleGroup::allows_none);
}

}  // namespace engine

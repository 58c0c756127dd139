/*
 * Passes option texts and the chosen index from scripts to the DropDown on the same object, and
 * hands its changes back through OnOptionsChanged.
 */
#include "ui/controls/drop_down_helper.h"

#include "engine/object/scene_object.h"

namespace pelm {

engine::DropDown& DropDownHelper::Control() const {
  auto* control = object().Get<engine::DropDown>();
  if (!control) throw engine::NoObject(object().Path() + " has no DropDown");
  return *control;
}

// "A" with clear, then "B" with apply, hands over A and B together. The list is kept afterwards
// until a call clears it.
void DropDownHelper::AddOption(const std::string& text, bool clear, bool apply) {
  if (clear) options_.clear();
  options_.push_back({text});
  if (apply) Control().AddOptions(options_);
}

void DropDownHelper::SetValue(int index) { Control().SetValue(index); }
int DropDownHelper::GetDropDownValue() const { return Control().Value(); }

void DropDownHelper::OnStart() {
  // The function is read when a change comes, so scripts may set it after the start.
  changes_ = Control().on_changed.Subscribe([this](int index) { OnOptionsChanged(index); });
}

void DropDownHelper::Describe(engine::TypeOf<DropDownHelper>& type) {
  type.ForScripts()
      .Field<&DropDownHelper::OnOptionsChanged>()
      .Method<&DropDownHelper::AddOption>()
      .Method<&DropDownHelper::SetValue>()
      .Method<&DropDownHelper::GetDropDownValue>();
}

}  // namespace pelm

/*
 * Switches between tabs and their pages. Selecting a TabItem leads to TabNavigator::SetSelect,
 * which puts the former tab back to normal and shows the new one. CurrentSelect is static, so all
 * navigators share it. Calling BeSelect or DeSelect directly changes a tab's look and page but not
 * CurrentSelect.
 */
#include "ui/controls/tab_navigator.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/control.h"

namespace pelm {

using engine::SceneObject;

static TabItem* TabOf(const engine::Ref<SceneObject>& object) { return object ? object->Get<TabItem>() : nullptr; }

// ---- A tab

void TabItem::OnCreate() {
  if (auto* image = object().Get<engine::Graphic>()) image->SetColor(NormalColor);
}

void TabItem::OnSelect(bool selected) {
  // Losing the selection is ignored: the tab stays current until another takes over.
  if (selected) TabNavigator::SetSelect(&object());
}

void TabItem::Show(engine::Color color, bool is_current) {
  if (auto* image = object().Get<engine::Graphic>()) image->SetColor(color);
  if (TabPage) TabPage->SetActive(is_current);
}

// ---- All of them

void TabNavigator::SetSelect(SceneObject* tab) {
  if (CurrentSelect == tab) return;
  // The former goes first, so that a page both tabs share ends up visible.
  if (TabItem* former = TabOf(CurrentSelect)) former->DeSelect();
  CurrentSelect = tab;
  if (TabItem* current = TabOf(CurrentSelect)) current->BeSelect();
}

/// The tab that was current before stays as it is until another one is selected.
void TabNavigator::OnCreate() {
  CurrentSelect = FirstSelect;
  if (TabItem* first = TabOf(FirstSelect)) first->BeSelect();
  for (size_t i = 0; i < _Selectable.size(); ++i) {
    // Empty entries are skipped but still count: a tab in third place gets index 2.
    TabItem* tab = _Selectable[i] ? _Selectable[i]->object().Get<TabItem>() : nullptr;
    if (tab) tab->index = static_cast<int>(i);
  }
}

void TabItem::Describe(engine::TypeOf<TabItem>& type) {
  type.Field<&TabItem::NormalColor>()
      .Field<&TabItem::SelectedColor>()
      .Field<&TabItem::TabPage>()
      .Field<&TabItem::index>()
      .Method<&TabItem::BeSelect>()
      .Method<&TabItem::DeSelect>();
}

void TabNavigator::Describe(engine::TypeOf<TabNavigator>& type) {
  type.Field<&TabNavigator::_Selectable>().Field<&TabNavigator::FirstSelect>();
}

}  // namespace pelm

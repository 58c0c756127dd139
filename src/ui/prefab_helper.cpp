/*
 * Keeps one child for each item and uses it again from call to call. CheckAndCreateObjs first fits
 * the area to the count, then takes the children in order, copies the template once they run out,
 * and has the script fill each one through UpdateItem. The param of the latest call is kept, so a
 * later UpdateItem passes it too.
 */
#include "ui/prefab_helper.h"

#include "engine/ui/area.h"
#include "engine/ui/layout/grid_layout.h"
#include "ui/script_call.h"

namespace pelm {

using engine::SceneObject;

engine::GridLayout* PrefabHelper::Grid() const { return object().Get<engine::GridLayout>(); }

void PrefabHelper::CheckAndCreateObjs(int count, int param) {
  param_ = param;
  if (hasGrid) FitGrid(count);
  for (int i = 0; i < count; ++i) {
    SceneObject& item = i < object().ChildCount() ? object().Child(i) : AddItem();
    item.SetActive(true);
    UpdateItem(i);
  }
  // A negative count hides all children instead of asking for one below 0.
  for (int i = std::max(count, 0); i < object().ChildCount(); ++i) object().Child(i).SetActive(false);
}

void PrefabHelper::FitGrid(int count) {
  const engine::GridLayout* grid = Grid();
  if (!grid) return;
  const engine::Vector2 spacing = grid->Spacing();
  if (spacing.x != 0 && spacing.y != 0) return;  // neither a column nor a row
  // No spacing in x means a column. Three cells of 100 with a spacing of 10 make 320, as the last
  // has no gap behind it.
  const engine::Axis along = spacing.x == 0 ? engine::kVertical : engine::kHorizontal;
  engine::Area& area = *engine::Area::Of(object());
  engine::Vector2 size = area.SizeDelta();
  size[along] = (grid->CellSize()[along] + spacing[along]) * static_cast<float>(count) - spacing[along];
  area.SetSizeDelta(size);
}

SceneObject& PrefabHelper::AddItem() {
  if (!prefabObj) throw engine::NoObject(object().Path() + " has no template for its items");
  return prefabObj.CopyTo(object());
}

void PrefabHelper::UpdateItem(int index) {
  CallWithSelf(onInitializeItemLua, self_, object().Child(index), index, param_);
}

void PrefabHelper::ResetObjPos(int count) {
  for (int i = 0; i < std::min(count, object().ChildCount()); ++i) ItemTemplate::PutAtOrigin(object().Child(i));
}

void PrefabHelper::Describe(engine::TypeOf<PrefabHelper>& type) {
  type.ForScripts()
      .Field<&PrefabHelper::prefabObj>()
      .Field<&PrefabHelper::onInitializeItemLua>()
      .Field<&PrefabHelper::hasGrid>()
      .Computed("Grid", &PrefabHelper::Grid)
      .Method<&PrefabHelper::SetSelf>()
      .Method<&PrefabHelper::CheckAndCreateObjs>()
      .Method<&PrefabHelper::UpdateItem>()
      .Method<&PrefabHelper::ResetObjPos>();
}

}  // namespace pelm

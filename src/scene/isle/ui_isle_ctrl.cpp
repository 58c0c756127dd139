/*
 * Lends pointers out of a pool and passes on the scrolling of a list. The pool exists from
 * OnCreate on; before that GetPointer gives null and ReleasePointer does nothing.
 */
#include "scene/isle/ui_isle_ctrl.h"

#include "assets/pools/game_object_pool.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "engine/ui/controls/scroll_view.h"

namespace pelm {

void UIIsleCtrl::OnCreate() {
  const auto fit = [](engine::SceneObject& pointer) { pointer.SetLocalScale(engine::kOne); };
  pointers_ = std::make_shared<GameObjectPool>("_", _pointerPrefab.Get(), 2, fit, false, _pointerParent.Get());
  // The list is optional, so the pool is made before this.
  if (!_cellScroll) return;
  // The list may outlast the panel, hence the Ref. The action is looked up at each scroll, so
  // scripts can set it later.
  _cellScroll->on_changed.Add([self = engine::Ref(this)](engine::Vector2) {
    if (self && self->CellScrolledAction) self->CellScrolledAction();
  });
}

engine::SceneObject* UIIsleCtrl::GetPointer() {
  return pointers_ ? pointers_->Spawn(engine::kZero, engine::kNoRotation) : nullptr;
}

void UIIsleCtrl::ReleasePointer(engine::SceneObject& pointer) {
  if (pointers_) pointers_->UnSpawn(pointer);
}

void UIIsleCtrl::Describe(engine::TypeOf<UIIsleCtrl>& type) {
  type.ForScripts()
      .Method<&UIIsleCtrl::GetPointer>()
      .Method<&UIIsleCtrl::ReleasePointer>()
      .Field<&UIIsleCtrl::CellScrolledAction>()
      .Field<&UIIsleCtrl::_pointerParent>()
      .Field<&UIIsleCtrl::_pointerPrefab>()
      .Field<&UIIsleCtrl::_cellScroll>();
}

}  // namespace pelm

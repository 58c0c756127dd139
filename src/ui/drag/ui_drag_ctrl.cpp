/*
 * Drags a UI object with the finger and tells scripts which object lies under it. OnBeginDrag
 * stores where object and finger are, OnDrag moves the object by the finger's way and asks Under
 * what is there, and OnEndDrag reports the end. The finger is measured within Viewport; without
 * one the object doesn't move.
 */
#include "ui/drag/ui_drag_ctrl.h"

#include "engine/physics/collider_2d.h"
#include "engine/ui/area.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Area;
using engine::SceneObject;
using engine::Vector2;

static constexpr float kFarthest = 1000;

void UIDragCtrl::OnCreate() {
  SceneObject* canvas = UIManager::UICanvasObj();
  // A Viewport set beforehand is kept.
  if (!Viewport && canvas) Viewport = Area::Of(*canvas);
}

engine::Camera* UIDragCtrl::RayCamera() const { return UseUICamera ? UIManager::UICamera() : engine::Camera::Main(); }

std::optional<Vector2> UIDragCtrl::OnViewport(const engine::PointerEvent& event) const {
  return Viewport ? Viewport->LocalPoint(event.position, event.camera.Get()) : std::nullopt;
}

void UIDragCtrl::OnBeginDrag(engine::PointerEvent& event) {
  event.may_click = false;
  finger_at_start_ = OnViewport(event).value_or(Vector2(0, 0));
  BeginPosition = Area::On(object()).AnchoredPosition();
  OnDragBegin(FstParam);
}

void UIDragCtrl::OnDrag(engine::PointerEvent& event) {
  const std::optional<Vector2> finger = OnViewport(event);
  if (!finger) return;
  // Counted from the start, so skipped moves add no error: from (100, 50), a finger going from
  // (10, 10) to (25, 5) gives (115, 45).
  Area::On(object()).SetAnchoredPosition(BeginPosition + *finger - finger_at_start_);
  SceneObject* now = Under(event.position);
  // Scripts hear of changes only; null means that nothing is under the finger any more.
  if (swept_ == now) return;
  swept_ = now;
  OnSweepObject(FstParam, now);
}

SceneObject* UIDragCtrl::Under(Vector2 pixel) const {
  const engine::Camera* eye = RayCamera();
  if (!eye) return nullptr;
  // The UI camera looks for a 2D collider at a point, the main camera along a ray.
  if (UseUICamera) return engine::Collider2D::At(eye->ScreenToWorld({pixel, 0}), SweepLayer);
  const auto hit = engine::The<engine::Physics>().Raycast(eye->ScreenRay(pixel), kFarthest, SweepLayer);
  return hit ? hit->object.Get() : nullptr;
}

void UIDragCtrl::OnEndDrag(engine::PointerEvent& /*event*/) {
  OnDragEnd(FstParam);
  // The next drag then reports its first object even if it is the same one.
  swept_ = nullptr;
}

void UIDragCtrl::Describe(engine::TypeOf<UIDragCtrl>& type) {
  type.ForScripts()
      .Field<&UIDragCtrl::SweepLayer>()
      .Field<&UIDragCtrl::Viewport>()
      .Field<&UIDragCtrl::UseUICamera>()
      .Field<&UIDragCtrl::FstParam>()
      .Field<&UIDragCtrl::OnSweepObject>()
      .Field<&UIDragCtrl::OnDragEnd>()
      .Field<&UIDragCtrl::OnDragBegin>()
      .Field<&UIDragCtrl::BeginPosition>()
      .Computed("RayCamera", &UIDragCtrl::RayCamera)
      .Method<&UIDragCtrl::OnBeginDrag>()
      .Method<&UIDragCtrl::OnDrag>()
      .Method<&UIDragCtrl::OnEndDrag>();
}

}  // namespace pelm

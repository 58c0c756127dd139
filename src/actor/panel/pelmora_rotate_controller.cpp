/*
 * Turns a figure about its upright axis while a finger that came down on it is dragged. The touch
 * decides once, through IsFigureAt, whether the finger is on the figure; the pan only reads that
 * answer, so the finger may leave the figure and still turn it. Disabling drops both gestures and
 * the answer.
 */
#include "actor/panel/pelmora_rotate_controller.h"

#include "engine/input/gestures.h"
#include "engine/physics/physics.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::The;

static constexpr float kDegreesPerPixel = 0.4f;

void PelmoraRotateController::OnEnable() {
  touch_ = std::make_shared<engine::AnyTouch>();
  touch_->on_enter.Add([this](const engine::AnyTouch& touch) { is_on_figure_ = IsFigureAt(touch.Position()); });
  touch_->on_exit.Add([this](const engine::AnyTouch&) { is_on_figure_ = false; });
  The<engine::Gestures>().Add(touch_);

  pan_ = The<engine::Gestures>().OnPan([this](const engine::PanGesture& pan) {
    if (!is_on_figure_ || !rotateGameObject) return;
    // Dragging 100 pixels to the right turns it by -40 degrees.
    const engine::Quaternion turn = engine::FromEuler({0, -kDegreesPerPixel * pan.Delta().x, 0});
    rotateGameObject->SetLocalRotation(rotateGameObject->LocalRotation() * turn);
  });
}

void PelmoraRotateController::OnDisable() {
  touch_ = nullptr;
  pan_ = nullptr;
  is_on_figure_ = false;
}

// The collider sits on a child, so the parent of what was hit is compared. has_hit tells a hit on
// an object without a parent from no hit.
static engine::SceneObject* ParentOfHit(const engine::Camera& camera, engine::Vector2 pixel, bool& has_hit) {
  const auto hit = The<engine::Physics>().Raycast(camera.ScreenRay(pixel));
  has_hit = hit.has_value();
  return hit && hit->object ? hit->object->Parent() : nullptr;
}

bool PelmoraRotateController::IsFigureAt(engine::Vector2 pixel) const {
  const engine::Camera* main = engine::Camera::Main();
  if (!main) return false;
  bool has_hit = false;
  const engine::SceneObject* parent = ParentOfHit(*main, pixel, has_hit);
  // A hit in the scene settles it, even on something else; the interface is tried only if this ray
  // meets nothing. Checking parent first keeps an unset rotateGameObject from matching a missing
  // parent.
  if (has_hit) return parent && parent == rotateGameObject.Get();
  UIManager::GetInst();
  const engine::Camera* camera = CanUICamera ? UIManager::UICamera() : nullptr;
  if (!camera) return false;
  parent = ParentOfHit(*camera, pixel, has_hit);
  return parent && (parent == rotateGameObject.Get() || parent == RTTextureObj.Get());
}

void PelmoraRotateController::Describe(engine::TypeOf<PelmoraRotateController>& type) {
  type.ForScripts()
      .Field<&PelmoraRotateController::rotateGameObject>()
      .Field<&PelmoraRotateController::RTTextureObj>()
      .Field<&PelmoraRotateController::CanUICamera>();
}

}  // namespace pelm

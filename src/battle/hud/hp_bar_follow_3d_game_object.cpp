/*
 * Turns a bar like the camera, places it by its parent and sizes it by its distance from the
 * camera, in each LateUpdate.
 */
#include "battle/hud/hp_bar_follow_3d_game_object.h"

#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace pelm {

void HpBarFollow3DGameObject::LateUpdate() {
  const engine::Camera* camera = engine::Camera::Main();
  const engine::SceneObject* parent = object().Parent();
  if (!camera || !parent) return;
  object().SetRotation(camera->object().Rotation());
  object().SetPosition(parent->Position() + offset_);

  const float distance = glm::distance(object().Position(), camera->object().Position());
  // At distance 1 the size is 0.003, at 32 it is 0.012: 32 times as far, but four times as large.
  const float size = std::pow(distance, 0.4f) * 0.003f;
  const float above = std::trunc(parent->Scale().x * 100'000) / 100'000;
  if (above == 0) return;  // the parent is flat, so the bar is too
  // The parent's scale multiplies that of the bar, so it is divided out: with a parent of 2, 0.012
  // becomes 0.006.
  const float scale = size / above;
  if (object().LocalScale().x != scale) object().SetLocalScale({scale, scale, scale});
}

void HpBarFollow3DGameObject::Describe(engine::TypeOf<HpBarFollow3DGameObject>& type) {
  type.ForScripts().Method<&HpBarFollow3DGameObject::SetTransformOffset>();
}

}  // namespace pelm

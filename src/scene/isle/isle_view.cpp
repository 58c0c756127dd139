/*
 * Moves the offset at which a follow camera looks, and keeps the point looked at inside a box.
 * Begin must come first, as it finds the camera's parts and remembers the offset that Follow
 * restores. SetBound measures the box along the camera's axes at that moment, and Push compares in
 * the same axes, so the box fits as long as the camera keeps its rotation.
 */
#include "scene/isle/isle_view.h"

#include <algorithm>
#include <cmath>

#include "actor/camera/camera_module.h"
#include "actor/camera/control/head_look_camera.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::Vector3;

engine::Camera* IsleView::CurCamera() {
  auto* module = CameraModule::Find();
  engine::Camera* camera = module ? module->GetCamera() : nullptr;
  return camera ? camera : engine::Camera::Main();
}

bool IsleView::IsInFrustum(Vector3 point) {
  const engine::Camera* camera = CurCamera();
  // Without a camera the point counts as outside.
  const Vector3 at = camera ? camera->WorldToViewport(point) : Vector3(-1);
  return at.x >= 0 && at.x <= 1 && at.y >= 0 && at.y <= 1;
}

void IsleView::Begin(engine::SceneObject& object) {
  camera_ = object.Get<HeadLookCamera>();
  look_ = object.Get<HeadLookCameraConfigObj>();
  if (look_) first_offset_ = look_->m_Config->m_CameraLookOffset;
}

void IsleView::Follow(engine::SceneObject& target) {
  if (camera_) {
    camera_->SetTarget(&target);
    camera_->CameraAniState(true);
    camera_->CameraAniState(false);
  }
  if (look_) look_->m_Config->m_CameraLookOffset = first_offset_;
}

void IsleView::SetBound(const std::vector<float>& points) {
  const engine::Camera* camera = CurCamera();
  if (!camera || points.size() < 2) return;
  // Starts inside out, so that the first point sets both corners.
  min_ = Vector3(INFINITY);
  max_ = Vector3(-INFINITY);
  const engine::Quaternion to_camera = glm::inverse(camera->object().Rotation());
  for (size_t i = 0; i + 1 < points.size(); i += 2) {
    const Vector3 point = to_camera * Vector3(points[i], 0, points[i + 1]);
    min_ = glm::min(min_, point);
    max_ = glm::max(max_, point);
  }
}

Vector3 IsleView::Push(engine::Vector2 pixels) {
  constexpr float kLookDistance = 18, kLargestPart = 0.1f;  // of the isle, in one step
  const engine::Camera* camera = CurCamera();
  if (!camera || !look_) return engine::kZero;
  const engine::SceneObject& eye = camera->object();
  // The point 18 metres in front of the eye, turned into the camera's axes like the box.
  const Vector3 look = glm::inverse(eye.Rotation()) * (eye.Position() + eye.Forward() * kLookDistance);
  Vector3 way = Vector3(-pixels.x, 0, -pixels.y) * DragSpeed;
  for (int axis : {0, 2}) {
    // With a box from -10 to 30, a look at 29 and a push of 3, only 1 is left. A look already at
    // 40 gets -10, which the next limit cuts to -4, so it comes back in steps.
    way[axis] = std::clamp(look[axis] + way[axis], min_[axis], max_[axis]) - look[axis];
    const float most = (max_[axis] - min_[axis]) * kLargestPart;
    way[axis] = std::clamp(way[axis], -most, most);
  }
  way = eye.Rotation() * way;
  // Only after the turn into world axes is this the height, which a drag must not change.
  way.y = 0;
  look_->m_Config->m_CameraLookOffset += way;
  return way;
}

}  // namespace pelm

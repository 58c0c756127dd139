/*
 * Turns pans into shifts of a view's look offset and taps into raycasts, and reports both through
 * callbacks. Begin and End bracket its use: they hold the gesture listeners and swap the zoom that
 * all HeadLookCameras share. CameraFollowTarget names the object from which the offset is
 * measured. InitSceneBound should run before the first pan, since until then both corners are 0
 * and hold the looked-at point there.
 */
#include "actor/camera/control/map_camera_ctrl.h"

#include "actor/camera/camera_module.h"
#include "actor/camera/control/head_look_camera.h"
#include "engine/input/gestures.h"
#include "engine/physics/physics.h"

namespace pelm {

using engine::The;
using engine::Vector3;

void MapCameraCtrl::Begin() {
  // If it has already begun, this puts the old zoom back first; otherwise the 0 set below would be
  // stored as the zoom to return to.
  End();
  zoom_ = std::exchange(HeadLookCamera::Patch_DistancePect, 0);
  if (_headLookObj) heading_ = engine::FromEuler({0, _headLookObj->m_Config->m_YawAngle, 0});
  tap_ = The<engine::Gestures>().OnTap([this](const engine::TapGesture& tap) { OnTap(tap); });
  pan_ = The<engine::Gestures>().OnPan([this](const engine::PanGesture& pan) { OnPan(pan); });
}

void MapCameraCtrl::End() {
  // tap_ also tells whether Begin has run, so zoom_ is written back only once.
  if (!tap_) return;
  tap_ = nullptr;
  pan_ = nullptr;
  HeadLookCamera::Patch_DistancePect = zoom_;
}

void MapCameraCtrl::CameraFollowTarget(engine::Ref<engine::SceneObject> target) {
  target_ = std::move(target);
  if (!_camFollow || !_headLookObj) return;
  HeadLookCameraConfig& view = *_headLookObj->m_Config;
  _camFollow->SetTarget(target_);
  // CameraAniState(false) takes the camera back only from a module that is switched off, so this
  // switches it off first.
  _camFollow->CameraAniState(true);
  _camFollow->CameraAniState(false);
  view.m_CameraLookOffset = _playerLookPoint;
  _camFollow->tempCameraChangeSpeed = view.m_CameraSpeed;
}

void MapCameraCtrl::MoveCameraOffset(Vector3 offset, float seconds, std::function<void()> done) {
  // In this case done is never called.
  if (!_headLookObj) return;
  const auto view = _headLookObj->m_Config;
  const Vector3 from = view->m_CameraLookOffset;
  Change(*view, from, from + offset, seconds, [view = view.get()](Vector3 now) {
    view->m_CameraLookOffset = now;
  }).Then(std::move(done));
}

void MapCameraCtrl::InitSceneBound(const std::vector<float>& points) {
  if (points.size() < 2) return;
  // The corners start inverted, so the first point sets both. The list 1, 2, 5, -3 gives x from 1
  // to 5 and z from -3 to 2.
  min_ = Vector3(INFINITY, 0, INFINITY);
  max_ = -min_;
  for (size_t i = 0; i + 1 < points.size(); i += 2) {
    const Vector3 point{points[i], 0, points[i + 1]};
    min_ = glm::min(min_, point);
    max_ = glm::max(max_, point);
  }
  const Vector3 offset{BoundsOffset.x, 0, BoundsOffset.z};
  min_ += offset;
  max_ += offset;
}

Vector3 MapCameraCtrl::Clamp(Vector3 point, Vector3 min, Vector3 max) {
  return {std::clamp(point.x, min.x, max.x), point.y, std::clamp(point.z, min.z, max.z)};
}

void MapCameraCtrl::OnPan(const engine::PanGesture& pan) {
  // The minus signs let the scene go along with the finger: at the default speed, a pan of 100
  // pixels along x shifts the view by -0.8 on that axis, before heading_ turns it.
  const Vector3 way = heading_ * Vector3(-pan.Delta().x, 0, -pan.Delta().y) * DragSpeed;
  if (target_ && _headLookObj) {
    Vector3& offset = _headLookObj->m_Config->m_CameraLookOffset;
    // The limits are places in the world, but the offset counts from the target: with the target
    // at x = 10, an offset of 3, a way of 4 and a limit of 15, the sum of 17 becomes 15 and the
    // offset 5.
    offset = Clamp(target_->Position() + offset + way, min_, max_) - target_->Position();
  }
  if (OnPanAction) OnPanAction(way.x, way.z);
}

void MapCameraCtrl::OnTap(const engine::TapGesture& tap) {
  if (!camera_) camera_ = CameraModule::Instance().GetCamera();
  if (!camera_) return;
  const auto hit = The<engine::Physics>().Raycast(camera_->ScreenRay(tap.Position()), 1000, EventLayer);
  if (OnTapAction) OnTapAction(hit ? hit->object.Get() : nullptr);
}

void MapCameraCtrl::Describe(engine::TypeOf<MapCameraCtrl>& type) {
  using Self = MapCameraCtrl;
  type.ForScripts()
      .Field<&Self::EventLayer>()
      .Field<&Self::DragSpeed>()
      .Field<&Self::_playerLookPoint>()
      .Field<&Self::BoundsOffset>()
      .Field<&Self::_headLookObj>()
      .Field<&Self::_camFollow>()
      .Field<&Self::OnTapAction>()
      .Field<&Self::OnPanAction>()
      .Method<&Self::Begin>()
      .Method<&Self::End>()
      .Method<&Self::CameraFollowTarget>()
      .Method<&Self::MoveCameraOffset>()
      .Method<&Self::InitSceneBound>();
}

}  // namespace pelm

/*
 * Keeps the view of a scene object together with a Bezier curve on a child object and one sound.
 * Curve points travel as a flat list, and CanTake checks such a list before it is blended into the
 * curve or replaces it. SetHasCurve must have found or made the curve first.
 */
#include "actor/camera/control/head_look_camera_config_obj.h"

#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "render/audio_manager.h"
#include "render/geometry/bezier_curve.h"

namespace pelm {

using engine::SceneObject;
using engine::Vector3;

void HeadLookCameraConfigObj::OnCreate() { m_Config->m_Name = object().name; }

// ---- The curve.

SceneObject& HeadLookCameraConfigObj::CurveRootObj() {
  if (!root_) {
    root_ = object().Find("CurveRoot");
    if (!root_) root_ = object().AddChild("CurveRoot");
    root_->SetSiblingIndex(0);
  }
  return *root_;
}

void HeadLookCameraConfigObj::SetHasCurve(bool has_curve) {
  m_Config->m_HasCurve = has_curve;
  if (!has_curve) {
    // The curve is a component of this child and goes with it.
    if (root_) root_->DestroyNow();
    return;
  }
  if (curve_) return;
  curve_ = CurveRootObj().GetOrAdd<BezierCurve>();
  // A curve that already has points keeps them; only an empty one gets the plain shape.
  if (curve_->pointCount() > 0) return;
  curve_->drawColor = {1, 0, 0, 1};
  // Three points, each followed by its handle.
  AddPoints({{0, 0, 0}, {0, 3, 4}, {0, -3, -18}, {0, 0, 2}, {0, 0, -30}, {0, -2, 0}});
  root_->SetLocalEuler({m_Config->m_PitchAngle, m_Config->m_YawAngle, 0});
}

void HeadLookCameraConfigObj::AddPoints(const std::vector<Vector3>& points) {
  // This reads two vectors at a time, so an odd count would run past the end; CanTake refuses such
  // lists.
  for (size_t i = 0; i < points.size(); i += 2) curve_->AddPointAt(points[i], true).SetHandle1(points[i + 1]);
}

bool HeadLookCameraConfigObj::CanTake(const std::vector<Vector3>& points) const {
  if (!HasCurve() || !curve_) {
    DebugLog::LogErrorFormat("m_HasCurve[{0}],m_Curve == {1}", HasCurve(), curve_ ? curve_->object().name : "");
    return false;
  }
  return !points.empty() && points.size() % 2 == 0;
}

void HeadLookCameraConfigObj::LerpToNewCurve(const std::vector<Vector3>& points, float part) {
  // Points are paired one to one: a curve of 3 points needs 6 vectors. An empty list, the default
  // of CurvePoints, leaves the curve as it is.
  if (!CanTake(points) || curve_->pointCount() != static_cast<int>(points.size() / 2)) return;
  for (int i = 0; i < curve_->pointCount(); ++i) {
    BezierPoint& point = *curve_->Item(i);
    point.SetLocalPosition(engine::Lerp(point.localPosition(), points[2 * i], part));
    point.SetHandle1(engine::Lerp(point.handle1, points[2 * i + 1], part));
  }
}

void HeadLookCameraConfigObj::LoadToCurve(const std::vector<Vector3>& points) {
  if (!CanTake(points)) return;
  curve_->ClearPoint();
  AddPoints(points);
}

// ---- The sound.

void HeadLookCameraConfigObj::PlaySound() {
  AudioManager* audio = AudioManager::Find();
  // A sound that is still playing isn't started a second time.
  if (m_Config->m_AudioID < 0 || (sound_ && sound_->IsPlaying()) || !audio) return;
  sound_ = StartedSound(audio->Play(SoundType::SE, m_Config->m_AudioID, object().Position(), m_Config->m_MaxDis));
}

void HeadLookCameraConfigObj::StopSound() {
  const auto sound = std::exchange(sound_, {});
  if (AudioManager* audio = AudioManager::Find()) audio->Stop(sound.Get());
}

static void SetConfig(HeadLookCameraConfigObj& self, std::shared_ptr<HeadLookCameraConfig> config) {
  // The class uses m_Config without checking it, so null is refused here.
  if (config) self.m_Config = std::move(config);  // there always is one
}

void HeadLookCameraConfigObj::Describe(engine::TypeOf<HeadLookCameraConfigObj>& type) {
  type.ForScripts()
      .Field<&HeadLookCameraConfigObj::m_IsSetConfigToTarget>()
      .Property(
          "m_Config", [](const HeadLookCameraConfigObj& self) { return self.m_Config; }, SetConfig);
}

}  // namespace pelm

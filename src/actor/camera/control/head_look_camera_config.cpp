/*
 * Blends one camera view into another, and lists the fields of a view for scenes and scripts.
 * HeadLookCamera calls BlendTo on its own copy of a view whenever it follows, with the wanted view
 * as the goal.
 */
#include "actor/camera/control/head_look_camera_config.h"

namespace pelm {

void HeadLookView::BlendTo(const HeadLookView& other, float part) {
  // Each call goes a part of what is left: a field of view of 45 with a goal of 60 and a part of
  // 0.1 becomes 46.5, then 47.85. What isn't blended here, such as CurvePoints and m_ChangeSpeed,
  // keeps its old value, so HeadLookCamera reads those from the wanted view.
  const auto blend = [&](auto& value, const auto& goal) { value = engine::Lerp(value, goal, part); };
  blend(m_CameraSpeed, other.m_CameraSpeed);
  blend(m_CameraFOV, other.m_CameraFOV);
  blend(m_Distance, other.m_Distance);
  blend(m_YawAngle, other.m_YawAngle);
  blend(m_PitchAngle, other.m_PitchAngle);
  blend(m_DistancePect, other.m_DistancePect);
  blend(m_CameraLookOffset, other.m_CameraLookOffset);
}

void HeadLookCameraConfig::Describe(engine::TypeOf<HeadLookCameraConfig>& type) {
  using Self = HeadLookCameraConfig;
  type.ForScripts()
      .Constructor<>()
      .Field<&Self::m_Name>()
      .Field<&Self::m_HeadLookCameraType>()
      .Field<&Self::m_Level>()
      .Field<&Self::m_CameraFOV>()
      .Field<&Self::m_Distance>()
      .Field<&Self::m_YawAngle>()
      .Field<&Self::m_PitchAngle>()
      .Field<&Self::m_CameraSpeed>()
      .Field<&Self::m_ChangeSpeed>()
      .Field<&Self::m_DistancePectMin>()
      .Field<&Self::m_CameraLookOffset>()
      .Field<&Self::m_ActionTimeDelay>()
      .Field<&Self::m_AudioID>()
      .Field<&Self::m_MaxDis>()
      .Field<&Self::CurvePoints>()
      .Field<&Self::m_DistancePect>()
      .Field<&Self::m_HasCurve>();

  // These have a second name.
  type.Computed(
          "CameraSpeed", [](const Self& self) { return self.m_CameraSpeed; },
          [](Self& self, float speed) { self.m_CameraSpeed = speed; })
      .Computed(
          "CameraLookOffset", [](const Self& self) { return self.m_CameraLookOffset; },
          [](Self& self, engine::Vector3 offset) { self.m_CameraLookOffset = offset; });
}

}  // namespace pelm

#pragma once

#include <string>
#include <vector>

#include "engine/type/type_of.h"

namespace pelm {

/// What is looked at in such a view. The numbers stand in scenes and scripts.
enum class HeadLookCameraType {
  None,
  Player,  // along a curve
  Point,   // from a fixed side
  Area,    // along a curve
};

/// How a HeadLookCamera looks at its target, and what else belongs to that view.
struct HeadLookView {
  std::string m_Name;  // of the place in the scene
  HeadLookCameraType m_HeadLookCameraType = HeadLookCameraType::None;
  int m_Level = 0;  // among areas that overlap the highest counts

  float m_CameraFOV = 45;  // degrees
  float m_Distance = 20;
  float m_YawAngle = -15, m_PitchAngle = 30;  // degrees; downwards
  engine::Vector3 m_CameraLookOffset{0, 0, 0};
  float m_CameraSpeed = 10, m_ChangeSpeed = 1;         // parts of the way in a second: to the view, and to another one
  float m_DistancePect = 100, m_DistancePectMin = 20;  // percent of the distance, or of the curve
  bool m_HasCurve = false;
  std::vector<engine::Vector3> CurvePoints;  // a place and its first handle in turn

  float m_ActionTimeDelay = -1;  // seconds from a tap to what it does; negative: it does nothing
  int m_AudioID = -1;            // negative: none
  float m_MaxDis = -1;           // from which that is heard

  /// Goes a part of the way to another view.
  void BlendTo(const HeadLookView& other, float part);
};

/// The same as an object, for scenes and scripts.
class HeadLookCameraConfig : public engine::SharedObject, public HeadLookView {
 public:
  static constexpr bool kIsPart = true;

  static void Describe(engine::TypeOf<HeadLookCameraConfig>& type);
};

}  // namespace pelm

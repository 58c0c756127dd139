#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "actor/camera/control/head_look_camera_config_obj.h"
#include "engine/tween/tween.h"

namespace pelm {

class CameraModule;

/// Follows the player with the main camera, or shows a place. The HeadLookCameraConfigObj on the same object says how
/// the player is seen, and has the curve that zooming slides along.
///
/// One view blends into the next, and the camera follows that smoothly.
class HeadLookCamera : public engine::Behaviour {
 public:
  /// The place along the curve, in percent, for all such cameras. 0 is taken by the next one that wakes.
  static inline float Patch_DistancePect = 0;

  /// Without a view it uses the player's. With one, it shows a place from a fixed side, or an area along the curve.
  void SetTarget(engine::Ref<engine::SceneObject> target, std::shared_ptr<HeadLookCameraConfig> view = {},
                 bool isArea = false);
  /// Lends the camera to an animation, and takes it back: from where that left it, or at its own place.
  void CameraAniState(bool animating, bool immediately = false);
  void ChangeCameraDistanceByOffset(float offset);

  const HeadLookView* NowConfig() const { return now_ ? &*now_ : nullptr; }  // null before there is a target
  bool ChangeCameraImmediately = false;                                      // jumps to its place along the curve next
  float tempCameraChangeSpeed = 0;  // with which it moves now; it gathers speed after an animation
  bool IsUseCameraBlock = false;    // stays before what has the tag "Block_01"

  /// A place along cubic curves that hang together: each ends where the next one begins, so 4, 7, 10 points. `t` is 0
  /// at the first and 1 at the last.
  static engine::Vector3 getPoint(const std::vector<engine::Vector3>& points, float t);

  static void Describe(engine::TypeOf<HeadLookCamera>& type);

 private:
  void OnCreate() override;
  void Update() override;
  void Follow(float seconds, bool force);
  engine::Vector3 PlaceOnCurve(engine::Vector3 look_point, float part);
  engine::Vector3 PlaceAround(float part);
  std::optional<engine::Vector3> FindBlock(engine::Vector3 look_direction, engine::Vector3 place) const;
  void GatherSpeed();

  float m_DistancePect_Init = 50;
  float m_ZoomScale = 0.02f;  // percent for one unit of a zoom

  engine::Ref<engine::SceneObject> target_;
  engine::Ref<HeadLookCameraConfigObj> own_;  // the view of the player
  std::shared_ptr<HeadLookCameraConfig> wanted_;
  std::optional<HeadLookView> now_;
  HeadLookCameraType type_ = HeadLookCameraType::None;
  bool snaps_ = true;  // to the wanted view, without blending

  engine::Vector3 place_{0, 0, 0};          // where it is heading
  engine::Vector3 rest_{0, 0, 0};           // of the way from a fixed place back to the curve
  engine::Vector3 handover_{0, 0, 0};       // the place where an animation gave the camera back
  engine::Vector3 handover_rest_{0, 0, 0};  // of the way from there to where the camera belongs
  bool begins_anew_ = false;                // an animation has just given it back
  bool gathers_speed_ = true;
  engine::Tween speed_;
};

}  // namespace pelm

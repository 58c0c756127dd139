#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class Camera;
class PanGesture;
class SceneObject;
class TapGesture;
}  // namespace engine

namespace pelm {

class HeadLookCamera;
class HeadLookCameraConfigObj;

/// Makes a map of a scene: a finger pushes about what the follow camera looks at, within a rectangle, and taps find
/// things.
class MapCameraCtrl : public engine::SharedObject {
 public:
  static constexpr bool kIsPart = true;

  void Begin();  // listens to fingers
  void End();

  void CameraFollowTarget(engine::Ref<engine::SceneObject> target);
  /// Slides the point that it looks at, and calls when it is there.
  void MoveCameraOffset(engine::Vector3 offset, float seconds, std::function<void()> done);
  /// x and z of points in turn. It never looks farther than they reach.
  void InitSceneBound(const std::vector<float>& points);
  static engine::Vector3 Clamp(engine::Vector3 point, engine::Vector3 min, engine::Vector3 max);

  std::function<void(engine::SceneObject* hit)> OnTapAction;  // null if the tap has hit nothing
  std::function<void(float x, float z)> OnPanAction;          // in metres

  // From the scene.
  uint32_t EventLayer = 0;   // the layers whose things can be tapped
  float DragSpeed = 0.008f;  // metres for a pixel
  engine::Vector3 BoundsOffset{0, 0, 0};
  engine::Ref<HeadLookCameraConfigObj> _headLookObj;  // its view is pushed about
  engine::Ref<HeadLookCamera> _camFollow;

  static void Describe(engine::TypeOf<MapCameraCtrl>& type);

 private:
  void OnTap(const engine::TapGesture& tap);
  void OnPan(const engine::PanGesture& pan);

  engine::Vector3 _playerLookPoint{0, 1, 0};  // from the target's place
  std::shared_ptr<engine::TapGesture> tap_;
  std::shared_ptr<engine::PanGesture> pan_;
  engine::Ref<engine::Camera> camera_;
  engine::Ref<engine::SceneObject> target_;
  engine::Quaternion heading_ = engine::kNoRotation;  // of the view
  engine::Vector3 min_{0, 0, 0}, max_{0, 0, 0};
  float zoom_ = 0;  // Patch_DistancePect before Begin
};

}  // namespace pelm

#pragma once

#include <optional>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Lets the player look at a battle from all sides: one finger turns the main camera about the middle of their side,
/// two bring it nearer. Scenery doesn't get between them.
class TouchCamera : public engine::Behaviour {
 public:
  /// Begins and ends with the camera where it is. The force is the number of the player's side.
  void Active(bool active, int force = 1);

  float RotateSpeed = 0.1f;                // degrees for a pixel
  float MobileZoomSeepd = 1;               // metres for a pixel
  float RotateYMin = 15, RotateYMax = 65;  // degrees that it looks down
  float DistanceMin = 8, DistanceMax = 20;

  static void Describe(engine::TypeOf<TouchCamera>& type);

 private:
  void Update() override;
  void Turn(engine::Vector2 way);
  void Zoom(float nearer);
  void Place();

  engine::Ref<engine::SceneObject> pivot_;
  bool is_active_ = false;
  float distance_ = 10, yaw_ = 0, pitch_ = 0;
  bool has_zoomed_ = false;                        // since the scenery was last in the way
  std::optional<engine::Vector2> first_, second_;  // fingers, where they were
};

}  // namespace pelm

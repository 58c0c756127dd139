#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {
class Camera;
class SceneObject;
}

namespace pelm {

class SubCamera;

/// Sees a level from the side: it goes along with the player, always as far away, and stops where an object comes into
/// view that marks the level's end.
class LevelCamera {
 public:
  void Begin();  // until then it stands still
  /// Draws the level's layers over everything else, or together with it.
  void UseSubCamera(bool use);
  void AddLayer(const std::string& name);
  engine::Camera* Get() const;  // that sees the level

  void Place(engine::Vector3 start);  // for a player who stands there
  void Follow(engine::Vector3 player);

  engine::Ref<engine::SceneObject> left_end, right_end;
  void ForgetEnds() { held_left_.reset(), held_right_.reset(); }  // where it has stopped

  // What scripts set and read.
  engine::Vector3 offset{-2, -5.1f, 17.88f};      // of the player from the place where the camera begins
  engine::Vector3 angles{10, 0, 0};               // degrees
  engine::Vector3 origin{0, 0, 0};                // that place
  engine::Vector3 player_offset{3.2f, -3, 9.5f};  // of the player from the camera
  engine::Vector3 main_camera_start{0, 0, 0};
  bool follows = true;

 private:
  engine::Vector3 Position() const;
  void Move(engine::Vector3 position);
  void Turn(engine::Vector3 euler);
  engine::Vector3 Limit(engine::Vector3 position);
  void TellScreenSwitch() const;

  bool uses_sub_camera_ = false, has_module_ = false;
  engine::Ref<SubCamera> sub_camera_;
  std::vector<std::string> layers_;
  std::optional<engine::Vector3> held_left_, held_right_;
};

}  // namespace pelm

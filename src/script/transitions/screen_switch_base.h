#pragma once

#include <memory>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace pelm {

/// Puts pictures of what some cameras see in front of another camera.
class ScreenSwitchBase {
 public:
  ScreenSwitchBase() { Setup(); }
  virtual ~ScreenSwitchBase() = default;

  void Setup();  // after the screen's size has changed
  void SetWatchCamera(engine::Camera& camera);
  void AddCamera(engine::Camera& camera);

  /// Part of a picture of that size, in pixels.
  virtual std::shared_ptr<engine::Texture> CaptureScreenshot(engine::Rect region, int width, int height);
  virtual void CreateSprite(engine::Rect region, int width, int height);

 private:
  engine::Vector2 screen_{0, 0};
  engine::Ref<engine::Camera> watch_camera_;
  std::vector<engine::Ref<engine::Camera>> cameras_;
  float sprite_scale_ = 0;
};

/// One of those, ready for the interface's camera and the main one.
class ScreenSwitchModule : public engine::Behaviour {
 public:
  ScreenSwitchBase& Switch() { return switch_; }

 private:
  void OnStart() override;

  ScreenSwitchBase switch_;
};

}  // namespace pelm

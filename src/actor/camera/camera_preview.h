#pragma once

#include <memory>

#include "engine/object/behaviour.h"

namespace engine {
class Camera;
class RenderTexture;
}  // namespace engine

namespace pelm {

/// Shows on the RawImage of its object what a camera sees.
class CameraPreview : public engine::Behaviour {
 public:
  void SetCamera(engine::Camera* camera);  // does nothing for null

  static void Describe(engine::TypeOf<CameraPreview>& type);

 private:
  void OnStart() override;
  void Show();

  engine::Ref<engine::Camera> ObjectCamera;
  std::shared_ptr<engine::RenderTexture> texture_;
};

}  // namespace pelm

#pragma once

#include <string>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "engine/render/camera.h"

namespace pelm {

/// A camera that goes along with the main camera and can take some layers from it. What lies on them is then drawn over
/// everything else.
class SubCamera : public engine::Behaviour {
 public:
  /// On the active object of that name or path, or on a new one. Without layers it takes those of figures, effects and
  /// bubbles. It is hidden at first.
  static SubCamera& CreateSubCamera(const std::string& name, const std::vector<std::string>& layers = {});

  engine::Camera* LastMainCamera();
  engine::Camera* Sub_Camera() const { return camera_.Get(); }

  void ShowSubCamera(bool show);
  void SetLayers(std::vector<std::string> names) { m_LayerNames = std::move(names); }  // when it is shown next
  void SetSubCameraClearFlags(engine::Camera::Clear clear);

  // These move the main camera at once, so that the caller can read its new place.
  void SetMainCameraPos(engine::Vector3 position);
  void SetMainCameraRot(engine::Vector3 euler);

  static void Describe(engine::TypeOf<SubCamera>& type);

 private:
  void Init();

  std::vector<std::string> m_LayerNames{"Character", "EffectSkill", "Bubble3DUI", "ShadowCaster"};
  engine::Ref<engine::Camera> main_camera_, camera_;
};

}  // namespace pelm

/*
 * Widens a camera's field of view by the ratio of the designed screen shape to the real one, if
 * the camera carries an AdjustCamFovCfg. The flag in that component keeps a camera that becomes
 * the main one again from being widened twice.
 */
#include "actor/camera/camera_change_handler.h"

#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"

namespace pelm {

using engine::kDegrees;

void CameraChangeHandler::OnCameraChange(engine::Camera* camera) {
  if (!camera) return DebugLog::LogErrorFormat("_kCamera == null");
  auto* config = camera->object().Get<AdjustCamFovCfg>();
  if (!config || config->IsAdjust) return;
  const float scale = GetFovScale(config->DefaultWidth, config->DefaultHeight);
  camera->field_of_view = 2 * kDegrees * std::atan(std::tan(camera->field_of_view / 2 / kDegrees) * scale);
  config->IsAdjust = true;
}

float CameraChangeHandler::GetFovScale(float designWidth, float designHeight) {
  const engine::Vector2 size = engine::The<engine::Screen>().Size();
  const float screen = std::max(size.x, size.y) / std::min(size.x, size.y);  // as if the phone was held sideways
  const float design = designWidth / designHeight;
  // A 1334x750 design on a 1024x768 screen gives 1.779 / 1.333, about 1.334. Before any narrower
  // screen was met the scale is 1, which leaves the view as it is.
  if (design > screen) scale_ = design / screen;
  return scale_;
}

void AdjustCamFovCfg::Describe(engine::TypeOf<AdjustCamFovCfg>& type) {
  type.Field<&AdjustCamFovCfg::DefaultWidth>()
      .Field<&AdjustCamFovCfg::DefaultHeight>()
      .Field<&AdjustCamFovCfg::IsAdjust>();
}

}  // namespace pelm

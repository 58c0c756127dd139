/*
 * Draws a camera into a texture and shows that texture in the RawImage on the same object. The
 * camera may be set before or after OnStart, since whichever comes second connects the two.
 */
#include "actor/camera/camera_preview.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/ui/graphics/raw_image.h"

namespace pelm {

void CameraPreview::OnStart() {
  texture_ = std::make_shared<engine::RenderTexture>(1920, 1080, 0);
  texture_->smooth = false;
  Show();
}

void CameraPreview::SetCamera(engine::Camera* camera) {
  if (!camera) return;
  ObjectCamera = camera;
  // Before OnStart there is no texture yet; the camera is only remembered, and OnStart shows it.
  if (texture_) Show();
}

void CameraPreview::Show() {
  if (!ObjectCamera) return;
  ObjectCamera->target = texture_;
  if (auto* image = object().Get<engine::RawImage>()) image->SetTexture(texture_);
}

void CameraPreview::Describe(engine::TypeOf<CameraPreview>& type) {
  type.ForScripts().Field<&CameraPreview::ObjectCamera>().Method<&CameraPreview::SetCamera>();
}

}  // namespace pelm

/*
 * Joins a doll's camera, a texture and an image on a panel. ShowOn brings the image and Begin the
 * texture, in either order, and whichever comes second calls Bind to put them together. From then
 * on RestUnlessShown stops the camera while the image can't be seen.
 */
#include "actor/doll/doll_picture.h"

#include "actor/doll/rt_camera_ctrl.h"
#include "assets/resource_manager.h"
#include "config/log/debug_log.h"
#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/ui/graphics/raw_image.h"

namespace pelm {

DollPicture::~DollPicture() {
  RTCameraCtrl::DeleteRTCameraObj(doll_);
  // Another picture may have put its own texture on this image; that one is left there.
  if (image_ && image_->GetTexture() == texture_) image_->SetTexture(nullptr);
}

void DollPicture::ShowOn(engine::Ref<engine::RawImage> image, bool enable_mask) {
  enable_mask_ = enable_mask;
  if (!image) return;
  image_ = std::move(image);
  // Hidden until Bind, so that no image without a picture is seen.
  image_->object().SetActive(false);
  if (texture_) Bind();
}

void DollPicture::Begin() {
  engine::Camera* camera = RTCameraCtrl::GetRTCamrea(doll_);
  if (!camera) return;
  // Made once and kept for later figures, so a width or height set afterwards doesn't change it.
  if (!texture_) {
    texture_ = std::make_shared<engine::RenderTexture>(width, height, RTCameraCtrl::texture_depth);
    texture_->samples = RTCameraCtrl::antiAliasing;
    texture_->format = RTCameraCtrl::rt_texture_format();
  }
  camera->target = texture_;
  camera->object().SetActive(true);
  if (image_) Bind();
}

/// What shows figures as they are, also where they are half transparent.
static std::shared_ptr<engine::Material> FigureMaterial() {
  auto material = ResourceManager::LoadFromLocalRes<engine::Material>("Material/UI_NoAlpha");
  if (!material) DebugLog::LogErrorFormat("!!!m_MatNoAlpha Error: m_MatNoAlpha not find!!!");
  return material;
}

void DollPicture::Bind() {
  is_on_image_ = true;
  image_->object().SetActive(true);
  image_->SetTexture(texture_);
  image_->material = FigureMaterial();
  if (image_->material) image_->material->values.Edit().floats["_EnableMask"] = enable_mask_ ? 1 : 0;
}

void DollPicture::See(int layer) {
  // Replaces the whole mask: layer 5 gives 32, and the camera draws nothing else. The layer must
  // be from 0 to 31.
  if (engine::Camera* camera = RTCameraCtrl::GetRTCamrea(doll_)) camera->culling_mask = 1u << layer;
}

void DollPicture::RestUnlessShown() {
  // Before the first Bind the camera is left as it is; after it, an image that is gone counts as
  // hidden.
  if (is_on_image_) Rest(!image_ || !image_->IsActive());
}

void DollPicture::Rest(bool rest) {
  if (engine::Camera* camera = RTCameraCtrl::GetRTCamrea(doll_)) camera->SetEnabled(!rest);
}

}  // namespace pelm

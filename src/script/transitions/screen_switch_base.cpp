/*
 * Renders a list of cameras into one picture and hangs a part of it, as a sprite, under the camera
 * that is being watched. SetWatchCamera works out the sprite's scale from the screen size that
 * Setup has stored. ScreenSwitchModule sets all this up when it starts.
 */
#include "script/transitions/screen_switch_base.h"

#include <algorithm>

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "script/ui/layers.h"
#include "script/ui/ui_manager.h"
#include "script/ui/ui_tools.h"

namespace pelm {

using engine::Camera;

void ScreenSwitchBase::Setup() { screen_ = engine::The<engine::Screen>().Size(); }

// The scale is worked out only here, so after another Setup this has to be called again for the
// new size to count.
void ScreenSwitchBase::SetWatchCamera(Camera& camera) {
  watch_camera_ = camera;
  const float depth = camera.near_plane + 1;
  const float width = camera.ViewportToWorld({1, 0, depth}).x - camera.ViewportToWorld({0, 0, depth}).x;
  // A view 2 units wide on a screen of 1000 pixels gives 2 / 1000 * 100 * 100 = 20.
  sprite_scale_ = width / screen_.x * 100 * 100;
}

void ScreenSwitchBase::AddCamera(Camera& camera) {
  if (std::ranges::find(cameras_, &camera, &engine::Ref<Camera>::Get) == cameras_.end()) cameras_.emplace_back(camera);
}

std::shared_ptr<engine::Texture> ScreenSwitchBase::CaptureScreenshot(engine::Rect region, int width, int height) {
  const auto picture = std::make_shared<engine::RenderTexture>(width, height, 0);
  // All cameras draw into the same picture, in the order they were added. Those that no longer
  // exist are skipped.
  for (const auto& camera : cameras_) {
    if (camera) UITools::RenderInto(picture, *camera);
  }
  return picture->Cut(region);
}

void ScreenSwitchBase::CreateSprite(engine::Rect region, int width, int height) {
  if (!watch_camera_) return;
  engine::SceneObject& object = watch_camera_->object().AddChild("Sprite_");
  object.layer = kUILayer;
  object.SetLocalPosition({0, 0, 100});
  object.SetLocalScale({sprite_scale_, sprite_scale_, 1});
  auto& renderer = object.Add<engine::SpriteRenderer>();
  renderer.order = 100;
  renderer.sprite = std::make_shared<engine::Sprite>(CaptureScreenshot(region, width, height));
}

void ScreenSwitchModule::OnStart() {
  Camera* camera = UIManager::UICamera();
  if (!camera) return;
  switch_.SetWatchCamera(*camera);
  switch_.AddCamera(*camera);
  // If this is the interface's camera too, AddCamera doesn't list it a second time.
  if (Camera* main = Camera::Main()) switch_.AddCamera(*main);
}

}  // namespace pelm

#include "engine/draw/painter.h"

#include <algorithm>

#include "engine/draw/camera_view.h"
#include "engine/draw/canvas_view.h"
#include "engine/frame/frame_loop.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Painter::Painter() {
  The<FrameLoop>().At(FrameLoop::Phase::Draw, [this] { PaintTextures(); });
}

void Painter::Target::Show(Picture picture) {
  bool is_as_left = texture->Version() == version;  // nobody else has changed it
  Region changed{0, 0, texture->Width(), texture->Height()};
  if (is_as_left) changed = picture.DifferenceTo(shown);
  if (!changed.IsEmpty()) picture.Paint(*texture, changed);
  version = texture->Version();
  shown = std::move(picture);
}

static std::vector<Camera*> InOrder() {
  std::vector<Camera*> cameras = Camera::AllActive();
  std::ranges::stable_sort(cameras, {}, &Camera::depth);
  return cameras;
}

const Texture& Painter::PaintScreen() {
  const engine::Screen& screen = The<engine::Screen>();
  if (!screen_.texture) screen_.texture = std::make_shared<Texture>(1, 1);
  if (screen_.texture->Size() != screen.Size()) screen_.texture->Resize(screen.Width(), screen.Height());

  The<Layout>().Run();
  Picture picture;
  picture.Clip({0, 0, screen.Width(), screen.Height()});
  picture.Fill({0, 0, 0, 1});
  for (Camera* camera : InOrder()) {
    if (!camera->target) AddView(picture, *camera);
  }
  picture.Clip({0, 0, screen.Width(), screen.Height()});
  AddScreenCanvases(picture);
  screen_.Show(std::move(picture));
  return *screen_.texture;
}

void Painter::PaintTextures() {
  std::vector<Camera*> cameras = InOrder();
  std::erase_if(cameras, [](Camera* camera) { return !camera->target; });
  if (cameras.empty()) return textures_.clear();

  The<Layout>().Run();
  std::vector<Target> former = std::move(textures_);
  textures_.clear();
  while (!cameras.empty()) {
    std::shared_ptr<RenderTexture> target = cameras[0]->target;
    Picture picture;
    picture.Clip({0, 0, target->Width(), target->Height()});
    picture.Fill({0, 0, 0, 0});
    for (Camera* camera : cameras) {
      if (camera->target == target) AddView(picture, *camera);
    }
    auto known = std::ranges::find(former, target, &Target::texture);
    textures_.push_back(known == former.end() ? Target{target, {}, 0} : std::move(*known));
    textures_.back().Show(std::move(picture));
    std::erase_if(cameras, [&](Camera* camera) { return camera->target == target; });
  }
}

void Camera::Render() {
  if (!target) return;  // the screen is painted anyway
  The<Layout>().Run();
  Picture picture;
  AddView(picture, *this);
  picture.Paint(*target);
}

}  // namespace engine

/*
 * Keeps the screen and the textures of cameras painted, on the graphics card if there is one and
 * otherwise on the CPU. Each Target asks its LivePicture what is to be seen and paints only the
 * regions that differ from its last picture. Work for the card goes through OnGpu, and when that
 * fails the CPU takes over. Layout runs before pictures are collected.
 */
#include "engine/draw/painter.h"

#include <algorithm>

#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/draw/canvas_view.h"
#include "engine/draw/cpu/pixel_painter.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Painter::Painter() {
  The<FrameLoop>().At(FrameLoop::Phase::Draw, [this] {
    // If the card fails halfway, all textures are painted on the CPU in the same frame.
    if (!OnGpu([this] { PaintTextures(gpu_.get()); })) PaintTextures(nullptr);
  });
}

/// Cameras in the order of drawing that draw on the screen, or those that draw into textures.
static std::vector<Camera*> InOrder(bool on_screen) {
  std::vector<Camera*> cameras = Camera::AllActive();
  std::erase_if(cameras, [&](Camera* camera) { return on_screen == (camera->target != nullptr); });
  // Stable, so cameras of equal depth keep the order they came in.
  std::ranges::stable_sort(cameras, {}, &Camera::depth);
  return cameras;
}

bool Painter::Target::Paint(const std::vector<Camera*>& cameras, Gpu* gpu) {
  const std::shared_ptr<const Picture> now = picture.Look(cameras, texture->Size());
  // The card and the CPU each have their own pixels, and so their own record of what was painted
  // last.
  Shown& shown = gpu ? on_gpu : on_cpu;
  bool is_as_left = texture->Version() == shown.texture_version;  // nobody else has drawn there
  if (is_as_left && picture.Version() == shown.picture_version) return false;
  Regions changed;
  // Differences mean something only on top of the last picture. If somebody else drew there,
  // everything is painted.
  if (is_as_left)
    changed = now->DifferenceTo(*shown.picture);
  else
    changed.Add({0, 0, texture->Width(), texture->Height()});
  shown.picture = now;
  shown.picture_version = picture.Version();
  if (gpu && !changed.IsEmpty()) {
    // For the screen the texture is left alone: its pixels are still those of the CPU, and on_cpu
    // stays true to them.
    if (!is_screen) texture->Edit();  // others may show it
    gpu->Paint(*now, changed, is_screen ? nullptr : texture, texture->Size());
  }
  if (!gpu) PaintPixels(*now, *texture, changed);
  for (const Region& part : changed) shown.painted.Add(part);
  // Read last, so that the painter's own edit isn't taken for somebody else's.
  shown.texture_version = texture->Version();
  return !changed.IsEmpty();
}

bool Painter::PaintScreen(Gpu* gpu) {
  const engine::Screen& screen = The<engine::Screen>();
  Texture& texture = *screen_.texture;
  if (texture.Size() != screen.Size()) texture.Resize(screen.Width(), screen.Height());
  The<Layout>().Run();
  return screen_.Paint(InOrder(true), gpu);
}

const Texture& Painter::PaintScreen() {
  // With a card in use, the frame's textures were painted there, and the CPU needs their pixels.
  if (gpu_) PaintTextures(nullptr);  // they may be on the screen
  PaintScreen(nullptr);
  return *screen_.texture;
}

void Painter::PaintTextures(Gpu* gpu) {
  std::vector<Camera*> cameras = InOrder(false);
  if (cameras.empty()) return textures_.clear();

  The<Layout>().Run();
  std::vector<Target> former = std::move(textures_);
  textures_.clear();
  // Each round takes all cameras of one texture. If A and C draw into one and B into another, A
  // and C are painted together, then B. Targets left in `former` are dropped with their pictures.
  while (!cameras.empty()) {
    std::shared_ptr<RenderTexture> texture = cameras[0]->target;
    std::vector<Camera*> own;
    std::ranges::copy_if(cameras, std::back_inserter(own), [&](Camera* camera) { return camera->target == texture; });
    std::erase_if(cameras, [&](Camera* camera) { return camera->target == texture; });
    auto known = std::ranges::find(former, texture, &Target::texture);
    textures_.push_back(known == former.end() ? Target{texture, {{0, 0, 0, 0}, false}} : std::move(*known));
    textures_.back().Paint(own, gpu);
  }
}

// ---- On the graphics card

/// Returns false if there is none, or not any more.
template <class Work>
bool Painter::OnGpu(const Work& work) {
  // Any std::exception from the work ends the use of the card until UseGpu brings another.
  if (!gpu_) return false;
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    The<Log>().Warning(std::string("Pictures are painted on the CPU from now on: ") + error.what());
    gpu_ = nullptr;
    return false;
  }
}

bool Painter::ShowScreen(Vector2 size, bool is_lost) {
  bool is_new = false;
  OnGpu([&] {
    // Painting stands first, so it isn't skipped when the window has lost its content.
    is_new = PaintScreen(gpu_.get()) || is_lost;
    if (is_new) gpu_->Show(size);
  });
  return is_new;
}

// Paints at once and on the CPU, past the Targets and their records.
void Camera::Render() {
  if (!target) return;  // the screen is painted anyway
  The<Layout>().Run();
  const Picture seen = CollectNow([this] {
    Picture picture;
    CameraView(*this).AddTo(picture);
    return picture;
  });
  PaintPixels(seen, *target);
}

}  // namespace engine

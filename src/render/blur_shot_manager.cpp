/*
 * Takes a picture of the screen, shrinks and smooths it on the CPU, and shows it as the backmost
 * child of a panel. Snapshot has to come before Mount, which does nothing without a picture.
 * Remove takes the backdrop away and, unless told otherwise, drops the picture too.
 */
#include "render/blur_shot_manager.h"

#include "engine/draw/painter.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/raw_image.h"

namespace pelm {

using engine::Pixel;
using engine::Texture;
using engine::The;

static const char* const kName = "BlurBackdrop";

BlurShotManager& BlurShotManager::Instance() { return The<BlurShotManager>(); }

/// The mean of a square of pixels.
static Pixel Mean(const Texture& picture, int left, int bottom, int size) {
  // A cell of 64 pixels adds up to at most 64 * 255 = 16320, far within an int. The division
  // rounds down, and the result is always opaque.
  int r = 0, g = 0, b = 0;
  for (int y = bottom; y < bottom + size; ++y) {
    for (int x = left; x < left + size; ++x) {
      const Pixel pixel = picture.Get(x, y);
      r += pixel.r, g += pixel.g, b += pixel.b;
    }
  }
  const int count = size * size;
  auto part = [&](int sum) { return static_cast<uint8_t>(sum / count); };
  return {part(r), part(g), part(b), 255};
}

void BlurShotManager::Snapshot() {
  constexpr int kCell = 8, kReach = 2;  // smaller, then smoothed; it is stretched to the screen again
  const Texture& screen = The<engine::Painter>().PaintScreen();
  // A screen of 1920 x 1080 becomes 240 x 135. Up to 7 columns and rows that fill no cell are left
  // out, and a tiny screen still gives one pixel.
  Texture small(std::max(screen.Width() / kCell, 1), std::max(screen.Height() / kCell, 1));
  for (int y = 0; y < small.Height(); ++y) {
    for (int x = 0; x < small.Width(); ++x) small.Set(x, y, Mean(screen, x * kCell, y * kCell, kCell));
  }
  // Goes to a second texture, since each mean of 5 x 5 needs neighbours that aren't smoothed yet.
  // At the edges Get is asked for coordinates from -2 up to the size plus 1, so it has to cope
  // with those outside.
  shot_ = std::make_shared<Texture>(small.Width(), small.Height());
  for (int y = 0; y < small.Height(); ++y) {
    for (int x = 0; x < small.Width(); ++x) shot_->Set(x, y, Mean(small, x - kReach, y - kReach, 2 * kReach + 1));
  }
}

void BlurShotManager::Mount(engine::SceneObject* object, float depth) {
  if (!object || !shot_ || object->Find(kName)) return;
  engine::SceneObject& backdrop = object->AddChild(kName);
  // The first sibling is drawn first, so the panel's other children cover it. The anchors and zero
  // offsets below stretch it over the whole parent.
  backdrop.SetSiblingIndex(0);
  backdrop.layer = object->layer;
  auto& area = backdrop.Add<engine::Area>();
  area.SetAnchors({0, 0}, {1, 1});
  area.SetOffsets({0, 0}, {0, 0});
  backdrop.SetLocalPosition({0, 0, depth});
  backdrop.Add<engine::RawImage>().SetTexture(shot_);
  backdrop_ = backdrop;
}

void BlurShotManager::Remove(bool keep_shot) {
  if (backdrop_) backdrop_->Destroy();
  backdrop_ = nullptr;
  // With keep_shot the same picture can be mounted again without a new Snapshot.
  if (!keep_shot) shot_ = nullptr;
}

void BlurShotManager::Describe(engine::TypeOf<BlurShotManager>& type) {
  type.ForScripts().StaticProperty("Instance", &BlurShotManager::Instance)
      .Method<&BlurShotManager::Snapshot>()
      .Method<&BlurShotManager::Mount>()
      .Method<&BlurShotManager::Remove>();
}

}  // namespace pelm

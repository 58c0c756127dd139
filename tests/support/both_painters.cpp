/*
 * Compares the painting done on the CPU with that done by OpenGL. One picture is taken from the
 * active cameras and given to both painters, so a difference can't come from the scene having
 * moved on. The CPU's result counts as right; each colour part of the GPU's pixels is held against
 * it, and isolated mistakes are forgiven before the rest are counted.
 */
#include "tests/support/both_painters.h"

#include <algorithm>

#include "engine/base/service.h"
#include "engine/draw/cpu/pixel_painter.h"
#include "engine/draw/gl/gl_painter.h"
#include "engine/draw/live_picture.h"
#include "engine/draw/painter.h"
#include "engine/render/camera.h"

namespace tests {

using engine::Pixel;
using engine::Texture;
using engine::The;

/// What the screen shows now. The painter of the screen may be a small part of a pixel behind.
static std::shared_ptr<const engine::Picture> Look(engine::Vector2 size) {
  std::vector<engine::Camera*> cameras = engine::Camera::AllActive();
  // Cameras that draw into a target of their own don't show on the screen. The others are ordered
  // by depth, and the stable sort keeps cameras of equal depth in the order they came in.
  std::erase_if(cameras, [](const engine::Camera* camera) { return camera->target != nullptr; });
  std::ranges::stable_sort(cameras, {}, &engine::Camera::depth);
  return engine::LivePicture({0, 0, 0, 1}, true).Look(cameras, size);
}

static std::vector<Pixel> PaintByGpu(const engine::Picture& picture, engine::Vector2 size) {
  engine::Regions all;
  // A single region covers the whole size, so that nothing is left unpainted.
  all.Add({0, 0, static_cast<int>(size.x), static_cast<int>(size.y)});
  engine::GlPainter painter;
  painter.Paint(picture, all, nullptr, size);
  return painter.ReadScreen();
}

/// What is wrong with a part of a pixel that is shown at this place, if anything is.
static std::string MistakeIn(uint8_t shown, const Texture& right, int x, int y, uint8_t Pixel::*part) {
  constexpr int kFew = 6;
  if (std::abs(shown - right.Pixels()[static_cast<size_t>(y) * right.Width() + x].*part) <= kFew) return "";
  // The pixel itself is off, so the range of it and its eight neighbours is taken. If they run
  // from 40 to 200, anything from 34 to 206 passes, which allows for an edge that falls one pixel
  // further on.
  int least = 255, most = 0;
  for (int dy : {-1, 0, 1}) {
    for (int dx : {-1, 0, 1}) {
      const int near = right.Get(x + dx, y + dy).*part;
      least = std::min(least, near);
      most = std::max(most, near);
    }
  }
  if (shown >= least - kFew && shown <= most + kFew) return "";
  return " " + std::to_string(x) + "," + std::to_string(y) + ": " + std::to_string(shown) + " is not between " +
         std::to_string(least) + " and " + std::to_string(most);
}

std::string BothPainters::Difference(int fine_points) const {
  // The screen is painted first because its size sets the size of both pictures.
  const engine::Vector2 size = The<engine::Painter>().PaintScreen().Size();
  const auto picture = Look(size);
  Texture right(static_cast<int>(size.x), static_cast<int>(size.y));
  engine::PaintPixels(*picture, right);
  const std::vector<Pixel> pixels = PaintByGpu(*picture, size);
  const auto width = static_cast<size_t>(right.Width());
  std::vector<std::string> mistakes(pixels.size());
  for (size_t i = 0; i < pixels.size(); ++i) {
    // Alpha is not compared.
    for (uint8_t Pixel::*part : {&Pixel::r, &Pixel::g, &Pixel::b}) {
      mistakes[i] += MistakeIn(pixels[i].*part, right, static_cast<int>(i % width), static_cast<int>(i / width), part);
    }
  }
  int count = 0;
  std::string first;
  // Stops one row early, so that the pixel in the next row can be looked up.
  for (size_t i = 0; i + width < pixels.size(); ++i) {
    // A mistake counts if the next pixel or the one in the next row is wrong too, so a lone point
    // is let through.
    if (mistakes[i].empty() || (mistakes[i + 1].empty() && mistakes[i + width].empty())) continue;
    if (count++ == 0) first = mistakes[i];
  }
  return count <= fine_points ? "" : std::to_string(count) + " differ, first at" + first;
}

}  // namespace tests

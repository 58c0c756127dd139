/*
 * Draws the pictures for figures pixel by pixel: faces and the soft spot of a shadow. A face is a
 * stack of shapes, each a function that gives the distance of a point from its edge, which Canvas
 * turns into coverage and blends over what is there. The order of painting is thus the order of
 * the layers. Finish turns the colours into bytes at the end.
 */
#include "tools/figures/face.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace figures {

using engine::Color;
using engine::Pixel;
using engine::Vector2;

// Goes the given part of the way to white, or to black if it is negative: 0.5 becomes 0.6 with
// 0.2, and 0.4 with -0.2. Alpha stays as it is.
Color Lighter(Color color, float by) {
  const auto move = [&](float part) {
    return std::clamp(by > 0 ? part + (1 - part) * by : part * (1 + by), 0.0f, 1.0f);
  };
  return {move(color.r), move(color.g), move(color.b), color.a};
}

namespace {

constexpr int kSize = 256;

/// Paints shapes over each other. Places go from -1 to 1 with y upwards; distances are negative inside.
class Canvas {
 public:
  explicit Canvas(Color ground) : texture_(std::make_shared<engine::Texture>(kSize, kSize)) {
    // Transparent, but still with the colour of the skin: texture filtering mixes neighbouring
    // pixels, and another colour here could show as a fringe around the shapes.
    ground.a = 0;
    colors_.assign(kSize * kSize, ground);
  }

  void Paint(Color color, const std::function<float(Vector2 point)>& distance, float soft = 2.5f / kSize) {
    for (int y = 0; y < kSize; ++y) {
      for (int x = 0; x < kSize; ++x) {
        // The middle of the pixel. Row 0 is at the bottom, as y goes upwards.
        const Vector2 point{(x + 0.5f) * 2 / kSize - 1, (y + 0.5f) * 2 / kSize - 1};
        // Half covered on the edge itself, fully at `soft` inside and not at all at `soft`
        // outside. The default makes an edge 2.5 pixels wide.
        const float part = std::clamp(0.5f - distance(point) / (2 * soft), 0.0f, 1.0f) * color.a;
        // Also keeps alpha above 0 for the division below.
        if (part <= 0) continue;
        Color& under = colors_[y * kSize + x];
        const float alpha = part + under.a * (1 - part);
        const auto mix = [&](float top, float below) { return (top * part + below * under.a * (1 - part)) / alpha; };
        under = {mix(color.r, under.r), mix(color.g, under.g), mix(color.b, under.b), alpha};
      }
    }
  }

  std::shared_ptr<engine::Texture> Finish() const {
    const auto byte = [](float part) { return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    for (int i = 0; i < kSize * kSize; ++i) {
      const Color& color = colors_[i];
      texture_->Edit()[i] = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    }
    return texture_;
  }

 private:
  std::vector<Color> colors_;
  std::shared_ptr<engine::Texture> texture_;
};

// Exact on the edge, but only roughly a distance elsewhere: 0.12 to the right of the cheek's oval
// it gives about 0.08. A soft edge is therefore wider along the longer radius.
auto Oval(Vector2 center, Vector2 radius) {
  return [=](Vector2 point) { return (glm::length((point - center) / radius) - 1) * std::min(radius.x, radius.y); };
}

/// An arc with round ends: `up` is how much higher its middle is, and `rise` how much it climbs to the right.
auto Arc(Vector2 center, float half_width, float up, float thickness, float rise = 0) {
  return [=](Vector2 point) {
    // Beyond the ends x stays at the last point of the arc, which makes them round. With `up` at
    // 0.16 the middle is 0.08 above the center and the ends 0.08 below.
    const float x = std::clamp(point.x - center.x, -half_width, half_width);
    const float y = center.y + up * (0.5f - x * x / (half_width * half_width)) + rise * x;
    return glm::length(point - Vector2(center.x + x, y)) - thickness;
  };
}

}  // namespace

std::shared_ptr<engine::Texture> DrawFace(const FaceLook& look) {
  Canvas canvas(look.skin);
  const Color dark{0.16f, 0.12f, 0.16f, 1}, white{1, 1, 1, 1}, blush{0.95f, 0.42f, 0.36f, 0.38f};
  for (const float side : {-1.0f, 1.0f}) {
    canvas.Paint(blush, Oval({side * 0.72f, -0.24f}, {0.22f, 0.15f}), 0.12f);
    const Vector2 eye{side * 0.46f, 0.13f};
    if (look.smiles) {
      canvas.Paint(dark, Arc(eye, 0.15f, 0.16f, 0.042f));
    } else {
      canvas.Paint(dark, Oval(eye, {0.155f, 0.25f}));
      // Moved to the same side in both eyes, not mirrored, as from a single light.
      canvas.Paint(white, Oval(eye + Vector2(0.05f, 0.1f), {0.054f, 0.07f}));
      canvas.Paint({1, 1, 1, 0.5f}, Oval(eye + Vector2(-0.045f, -0.115f), {0.032f, 0.038f}));
    }
    const float thickness = look.is_old ? 0.06f : 0.034f, height = look.smiles ? 0.66f : 0.6f;
    // The sign of the side makes both brows higher at their inner ends.
    canvas.Paint(look.brows, Arc({side * 0.46f, height}, 0.15f, 0.06f, thickness, -0.22f * side));
  }
  if (look.is_old) return canvas.Finish();
  const Color lips{0.62f, 0.25f, 0.24f, 1};
  if (look.smiles) {
    const auto lower = Oval({0, -0.44f}, {0.22f, 0.2f});
    // The larger of two distances is where both shapes overlap: here the oval below y = -0.44, an
    // open mouth with a straight upper edge. The tongue is cut the same way, 0.015 inside the lips
    // so that a rim is left.
    canvas.Paint(lips, [=](Vector2 point) { return std::max(lower(point), point.y + 0.44f); });
    const auto tongue = Oval({0, -0.63f}, {0.13f, 0.09f});
    canvas.Paint({0.95f, 0.5f, 0.45f, 1},
                 [=](Vector2 point) { return std::max(tongue(point), lower(point) + 0.015f); });
  } else {
    canvas.Paint(lips, Arc({0, -0.5f}, 0.15f, -0.09f, 0.024f));
  }
  return canvas.Finish();
}

std::shared_ptr<engine::Texture> DrawSpot() {
  constexpr int kWide = 64;
  auto texture = std::make_shared<engine::Texture>(kWide, kWide, Pixel{20, 24, 40, 0});
  for (int y = 0; y < kWide; ++y) {
    for (int x = 0; x < kWide; ++x) {
      const float out = glm::length(Vector2(x + 0.5f, y + 0.5f) / (kWide / 2.0f) - 1.0f);
      const float part = std::clamp(1 - out, 0.0f, 1.0f);
      // Fades smoothly from an alpha of about 110 in the middle to 0 at the rim: halfway out it is
      // 55. The corners lie beyond the rim and stay clear.
      texture->Set(x, y, {20, 24, 40, static_cast<uint8_t>(110 * part * part * (3 - 2 * part))});
    }
  }
  return texture;
}

}  // namespace figures

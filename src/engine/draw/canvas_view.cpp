#include "engine/draw/canvas_view.h"

#include <cmath>
#include <map>

#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/graphics/mask.h"

namespace engine {

Look LookOf(const Material& material) {
  Look look;
  look.gray = material.shader.find("Gray") != std::string::npos;
  if (material.shader.find("Add") != std::string::npos) look.mix = Look::Mix::Add;
  return look;
}

namespace {

/// What masks leave of the target: a rectangle where that says it all, and a picture of the shape where it doesn't.
struct Opening {
  Region clip;
  std::shared_ptr<const Picture> shape;
};

class Masks {
 public:
  Masks(const Region& all, const Matrix4& to_pixels) : all_{all, nullptr}, to_pixels_(to_pixels) {}

  const Opening& Of(const Mask* mask, const Canvas& canvas) {
    if (!mask) return all_;
    auto [place, is_new] = known_.try_emplace(mask);
    if (is_new) place->second = Make(*mask, canvas, Of(mask->Outer(), canvas));
    return place->second;
  }

 private:
  Opening Make(const Mask& mask, const Canvas& canvas, const Opening& outer) const {
    auto picture = std::make_shared<Picture>();
    picture->Clip(outer.clip);
    picture->Mask(outer.shape);
    if (Graphic* graphic = mask.Shape()) {
      for (const Shape& shape : graphic->Shapes(canvas.Scale())) {
        picture->Add(shape, to_pixels_ * mask.object().WorldMatrix(), 1 / std::max(graphic->GetColor().a, 0.01f));
      }
      return {outer.clip, picture};
    }
    Vector2 corners[4];
    bool is_flat = true;
    Shape shape;
    for (int i = 0; i < 4; ++i) {
      Vector4 corner = to_pixels_ * Vector4(Area::Of(mask.object())->Corners()[i], 1);
      corners[i] = Vector2(corner) / corner.w;
      is_flat = is_flat && corner.w > 0;
    }
    constexpr float kSlant = 0.01f;
    bool is_upright = std::abs(corners[0].x - corners[1].x) < kSlant &&
                      std::abs(corners[0].y - corners[3].y) < kSlant &&
                      std::abs(corners[2].x - corners[3].x) < kSlant && std::abs(corners[2].y - corners[1].y) < kSlant;
    if (is_flat && is_upright) {
      auto whole = [](float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); };
      auto [left, right] = std::minmax(corners[0].x, corners[2].x);
      auto [bottom, top] = std::minmax(corners[0].y, corners[2].y);
      return {outer.clip.And({whole(left), whole(bottom), whole(right), whole(top)}), outer.shape};
    }
    Rect rect = Area::Of(mask.object())->GetRect();
    shape.AddQuad({{rect.x, rect.y}, {}}, {{rect.x, rect.Top()}, {}}, {{rect.Right(), rect.Top()}, {}},
                  {{rect.Right(), rect.y}, {}});
    picture->Add(shape, to_pixels_ * mask.object().WorldMatrix());
    return {outer.clip, picture};
  }

  const Opening all_;
  const Matrix4& to_pixels_;
  std::map<const Mask*, Opening> known_;
};

}  // namespace

void AddGraphics(Picture& picture, std::span<const Shown> graphics, const Matrix4& to_pixels) {
  const Region all = picture.GetClip();
  Masks masks(all, to_pixels);
  for (const Shown& shown : graphics) {
    float alpha = shown.group ? shown.group->TotalAlpha() : 1;
    if (alpha <= 0) continue;
    const Opening& opening = masks.Of(shown.mask, *shown.canvas);
    if (opening.clip.IsEmpty()) continue;
    picture.Clip(opening.clip);
    picture.Mask(opening.shape);
    Look look = shown.graphic->material ? LookOf(*shown.graphic->material) : Look();
    if (shown.canvas->mode == Canvas::Mode::World) look.depth = Look::Depth::Test;
    Matrix4 to_target = to_pixels * shown.graphic->object().WorldMatrix();
    for (const Shape& shape : shown.graphic->Shapes(shown.canvas->Scale())) picture.Add(shape, to_target, alpha, look);
  }
  picture.Clip(all);
  picture.Mask(nullptr);
}

void AddScreenCanvases(Picture& picture) {
  std::vector<Shown> graphics;
  for (const Shown& shown : The<Canvases>().BackToFront()) {
    if (!shown.canvas->Eye()) graphics.push_back(shown);
  }
  Matrix4 to_pixels(1);  // the world of these canvases is the screen, however far from it they lie
  to_pixels[2][2] = 0;
  AddGraphics(picture, graphics, to_pixels);
}

std::vector<std::vector<Shown>> CanvasesOf(const Camera& camera) {
  std::vector<std::vector<Shown>> canvases;
  for (const Shown& shown : The<Canvases>().BackToFront()) {
    if (shown.canvas->Eye() != &camera || !(camera.culling_mask >> shown.graphic->object().layer & 1)) continue;
    if (canvases.empty() || canvases.back()[0].canvas != shown.canvas) canvases.emplace_back();
    canvases.back().push_back(shown);
  }
  return canvases;
}

}  // namespace engine

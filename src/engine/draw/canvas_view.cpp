/*
 * Turns the graphics on canvases into items, cut to what their masks leave open. ItemsOf remakes
 * only those marked as changed and then joins the items of all that is in sight. For each of them
 * Refresh asks Masks for the opening, skips what can't be seen and makes one item for each visible
 * shape. CollectNow goes around a whole collection and repeats it until no texture has changed
 * meanwhile.
 */
#include "engine/draw/canvas_view.h"

#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <map>

#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/graphics/mask.h"

namespace engine {

// The name of the shader has to match exactly; any other gives a plain look with the depth asked
// for. An overlay shader overrules that depth, even on a canvas in the world.
Look LookOf(const Material& material, Look::Depth depth) {
  struct Shader {
    std::string_view name;
    bool gray = false, adds = false, lies_over_all = false, is_closed = false;
  };
  static constexpr Shader special[] = {
      {.name = "UI/Gray", .gray = true},
      {.name = "Particles/Add", .adds = true},
      {.name = "UI/Overlay", .lies_over_all = true},
      {.name = "BrixGame/Character/Standard_Toon_light", .is_closed = true},
      {.name = "BrixGame/Character/Standard_Toon_Hair_light", .is_closed = true},
  };
  Look look{.depth = depth};
  const auto shader = std::ranges::find(special, std::string_view(*material.shader), &Shader::name);
  if (shader == std::end(special)) return look;
  look.gray = shader->gray;
  if (shader->adds) look.mix = Look::Mix::Add;
  if (shader->lies_over_all) look.depth = Look::Depth::Ignore;
  if (shader->is_closed) look.side = Look::Side::Front;
  return look;
}

namespace {

// Corners close to the camera's plane can land extremely far away. The limit of a million keeps
// them within what an int can hold.
int Whole(float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); }

Region Whole(const Rect& rect) { return {Whole(rect.x), Whole(rect.y), Whole(rect.Right()), Whole(rect.Top())}; }

/// What masks leave of the target: a rectangle where that says it all, and a picture of the shape where it doesn't.
struct Opening {
  Region clip;
  Item::Mask shape;
};

class Masks {
 public:
  explicit Masks(const Canvas& canvas) : view_(canvas.GetView()), all_{Whole(view_.pixels), {}} {}

  const Opening& Of(const Mask* mask) {
    if (!mask) return all_;
    // The entry is made before the outer masks are looked up, which may add more entries. Its
    // iterator stays valid because a std::map doesn't move its elements. Each mask is worked out
    // once for each Masks object.
    auto [place, is_new] = known_.try_emplace(mask);
    if (is_new) place->second = Make(*mask, Of(mask->Outer()));
    return place->second;
  }

 private:
  Opening Make(const Mask& mask, const Opening& outer) const {
    // The item starts out cut by the outer opening, so a picture made from it already contains the
    // masks further out.
    Item item{.to_target = view_.to_pixels * mask.object().WorldMatrix(), .clip = outer.clip, .mask = outer.shape};
    if (Graphic* graphic = mask.Shape()) {
      Picture picture;
      // Makes up for the graphic's own alpha: at 0.5 the factor is 2. The lower bound avoids a
      // division by zero and limits the factor to 100.
      item.color.a = 1 / std::max(graphic->GetColor().a, 0.01f);
      auto shapes = graphic->SharedShapes(view_.scale);
      for (const Shape& shape : *shapes) {
        // Points to one shape but shares ownership of the whole list, which therefore lives as
        // long as the item.
        item.shape = {shapes, &shape};
        item.SetTexture(shape.texture);
        picture.Add(item);
      }
      return {outer.clip, {std::make_shared<const Picture>(std::move(picture))}};
    }

    Vector2 corners[4];
    bool is_flat = true;
    for (int i = 0; i < 4; ++i) {
      Vector4 corner = view_.to_pixels * Vector4(Area::Of(mask.object())->Corners()[i], 1);
      corners[i] = Vector2(corner) / corner.w;
      // A corner with w of 0 or less isn't before the camera, and its divided position means
      // nothing. Such a mask takes the way over a picture.
      is_flat = is_flat && corner.w > 0;
    }
    constexpr float kSlant = 0.01f;
    // Corners 0 and 1 have to share a side, as do 2 and 3. A rectangle turned by a quarter
    // therefore fails too and becomes a picture.
    bool is_upright = std::abs(corners[0].x - corners[1].x) < kSlant &&
                      std::abs(corners[0].y - corners[3].y) < kSlant &&
                      std::abs(corners[2].x - corners[3].x) < kSlant && std::abs(corners[2].y - corners[1].y) < kSlant;
    if (is_flat && is_upright) {
      // Sorted, because a mirrored area has its first corner on the right or at the top.
      auto [left, right] = std::minmax(corners[0].x, corners[2].x);
      auto [bottom, top] = std::minmax(corners[0].y, corners[2].y);
      // An upright rectangle just narrows the clip, which needs no picture of its own, and the
      // outer shape is passed on.
      return {outer.clip.And({Whole(left), Whole(bottom), Whole(right), Whole(top)}), outer.shape};
    }
    Rect rect = Area::Of(mask.object())->GetRect();
    item.mesh = Mesh::Quad();
    item.to_target = glm::translate(item.to_target, Vector3(rect.Center(), 0));
    item.to_target = glm::scale(item.to_target, Vector3(rect.width, rect.height, 1));
    Picture picture;
    picture.Add(item);
    return {outer.clip, {std::make_shared<const Picture>(std::move(picture))}};
  }

  const Canvas::View& view_;
  const Opening all_;
  std::map<const Mask*, Opening> known_;
};

/// Says whether something may be seen there, before anything is made of it.
bool MayBeSeen(const std::optional<Rect>& bounds, const Matrix4& to_target, const Region& clip) {
  if (clip.IsEmpty()) return false;
  // Without known bounds it has to be taken as visible.
  if (!bounds) return true;
  // A rectangle of negative width or height has its edges swapped.
  auto [left, right] = std::minmax({bounds->x, bounds->Right()});
  auto [bottom, top] = std::minmax({bounds->y, bounds->Top()});
  return !BoundsOf({{left, bottom, 0}, {right, top, 0}}, to_target, clip).IsEmpty();
}

/// How finely its texts are made: pixels for a unit where it stands. A power of two, so that a moving camera doesn't
/// have them all made anew in every frame.
float FinenessOf(const Matrix4& to_target) {
  // The second point stands one unit above the origin, so their distance in the target is the size
  // of a unit in pixels.
  const Vector4 foot = to_target[3], head = foot + to_target[1];
  if (foot.w <= 0 || head.w <= 0) return 1;  // behind the camera
  const float height = glm::distance(Vector2(foot) / foot.w, Vector2(head) / head.w);
  // Rounded up to the next power: 3 pixels give 4, and 5 give 8. The results run from 0.25 to 8.
  return std::exp2(std::ceil(std::log2(std::clamp(height, 0.25f, 8.0f))));
}

void Refresh(Shown& shown, Masks& masks) {
  const Canvas::View& view = shown.canvas->GetView();
  // Who reads a place is told when it changes, so it's read of those too that can't be seen now.
  const Matrix4 to_target = view.to_pixels * shown.place->WorldMatrix();
  const Opening& opening = masks.Of(shown.mask);
  // Bounds are asked for again only after a redraw; a mere move changes the matrix and not them.
  if (std::exchange(shown.is_redrawn, false)) shown.bounds = shown.graphic->Bounds();
  // Empty items are also the sign by which ItemsOf takes it out of sight.
  if (shown.alpha <= 0 || !MayBeSeen(shown.bounds, to_target, opening.clip)) return shown.items.clear();

  const bool is_in_world = shown.canvas->mode == Canvas::Mode::World;
  Item item{.to_target = to_target,
            .color = {1, 1, 1, shown.alpha},
            .look = {.depth = is_in_world ? Look::Depth::Test : Look::Depth::Ignore},
            .clip = opening.clip,
            .mask = opening.shape};
  // The material replaces the whole look, so the depth chosen for the canvas is handed through.
  if (shown.graphic->material) item.look = LookOf(**shown.graphic->material, item.look.depth);
  size_t count = 0;
  // In the world the fineness follows from the distance to the camera; elsewhere the scale of the
  // canvas sets it.
  auto shapes = shown.graphic->SharedShapes(is_in_world ? FinenessOf(to_target) : view.scale);
  for (const Shape& shape : *shapes) {
    item.shape = {shapes, &shape};
    item.SetTexture(shape.texture);
    item.Measure();
    if (item.bounds.IsEmpty()) continue;
    if (count == shown.items.size()) shown.items.emplace_back();
    Keep(shown.items[count++], item);
  }
  shown.items.resize(count);
}

/// Whether its texture, or one that masks it, has changed since it was made.
bool IsOld(const std::shared_ptr<const Item>& item) {
  // Masks can lie within masks, so this goes down through the items of each mask's picture.
  return (item->texture && item->texture->Version() != item->texture_version) ||
         (item->mask.picture && std::ranges::any_of(item->mask.picture->Items(), IsOld));
}

void FindChangedTextures() {
  Canvases& canvases = The<Canvases>();
  for (CanvasLayer& layer : canvases.BackToFront()) {
    for (Shown* shown : layer.in_sight) {
      if (std::ranges::any_of(shown->items, IsOld)) canvases.Change(*shown);
    }
  }
}

}  // namespace

Picture CollectNow(const std::function<Picture()>& collect) {
  for (;;) {
    // Read before collecting, so that a change made by the collection itself shows. Items made
    // early in that round may hold a texture that a later text has altered, hence another round.
    const uint64_t textures = Texture::Changes();
    FindChangedTextures();
    Picture picture = collect();
    if (textures == Texture::Changes()) return picture;
  }
}

const std::vector<std::shared_ptr<const Item>>& ItemsOf(CanvasLayer& layer) {
  // The exchange comes first, so that is_new is cleared in any case. The items returned are the
  // layer's own and change with a later call.
  if (!std::exchange(layer.is_new, false) && layer.changed.empty()) return layer.items;
  // Lives for this call only, so that openings are worked out anew when masks have moved.
  Masks masks(*layer.canvas);
  std::vector<Shown*>& in_sight = layer.in_sight;
  const size_t before = in_sight.size();
  // The list is taken out first, so that what gets added to it during the loop stays for the next
  // call.
  for (Shown* shown : std::exchange(layer.changed, {})) {
    const bool was_in_sight = !shown->items.empty();
    shown->is_changed = false;
    Refresh(*shown, masks);
    // Only newcomers are added, or one that stays in sight would be listed twice.
    if (!was_in_sight && !shown->items.empty()) in_sight.push_back(shown);
  }
  // Sorts by address. Newcomers were put at the end; removing some keeps the order, so without
  // newcomers no sort is needed.
  if (in_sight.size() > before) std::ranges::sort(in_sight);  // they stand in that order
  std::erase_if(in_sight, [](const Shown* shown) { return shown->items.empty(); });
  layer.items.clear();
  for (const Shown* shown : in_sight) layer.items.insert(layer.items.end(), shown->items.begin(), shown->items.end());
  return layer.items;
}

}  // namespace engine

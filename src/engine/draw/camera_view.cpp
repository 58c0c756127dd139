/*
 * Turns what one camera sees into items in drawing order and keeps them between calls. AddTo
 * gathers what decides over the image, compares it with the last time, and rebuilds the background
 * and the world no further than the difference asks. The new signs go into seen_ first, because
 * the rebuilding steps read the matrix, the clip, the layers and the lamps from there. Canvas
 * layers join a copy of the world afterwards, since they aren't part of that comparison.
 */
#include "engine/draw/camera_view.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>

#include "engine/base/service.h"
#include "engine/draw/canvas_view.h"
#include "engine/draw/shadow_view.h"
#include "engine/object/scene_object.h"
#include "engine/ui/canvas.h"

namespace engine {

CameraView::Signs CameraView::Look() const {
  // Edges are rounded, not sizes: two views that meet at 100.5 both get 101, so there is neither a
  // gap nor an overlap.
  auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
  const Rect pixels = camera_->PixelRect();
  Signs signs{.to_pixels = camera_->ToPixels(),
              .clip = {whole(pixels.x), whole(pixels.y), whole(pixels.Right()), whole(pixels.Top())},
              .layers = camera_->culling_mask,
              .clear = camera_->clear,
              .background = camera_->background,
              .is_smooth = camera_->HasSmoothEdges(),
              .renderers = Renderer::Changes(),
              .settings = seen_changes,
              .textures = Texture::Changes(),
              .environment = The<Environment>()};
  // Without a target the alpha is fixed before the comparison, so that a change of it alone causes
  // no rebuild.
  if (!camera_->target) signs.background.a = 1;
  for (const Light* light : Light::AllActive()) {
    const Color& color = light->color;
    Vector3 shine = Vector3(color.r, color.g, color.b) * light->intensity;
    // A lamp holds the way towards the light, hence the minus.
    signs.lamps.push_back({light->culling_mask, {-light->object().Forward(), shine}});
  }
  return signs;
}

// The border itself counts as solid: 2500 doesn't let shine through, 2501 does.
static bool LetsShineThrough(int queue) { return queue > 2500; }

/// What is drawn first. A canvas before the camera hides what is solid behind it, but not what stands on it or nearer:
/// a figure on a panel is only hidden by canvases of a higher order, as message boxes are.
CameraView::Thing::Rank CameraView::Thing::RankBefore(float canvas) const {
  if (LetsShineThrough(queue)) return {1, sorting_layer, order, queue};
  // The margin of one percent keeps what stands on the canvas in front of it despite rounding.
  // With a canvas at 10, a solid thing at 12 goes into the first group and one at 10.05 doesn't.
  if (distance > canvas * 1.01f) return {0, sorting_layer, order, queue};
  // The overlay queue takes the place of its own, which puts it after a canvas of the same sorting
  // layer and order.
  return {1, sorting_layer, order, Material::kOverlay};
}

void CameraView::AddTo(Picture& picture) {
  Signs signs = Look();
  if (is_lively_ || !(signs == seen_)) {
    // Once the count of renderers is brought up to date in seen_, the next comparison tells
    // whether anything besides renderers has changed.
    const uint64_t renderers = std::exchange(seen_.renderers, signs.renderers);
    const bool is_same_otherwise = signs == seen_;
    seen_ = std::move(signs);
    if (!is_same_otherwise) RefreshBackground();
    // With the old count, lasting renderers that haven't changed since then keep their items.
    // After any other change 0 is passed, which also turns is_still_ off.
    RefreshWorld(is_same_otherwise ? renderers : 0);
  }
  std::vector<Thing> things = world_;
  // If no canvas raises this, each solid thing counts as farther and goes into the first group.
  float canvas = -INFINITY;  // how far the one before the camera is, if there is one
  for (CanvasLayer& layer : The<Canvases>().BackToFront()) {
    if (layer.canvas->Eye() != camera_) continue;
    const float distance = DistanceOf(layer.canvas->object());
    things.push_back({&ItemsOf(layer), "", layer.order, Material::kTransparent, distance});
    // Canvases in the world are drawn as well but don't move this border. Of several before the
    // camera, the farthest counts.
    if (layer.canvas->mode == Canvas::Mode::Camera) canvas = std::max(canvas, distance);
  }
  // Stable, so that things of equal rank and distance keep their order and don't flicker.
  std::ranges::stable_sort(things, [&](const Thing& a, const Thing& b) {
    const Thing::Rank first = a.RankBefore(canvas), second = b.RankBefore(canvas);
    if (first != second) return first < second;
    return a.distance > b.distance;  // what lets shine through goes over what is behind it
  });
  picture.Add(background_);
  for (const Thing& thing : things) picture.Add(*thing.items);
}

// Measured along the view, not straight to the object: 3 to the side and 10 ahead makes 10. Behind
// the camera it is negative.
float CameraView::DistanceOf(const SceneObject& object) const {
  return glm::dot(object.Position() - camera_->object().Position(), camera_->object().Forward());
}

void CameraView::RefreshBackground() {
  Item color{.color = seen_.background, .look = {.mix = Look::Mix::Replace}, .clip = seen_.clip};
  Item depth{.look = {.depth = Look::Depth::Forget}, .clip = seen_.clip};
  std::vector<const Item*> wanted;
  const Sky* sky = seen_.clear == Camera::Clear::Skybox ? Sky::Current() : nullptr;
  Item around = sky ? SkyItem(*sky) : Item();
  // The colour is wanted under a sky too, so that something fills the view when there is no
  // current sky.
  if (seen_.clear == Camera::Clear::Skybox || seen_.clear == Camera::Clear::Color) wanted.push_back(&color);
  if (around.texture) wanted.push_back(&around);
  // Depth is forgotten last, so that nothing drawn before it can hide the world.
  if (seen_.clear != Camera::Clear::Nothing) wanted.push_back(&depth);
  background_.resize(wanted.size());
  for (size_t i = 0; i < wanted.size(); ++i) {
    Item item = *wanted[i];
    item.Measure();
    Keep(background_[i], std::move(item));
  }
}

/// A ball around the camera, which looks at it from inside.
Item CameraView::SkyItem(const Sky& sky) const {
  Matrix4 place = glm::translate(Matrix4(1), camera_->object().Position());
  // A corner is scaled first, then turned, then moved to the camera. The ball thus travels along,
  // and the camera can't come nearer to its wall.
  place = glm::scale(place * glm::mat4_cast(FromEuler({0, 180, 0})), Vector3(camera_->near_plane + camera_->far_plane));
  Item item{.mesh = Mesh::Sphere(), .to_target = seen_.to_pixels * place, .clip = seen_.clip};
  item.SetTexture(*sky.picture);
  return item;
}

void CameraView::RefreshWorld(uint64_t since) {
  is_still_ = since > 0;
  is_lively_ = false;
  // The light of each layer is worked out again when an item first asks for it.
  lit_ = 0;
  world_.clear();
  ++look_;
  const std::vector<Renderer*>& active = Renderer::AllActive();
  for (Renderer* renderer : active) {
    Kept& kept = renderers_[renderer];
    kept.latest_look = look_;
    if (!kept.lasts || renderer->ChangedAt() > since) Refresh(*renderer, kept);
    // A single renderer that doesn't last is enough to make AddTo look at the world again next
    // time.
    is_lively_ |= !kept.lasts;
    // The thing points to the items inside the map entry. That holds while entries are added, as
    // an unordered_map doesn't move its elements.
    if (!kept.items.empty()) world_.push_back(kept.thing);
  }
  // By now each active renderer has an entry, so a larger map holds some that are gone. They carry
  // an older look_ and must go, or a new renderer at the same address would inherit their items.
  if (renderers_.size() > active.size())
    std::erase_if(renderers_, [this](const auto& entry) { return entry.second.latest_look != look_; });
  RefreshShadows(*camera_, {.to_target = seen_.to_pixels, .clip = seen_.clip}, shadows_);
  world_.push_back({&shadows_, "", 0, Material::kTransparent - 1, 0});  // over the ground
}

// Items on the same layer share one Lighting. The layer has to be from 0 to 31, as it picks a bit
// of lit_ and a place in light_.
std::shared_ptr<const Lighting> CameraView::LightOn(int layer) {
  if (lit_ >> layer & 1) return light_[layer];
  lit_ |= 1u << layer;
  const Environment& environment = seen_.environment;
  Lighting light{.ambient = {environment.ambient.r, environment.ambient.g, environment.ambient.b},
                 .has_fog = environment.has_fog,
                 .fog = environment.fog,
                 .fog_start = environment.fog_start,
                 .fog_end = environment.fog_end};
  for (const auto& [layers, lamp] : seen_.lamps) {
    // A lamp with the mask 0b1001 falls on the layers 0 and 3.
    if (layers >> layer & 1) light.lamps.push_back(lamp);
  }
  if (light.lamps.empty())
    light.lamps.push_back({Normalized({-0.4f, 0.8f, -0.5f}), Vector3(0.6f)});  // so that shapes can be told
  Keep(light_[layer], std::move(light));
  return light_[layer];
}

// The determinant is negative if an odd number of axes is flipped: a scale of (-1, 1, 1) mirrors,
// (-1, -1, 1) only turns. With bones, the first one speaks for all.
static bool IsMirrored(const Item& item) {
  const Matrix4 way = item.bones.empty() ? item.to_world : item.to_world * item.bones[0];
  return glm::determinant(glm::mat3(way)) < 0;
}

/// The look of a renderer's part: its own values go before those of the material.
static void SetSurface(Item& item, const Material& material, const Renderer& renderer,
                       const std::shared_ptr<Texture>& own_texture) {
  std::shared_ptr<Texture> texture = own_texture;
  const ShaderValues* const all[] = {&*renderer.overrides, &*material.values};
  for (const ShaderValues* values : all) {
    if (!texture) texture = ValueOf(values->textures, "_MainTex");
  }
  item.SetTexture(std::move(texture));

  // Reset, because the same item serves one part after the other.
  item.color = {};
  // For each name the renderer's value wins over the material's, but the two names multiply: 0.5
  // for both gives a quarter.
  for (const char* name : {"_Color", "_TintColor"}) {
    for (const ShaderValues* values : all) {
      auto found = values->colors.find(name);
      if (found == values->colors.end()) continue;
      item.color = item.color * found->second;
      break;
    }
  }
  // From the overlay queue on, depth is written again, although such things are sorted as letting
  // shine through.
  const bool is_solid = !LetsShineThrough(material.queue) || material.queue >= Material::kOverlay;
  item.look = LookOf(material, is_solid ? Look::Depth::TestAndWrite : Look::Depth::Test);
  // Mirroring reverses the winding of the triangles, so the other side has to be picked to show
  // the same faces.
  if (item.look.side == Look::Side::Front && IsMirrored(item)) item.look.side = Look::Side::Back;
}

void CameraView::Refresh(Renderer& renderer, Kept& kept) {
  const bool was_seen = !kept.items.empty();  // then it probably still is, and has to be looked at closely
  const bool is_in_sight = seen_.layers >> renderer.object().layer & 1 &&
                           (was_seen || !IsBeside(renderer.RoughPlace(), seen_.to_pixels, seen_.clip));
  // Out of sight, an appearance without a mesh empties the items. It lasts, so the renderer isn't
  // asked again until it or the view changes.
  const Renderer::Appearance appearance =
      is_in_sight ? renderer.SeenFrom(*camera_) : Renderer::Appearance{.lasts = true};
  kept.lasts = appearance.lasts;
  kept.items.resize(appearance.mesh ? RefreshItems(renderer, appearance, kept.items) : 0);
  // The thing may be out of date here, but without items RefreshWorld doesn't use it.
  if (!is_in_sight) return;

  const auto material = renderer.SharedMaterial();
  const std::string_view layer = *renderer.sorting_layer;
  kept.thing = {.items = &kept.items,
                .sorting_layer = layer == "Default" ? "" : layer,
                .order = renderer.order,
                .queue = material ? material->queue : renderer.DefaultMaterial().queue,
                .distance = DistanceOf(renderer.object())};
}

/// Returns how many there are now.
size_t CameraView::RefreshItems(const Renderer& renderer, const Renderer::Appearance& appearance, Items& items) {
  const Mesh& mesh = *appearance.mesh;
  Item item{.mesh = appearance.mesh,
            .mesh_version = mesh.Version(),
            .to_target = seen_.to_pixels * appearance.to_world,
            .to_world = appearance.to_world,
            .bones = appearance.bones,
            .clip = seen_.clip};
  item.Measure();
  if (item.bounds.IsEmpty() || mesh.parts.empty()) return 0;
  item.light = LightOn(renderer.object().layer);
  size_t count = 0;
  const auto& materials = renderer.SharedMaterials();
  // Surplus materials draw the last part once more: with 2 parts and 3 materials, part 1 is drawn
  // twice.
  for (size_t i = 0; i < std::max(mesh.parts.size(), materials.size()); ++i) {
    const Material* material = i < materials.size() ? materials[i].get() : nullptr;
    // A gap in the list, or a list that is too short, leaves the part out. The default material
    // steps in only if there are no materials at all.
    if (!material && !materials.empty()) continue;
    SetSurface(item, material ? *material : renderer.DefaultMaterial(), renderer, appearance.texture);
    if (item.texture && item.texture->IsEmpty()) continue;
    item.look.smooth = seen_.is_smooth;
    item.part = static_cast<int>(std::min(i, mesh.parts.size() - 1));
    if (count == items.size()) items.emplace_back();
    if (is_still_)
      KeepUnlessSeen(items[count++], item);
    else  // all of it moves, and neighbours have to stay side by side
      Keep(items[count++], item);
  }
  // Older items may still lie behind this count; Refresh cuts them off.
  return count;
}

}  // namespace engine

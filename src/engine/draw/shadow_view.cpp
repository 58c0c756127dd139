/*
 * Turns active casters into dark planes on the ground, each masked by a picture of its caster
 * pressed flat. RefreshShadows walks the casters, ShadowOf gathers the renderers of one, and AddTo
 * puts each mesh into the outline and widens the extent that later sizes the plane. One height is
 * used for the flattening and for the plane, so that both lie at the same level.
 */
#include "engine/draw/shadow_view.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/ground_shadows.h"
#include "engine/render/renderer.h"

namespace engine {

/// Pushes everything along `way` until it lies at one height.
static Matrix4 ToGround(Vector3 way, float height) {
  constexpr float kFlattest = -0.2f;  // so that no shadow is endless
  way.y = std::min(way.y, kFlattest);
  // The shift along the ground per unit of height: a point (x, y, z) lands at x - slope.x * (y -
  // height), and z likewise. With way (1, -2, 0) the slope is (-0.5, 0), so a point 4 above the
  // height moves 2 along x.
  Vector2 slope = Vector2(way.x, way.z) / way.y;
  Matrix4 flat(1);
  flat[1] = {-slope.x, 0, -slope.y, 0};
  flat[3] = {slope.x * height, height, slope.y * height, 1};
  return flat;
}

namespace {

/// The outline of one caster on the ground, and the room that it takes there.
struct Outline {
  Picture picture;
  Extent extent;
};

void AddTo(Outline& outline, const Renderer::Appearance& appearance, const Matrix4& to_ground, const Item& eye) {
  const Mesh& mesh = *appearance.mesh;
  const std::vector<Extent>& extents = mesh.Extents();
  for (size_t i = 0; i < extents.size(); ++i) {
    if (extents[i].IsEmpty()) continue;
    const Matrix4 way = to_ground * (i < appearance.bones.size() ? appearance.bones[i] : appearance.to_world);
    for (int corner = 0; corner < 8; ++corner) {
      // Each bit of corner picks the high or low side of one axis: corner 5 is binary 101, so high
      // x, low y, high z.
      auto side = [&](int axis) { return (corner >> axis & 1 ? extents[i].high : extents[i].low)[axis]; };
      outline.extent.Add(Vector3(way * Vector4(side(0), side(1), side(2), 1)));
    }
  }
  Item item = eye;
  item.mesh = appearance.mesh;
  item.mesh_version = mesh.Version();
  item.bones = appearance.bones;
  item.to_target = eye.to_target * to_ground * appearance.to_world;
  for (size_t part = 0; part < mesh.parts.size(); ++part) {
    item.part = static_cast<int>(part);
    outline.picture.Add(item);
  }
}

}  // namespace

static Item ShadowOf(SceneObject& caster, const GroundShadows& shadows, const Camera& camera, const Item& eye) {
  constexpr float kAbove = 0.02f;  // so that it isn't hidden by the ground
  float height = caster.Position().y + kAbove;
  Matrix4 to_ground = ToGround(shadows.object().Forward(), height);
  Outline outline;
  for (Renderer* renderer : caster.AllBelow<Renderer>()) {
    auto material = renderer->SharedMaterial();
    bool is_solid = (material ? material->queue : renderer->DefaultMaterial().queue) <= Material::kOpaque;
    if (!renderer->IsActive() || !is_solid) continue;
    // Tested after flattening, because a figure out of view can still throw its shadow into it.
    if (IsBeside(renderer->RoughPlace(), eye.to_target * to_ground, eye.clip)) continue;
    Renderer::Appearance appearance = renderer->SeenFrom(camera);
    if (appearance.mesh) AddTo(outline, appearance, to_ground, eye);
  }
  Item item = eye;
  // Without an outline the plain copy of `eye` goes back, which RefreshShadows drops if it has no
  // mesh or empty bounds.
  if (outline.extent.IsEmpty()) return item;
  Vector3 size = outline.extent.high - outline.extent.low, middle = (outline.extent.high + outline.extent.low) / 2.0f;
  Matrix4 place(1);
  place[0].x = size.x;
  place[2].z = size.z;
  place[3] = {middle.x, height, middle.z, 1};
  item.mesh = Mesh::Plane();
  item.to_target = eye.to_target * place;
  item.color = shadows.color;
  item.look.depth = Look::Depth::Test;
  item.mask = {std::make_shared<const Picture>(std::move(outline.picture))};
  item.Measure();
  return item;
}

void RefreshShadows(const Camera& camera, const Item& eye, std::vector<std::shared_ptr<const Item>>& items) {
  size_t count = 0;
  for (const GroundShadows* shadows : GroundShadows::AllActive()) {
    for (const Ref<SceneObject>& caster : *shadows->casters) {
      if (!caster || !caster->IsActive()) continue;
      Item shadow = ShadowOf(*caster, *shadows, camera, eye);
      if (!shadow.mesh || shadow.bounds.IsEmpty()) continue;
      // Slots from the last call are filled again in order, so a shadow that is the same in the
      // same slot keeps its item, and DifferenceTo, which compares addresses, finds no change.
      if (count == items.size()) items.emplace_back();
      KeepUnlessSeen(items[count++], std::move(shadow));
    }
  }
  items.resize(count);
}

}  // namespace engine

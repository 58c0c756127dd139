/*
 * Turns a sprite into one textured quad in the object's own space, sized in units and laid around
 * the pivot. The last mesh is kept and handed out again as long as its corners, texture
 * coordinates and colors are equal.
 */
#include "engine/render/sprite_renderer.h"

#include "engine/object/scene_object.h"

namespace engine {

Renderer::Appearance SpriteRenderer::SeenFrom(const Camera&) {
  // Also keeps the division below from a scale of 0.
  if (!sprite || !sprite->texture || sprite->pixels_per_unit <= 0) return {};
  Vector2 size = Vector2(sprite->rect.width, sprite->rect.height) / sprite->pixels_per_unit;
  Vector2 flip(flip_x ? -1 : 1, flip_y ? -1 : 1);
  // A rect of 100 by 50 pixels at 100 per unit with pivot (0.5, 0.5) runs from (-0.5, -0.25) to
  // (0.5, 0.25). With flip_x, low.x becomes 0.5 and high.x -0.5, which mirrors it about the pivot.
  Vector2 low = -sprite->pivot * size * flip, high = low + size * flip;
  auto mesh = std::make_shared<Mesh>();
  mesh->AddQuad({Vector3(low, 0), {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}}, -kForward);
  mesh->normals.clear();  // the light has no say
  mesh->colors.assign(4, color);
  Vector2 whole = sprite->texture->Size();
  for (Vector2& uv : mesh->uvs) {
    // Maps the quad's 0 to 1 onto the rect's share of the texture: x 64 and width 32 of 256 give
    // 0.25 to 0.375.
    uv = (Vector2(sprite->rect.x, sprite->rect.y) + uv * Vector2(sprite->rect.width, sprite->rect.height)) / whole;
  }
  bool is_same = mesh_ && mesh_->vertices == mesh->vertices && mesh_->uvs == mesh->uvs && mesh_->colors == mesh->colors;
  if (!is_same) mesh_ = std::move(mesh);
  return {.mesh = mesh_, .to_world = object().WorldMatrix(), .texture = sprite->texture, .lasts = true};
}

const Material& SpriteRenderer::DefaultMaterial() const {
  static const Material material("Sprite", Material::kTransparent);
  return material;
}

void SpriteRenderer::Describe(TypeOf<SpriteRenderer>& type) {
  type.ForScripts("Engine")
      .Base<Renderer>()
      .Field<&SpriteRenderer::sprite>()
      .Field<&SpriteRenderer::color>()
      .Field("flipX", &SpriteRenderer::flip_x)
      .Field("flipY", &SpriteRenderer::flip_y);
}

}  // namespace engine

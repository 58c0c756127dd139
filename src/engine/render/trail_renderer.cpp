/*
 * Remembers where the object was each time it was seen, and spans a ribbon through those places
 * that faces the camera. The places are in world space, so the Appearance keeps its identity
 * matrix. Recording happens in SeenFrom itself, which therefore asks to be called in every frame
 * while there is a ribbon.
 */
#include "engine/render/trail_renderer.h"

#include "engine/base/clock.h"
#include "engine/base/service.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace engine {

Renderer::Appearance TrailRenderer::SeenFrom(const Camera& camera) {
  double now = The<Clock>().Time();
  Vector3 here = object().Position();
  // An object at rest adds no places, so its ribbon shrinks away as the old ones expire.
  if (places_.empty() || places_.back().position != here) places_.push_back({here, now});
  while (!places_.empty() && places_.front().time < now - time) places_.pop_front();
  if (places_.size() < 2) return {.lasts = true};  // until it moves

  auto mesh = std::make_shared<Mesh>();
  mesh->parts.emplace_back();
  for (size_t i = 0; i < places_.size(); ++i) {
    Vector3 place = places_[i].position;
    // Takes the direction from the neighbors on both sides, or from the place itself where one is
    // missing at an end.
    Vector3 along = places_[std::min(i + 1, places_.size() - 1)].position - places_[i == 0 ? 0 : i - 1].position;
    Vector3 across = Normalized(glm::cross(along, place - camera.object().Position())) * width / 2.0f;
    // Falls from 1 to 0 with age: 0.1 seconds out of 0.5 give 0.8. It sets both the fading and the
    // texture coordinate along the ribbon.
    float part = 1 - static_cast<float>(now - places_[i].time) / time;
    engine::Color faded = color;
    faded.a *= part;
    int here_index = static_cast<int>(mesh->vertices.size());
    for (float side : {0.0f, 1.0f}) {
      mesh->vertices.push_back(place + across * (side * 2 - 1));
      mesh->uvs.emplace_back(part, side);
      mesh->colors.push_back(faded);
    }
    if (i > 0) {
      // Joins this pair of corners to the one before. For here_index 2 the triangles are 0, 1, 3
      // and 0, 3, 2.
      for (int corner : {-2, -1, 1, -2, 1, 0}) mesh->parts[0].push_back(here_index + corner);
    }
  }
  return {.mesh = std::move(mesh)};
}

const Material& TrailRenderer::DefaultMaterial() const {
  static const Material material("Particles/Add", Material::kTransparent);
  return material;
}

void TrailRenderer::Describe(TypeOf<TrailRenderer>& type) {
  type.ForScripts("Engine")
      .Base<Renderer>()
      .Field<&TrailRenderer::time>()
      .Field<&TrailRenderer::width>()
      .Field<&TrailRenderer::color>()
      .Method<&TrailRenderer::Clear>();
}

}  // namespace engine

/*
 * Makes the components of this directory known to the type system in one call. In the list,
 * Renderer stands before the types derived from it, and MeshRenderer before SkinnedMeshRenderer.
 */
#include "engine/render/register.h"

#include "engine/render/camera.h"
#include "engine/render/ground_shadows.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/render/sky.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/trail_renderer.h"
#include "engine/type/type_of.h"

namespace engine {

void RegisterRender() {
  Type::Register<Camera, Light, Sky, GroundShadows, Renderer, MeshRenderer, SkinnedMeshRenderer, SpriteRenderer,
                 TrailRenderer, ParticleSystem>();
}

}  // namespace engine

#include "engine/render/register.h"

#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/trail_renderer.h"
#include "engine/type/type_of.h"

namespace engine {

void RegisterRender() {
  Type::Register<Texture, RenderTexture, Sprite, Material, Mesh, Camera, Light, Renderer, MeshRenderer,
                 SkinnedMeshRenderer, SpriteRenderer, TrailRenderer, ParticleSystem>();
}

}  // namespace engine

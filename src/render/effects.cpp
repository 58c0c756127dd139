/*
 * Lends a copy of an effect from the pool of its name, puts it in place, starts its particles and
 * plans its return. PlayEffectOnPosition is the same for a fixed point instead of an object.
 */
#include "render/effects.h"

#include "assets/pools/pool_module.h"
#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "engine/render/particle_system.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::SceneObject;

SceneObject& EffectRoot() { return RootObject("ParticleSystemRoot"); }

PoolCtrl* CreateEffect(const std::string& name, const EffectSettings& settings) {
  SceneObject& place = settings.place ? *settings.place : EffectRoot();
  // The place gives the position in any case, but the copies become its children, and so move with
  // it, only with stays_below_place.
  SceneObject& root = settings.stays_below_place ? place : EffectRoot();
  const auto pool = Module<PoolModule>().CreatePool(name, settings.prefab.Get(), 1, false, &root);
  if (!pool) {
    DebugLog::LogErrorFormat("CreateEffect:kPool == null");
    return nullptr;
  }
  PoolCtrl* effect = Lend(*pool, place.Position(), engine::kNoRotation, settings.pauses_with_battle);
  if (!effect) {
    DebugLog::LogErrorFormat("Create ParticleSystem Spawn failed:{0}", name);
    return nullptr;
  }
  for (auto* particles : effect->object().AllBelow<engine::ParticleSystem>()) particles->Play();
  // With a lifetime of 0 no return is planned, and the caller has to call Release.
  if (settings.lifetime != 0) effect->Release(settings.lifetime);
  return effect;
}

PoolCtrl* PlayEffectOnPosition(const std::string& name, engine::Vector3 position, float lifetime) {
  PoolCtrl* effect = CreateEffect(name, {.lifetime = lifetime});
  // The effect has started at the root's position by now, and is moved within the same call.
  if (effect) effect->object().SetPosition(position);
  return effect;
}

}  // namespace pelm

#pragma once

#include <string>

#include "assets/pools/pool_ctrl.h"
#include "engine/math/math.h"

namespace pelm {

/// How an effect plays. Its copies come out of a pool with the effect's name.
struct EffectSettings {
  float lifetime = 15;  // seconds until it goes; 0: when its owner releases it
  bool pauses_with_battle = false;
  engine::Ref<engine::SceneObject> place;   // where it appears; without one at the world's origin
  bool stays_below_place = false;           // the pool's copies lie there, instead of with all effects
  engine::Ref<engine::SceneObject> prefab;  // without one, that of its name out of the asset bundles
};

/// Starts all particles of an effect. Returns nullptr, with a line in the log, if there is no such effect.
PoolCtrl* CreateEffect(const std::string& name, const EffectSettings& settings = {});
PoolCtrl* PlayEffectOnPosition(const std::string& name, engine::Vector3 position, float lifetime = 15);

/// What all effects lie below. It survives scene changes.
engine::SceneObject& EffectRoot();

}  // namespace pelm

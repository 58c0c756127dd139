#pragma once

#include <functional>

#include "engine/object/behaviour.h"

namespace pelm {

/// Sits on a copy that a pool lent out, and gives it back: now, or after a while.
///
///     auto& effect = pool->Spawn(place, engine::kNoRotation)->GetOrAdd<PoolCtrl>();
///     effect.SetReleaseFunc(pool->UnSpawnFunc());
///     effect.Initialize(true);
///     effect.Release(1.5f);
class PoolCtrl : public engine::Behaviour {
 public:
  using ReleaseFunc = std::function<void(engine::SceneObject& copy)>;

  void SetReleaseFunc(ReleaseFunc releaseFunc) { release_func_ = std::move(releaseFunc); }

  /// From now on the copy is in use. A delayed release may stand still while the battle is paused.
  virtual void Initialize(bool pauseWithBattle);
  bool IsInitialized() const { return is_initialized_; }

  /// Gets what the copy will need, before it is in use.
  virtual void PreloadSync() {}

  virtual void Release();
  /// After so many seconds of game time; 0 is now. A later call or use takes the place of this one.
  virtual void Release(float delay);

  static void Describe(engine::TypeOf<PoolCtrl>& type);

 protected:
  /// Called every frame. Gives false while the battle holds it.
  virtual bool OnTick(float frameTime);

 private:
  void Update() override;

  ReleaseFunc release_func_;
  bool is_initialized_ = false;
  bool pauses_with_battle_ = true;
  float release_delay_ = 0;
};

}  // namespace pelm

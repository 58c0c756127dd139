#pragma once

#include <functional>

#include "assets/pools/game_object_pool.h"
#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// Sits on a copy that a pool lent out, and gives it back: now, or after a while.
///
///     PoolCtrl* effect = Lend(*pool, place, engine::kNoRotation, true);
///     if (effect) effect->Release(1.5f);
class PoolCtrl : public engine::Behaviour {
 public:
  using ReleaseFunc = std::function<void(engine::SceneObject& copy)>;

  void SetReleaseFunc(ReleaseFunc releaseFunc) { release_func_ = std::move(releaseFunc); }

  /// From now on the copy is in use. A delayed release may stand still while the battle is paused.
  void Initialize(bool pauseWithBattle);
  bool IsInitialized() const { return is_initialized_; }
  int Use() const { return use_; }  // counts the uses; see Lent

  /// Gets what the copy will need, before it is in use.
  virtual void PreloadSync() {}

  virtual void Release();
  /// After so many seconds of game time; 0 is now. A later call or use takes the place of this one.
  virtual void Release(float delay);

  static void Describe(engine::TypeOf<PoolCtrl>& type);

 protected:
  /// Called every frame. Returns false while the battle holds it.
  virtual bool OnTick(float frameTime);

 private:
  void Update() override;

  ReleaseFunc release_func_;
  int use_ = 0;
  bool is_initialized_ = false;
  bool pauses_with_battle_ = true;
  float release_delay_ = 0;
};

/// The way out of a pool: a copy at that place of the world, in use from now on, with a PoolCtrl or a class derived
/// from it that knows the way back. `use` is what its Initialize gets. nullptr if the pool has no copy left and no
/// template.
template <class Ctrl = PoolCtrl, class... Use>
Ctrl* Lend(GameObjectPool& pool, engine::Vector3 position, engine::Quaternion rotation, const Use&... use) {
  engine::SceneObject* copy = pool.Spawn(position, rotation);
  if (!copy) return nullptr;
  auto& ctrl = copy->GetOrAdd<Ctrl>();
  ctrl.SetReleaseFunc(pool.UnSpawnFunc());  // first, for it may be over as soon as it begins
  ctrl.Initialize(use...);
  return &ctrl;
}

/// A copy during one use: reads as null once the copy is lent to somebody else. A Ref would lead to their copy.
template <class Ctrl>
class Lent {
 public:
  Lent() = default;
  Lent(Ctrl* ctrl) : ctrl_(ctrl), use_(ctrl ? ctrl->Use() : 0) {}

  Ctrl* Get() const { return ctrl_ && ctrl_->Use() == use_ ? ctrl_.Get() : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  engine::Ref<Ctrl> operator->() const { return Get(); }

 private:
  engine::Ref<Ctrl> ctrl_;
  int use_ = 0;
};

}  // namespace pelm

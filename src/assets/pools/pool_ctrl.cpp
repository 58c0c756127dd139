/*
 * Gives a lent copy back through its release function, at once or when a countdown in Update runs
 * out. Initialize begins a use and Release ends it; a Release without a use before it only logs an
 * error.
 */
#include "assets/pools/pool_ctrl.h"

#include "config/log/debug_log.h"
#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "framework/game_clock.h"

namespace pelm {

void PoolCtrl::Initialize(bool pauseWithBattle) {
  // A Lent from an earlier use holds the old number, and reads as null from here on.
  ++use_;
  // Drops a countdown left from the last use, which would otherwise end this one early.
  release_delay_ = 0;
  is_initialized_ = true;
  pauses_with_battle_ = pauseWithBattle;
}

void PoolCtrl::Release() {
  if (!is_initialized_)
    DebugLog::LogErrorFormat("Release error!{0}", object().name);
  else if (!release_func_)
    DebugLog::LogErrorFormat("m_kReleaseFunc == null");
  else
    release_func_(object());
  is_initialized_ = false;
  release_delay_ = 0;
}

void PoolCtrl::Release(float delay) {
  release_delay_ = delay;
  if (delay == 0) Release();
}

void PoolCtrl::Update() { OnTick(engine::The<engine::Clock>().FrameTime()); }

bool PoolCtrl::OnTick(float frameTime) {
  if (OfVisit<GameClock>().is_battle_paused && pauses_with_battle_) return false;
  if (release_delay_ <= 0) return true;
  // With a delay of 1.5 and frames of 0.5, it goes to 1, 0.5 and 0, and the third frame releases.
  release_delay_ -= frameTime;
  if (release_delay_ > 0) return true;
  object().SetLocalPosition(engine::kZero);
  object().SetLocalScale(engine::kOne);
  Release();
  return true;
}

void PoolCtrl::Describe(engine::TypeOf<PoolCtrl>& type) {
  type.ForScripts("GameBase")
      .Method<&PoolCtrl::SetReleaseFunc>()
      .Method<&PoolCtrl::IsInitialized>()
      .Method<&PoolCtrl::Initialize>()
      .Method("Release", [](PoolCtrl& self) { self.Release(); })
      .Method("Release", [](PoolCtrl& self, float delay) { self.Release(delay); });
}

}  // namespace pelm

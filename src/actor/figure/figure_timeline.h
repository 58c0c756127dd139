#pragma once

#include <functional>
#include <string>

#include "assets/pools/pool_ctrl.h"

namespace pelm {

/// A timeline that plays on a figure: its steps, a skill. Timelines belong to the battle, which stands above this
/// folder; this is as much of them as figures need.
class FigureTimeline : public PoolCtrl {
 public:
  /// By force: without letting anything end nicely.
  virtual void Stop(bool force) = 0;

  /// Plays one whose template is loaded. nullptr if there is no such timeline, or `player` isn't set.
  static FigureTimeline* Play(const std::string& name, engine::SceneObject& figure) {
    return player ? player(name, figure) : nullptr;
  }
  using Player = std::function<FigureTimeline*(const std::string& name, engine::SceneObject& figure)>;
  static inline Player player;  // set by the folder that has them
};

}  // namespace pelm

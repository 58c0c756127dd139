#pragma once

namespace pelm {

/// The player's home. There is none yet.
class GameHomeSceneControl {
 public:
  static inline bool isFirstEnterHome = true;
};

}  // namespace pelm

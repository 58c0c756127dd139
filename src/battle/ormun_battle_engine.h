#pragma once

namespace pelm {

/// Stages the battles. There are none yet.
class OrmunBattleEngine {
 public:
  static inline bool IsPause = false;
};

}  // namespace pelm

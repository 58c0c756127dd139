#pragma once

#include "engine/routine/routine.h"

namespace pelm {

enum class DisplayLoadingType {
  Scene,  // a panel of its own, before an empty scene "Loading"
  Fade    // to black and back
};

/// Covers a change of scenes. Each change has one of these: Start covers the screen, and ends when that is done;
/// Complete uncovers it.
class LoadingManager {
 public:
  DisplayLoadingType LoadingType = DisplayLoadingType::Scene;
  float FadeDuration = 0.5f;  // seconds, each way

  engine::Routine Start() const;
  engine::Routine Complete() const;
  static void Abort();  // only closes the panel
};

}  // namespace pelm

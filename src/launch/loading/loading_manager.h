#pragma once

#include "engine/routine/routine.h"

namespace pelm {

enum class DisplayLoadingType {
  Scene,  // a panel of its own, before an empty scene "Loading"
  Fade    // to black and back
};

/// Covers a change of scenes. Each change has one of these: Start covers the screen, and ends when that is done;
/// Complete uncovers it. The screen doesn't stay black after a change that ends without it.
class LoadingManager {
 public:
  LoadingManager() = default;
  ~LoadingManager();
  LoadingManager(const LoadingManager&) = delete;

  DisplayLoadingType LoadingType = DisplayLoadingType::Scene;
  float FadeDuration = 0.5f;  // seconds, each way

  engine::Routine Start();
  engine::Routine Complete();  // goes on without this
  static void Abort();         // only closes the panel

 private:
  bool is_black_ = false;
};

}  // namespace pelm

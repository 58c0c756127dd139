#pragma once

#include <string>

#include "engine/routine/routine.h"

namespace pelm {

/// The pictures of the update panel stand still while one of these lives: something else wants the player's eye.
class StillPictures {
 public:
  StillPictures();
  ~StillPictures();

 private:
  bool were_playing_;
};

/// Tells the player what failed, and waits for his word. False if the question went away without it.
engine::RoutineOf<bool> AskToTryAgain(std::string text);

}  // namespace pelm

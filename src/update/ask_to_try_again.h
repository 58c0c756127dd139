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

/// Tells the player what failed, and ends when they want to try again. Throws std::runtime_error if the question goes
/// away without an answer.
engine::Routine AskToTryAgain(std::string text);

}  // namespace pelm

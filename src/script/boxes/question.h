#pragma once

#include <string>

#include "engine/routine/routine.h"
#include "script/boxes/ui_message_box_info.h"

namespace pelm {

enum class Answer {
  Ok,
  Cancel,
  None  // the box went away without one, or couldn't be shown
};

/// A message box that a routine waits for. It closes with the answer, and when the routine is stopped. If several ask
/// the same at once, there is one box, and all get its answer.
engine::RoutineOf<Answer> Ask(UI_MessageBox_Info box);
/// With one button. Returns whether it was pressed.
engine::RoutineOf<bool> Confirm(std::string text);

}  // namespace pelm

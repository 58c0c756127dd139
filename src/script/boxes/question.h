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

/// A message box that a routine waits for. It closes with the answer. Whoever asks what is being asked already gets
/// that answer too.
engine::RoutineOf<Answer> Ask(UI_MessageBox_Info box);
/// With one button. Gives whether it was pressed.
engine::RoutineOf<bool> Confirm(std::string text);

}  // namespace pelm

/*
 * Adds a command that shows its words in a message box, where both buttons only close it.
 */
#include "script/boxes/message_command.h"

#include "engine/control/commands.h"
#include "script/boxes/ui_message_box_manager.h"

namespace pelm {

using engine::RoutineOf;
using engine::Words;

static RoutineOf<std::string> ShowMessage(Words words) {
  auto& boxes = UI_MessageBox_Manager::GetInst();
  const auto close = [&boxes] { boxes.CloseUI(); };
  // NeedUnique keeps its default of true, so the same message given again while its box is shown
  // or saved ends in the error.
  if (!boxes.ShowMessageBox_OKCancel({.ContentText = words.From(0), .OkFunc = close, .CancelFunc = close}))
    throw std::runtime_error("there is such a box already, or it can't be shown");
  co_return "";
}

void AddMessageCommand() {
  engine::The<engine::Commands>().Add("message", "<text> ...", "shows a message box", ShowMessage);
}

}  // namespace pelm

#include "script/panels/panel_commands.h"

#include "engine/control/commands.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/panels/panel_manager.h"

namespace pelm {

using engine::RoutineOf;
using engine::Words;

static RoutineOf<std::string> OpenAt(Words words) {
  const auto opened = std::make_shared<engine::Ref<engine::SceneObject>>();  // this may have ended when it arrives
  const auto keep = [opened](engine::SceneObject& panel) { *opened = panel; };
  if (words[0].find('/') != std::string::npos)
    PanelManager::CreatePanel(words[0], keep, true);
  else  // as scripts do, so that it comes in front of theirs
    PanelManager::CreatePanel(words[0], [keep](engine::Value, engine::SceneObject& panel) { keep(panel); }, {});
  for (int frames = 0; !*opened && frames < 60; ++frames) co_await engine::NextFrame();
  if (!*opened) throw std::runtime_error("it didn't open; the log says why");
  co_return (*opened)->Path();
}

static RoutineOf<std::string> ShowMessage(Words words) {
  auto& boxes = UI_MessageBox_Manager::GetInst();
  const auto close = [&boxes] { boxes.CloseUI(); };
  if (!boxes.ShowMessageBox_OKCancel({.ContentText = words.From(0), .OkFunc = close, .CancelFunc = close}))
    throw std::runtime_error("there is such a box already, or it can't be shown");
  co_return "";
}

void AddPanelCommands() {
  auto& commands = engine::The<engine::Commands>();
  commands.Add("panel", "<path>", "opens a panel; one with a / in its path is part of the package", OpenAt);
  commands.Add("message", "<text> ...", "shows a message box", ShowMessage);
}

}  // namespace pelm

#include "script/panels/panel_commands.h"

#include "engine/control/commands.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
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

void AddPanelCommands() {
  engine::The<engine::Commands>().Add("panel", "<path>",
                                      "opens a panel; one with a / in its path is part of the package", OpenAt);
}

}  // namespace pelm

/*
 * Adds the command "panel", which opens a panel by its path, waits frame by frame while the
 * request is pending, then switches the panel on and answers with its Path(). One that is already
 * open isn't asked for again.
 */
#include "script/panels/panel_commands.h"

#include "engine/control/commands.h"
#include "engine/object/scene_object.h"
#include "script/host/call_method.h"
#include "script/panels/panel_manager.h"

namespace pelm {

using engine::RoutineOf;
using engine::Words;

static int Ask(const std::string& path) {
  // A local panel opens within this call and the request is 0, so the loop in OpenAt doesn't wait.
  if (path.find('/') != std::string::npos) return PanelManager::CreatePanel(path, PanelManager::Created(), true);
  return PanelManager::CreatePanel(path, engine::Callable(), engine::Table());  // in front of those of the scripts
}

static RoutineOf<std::string> OpenAt(Words words) {
  const std::string& path = words[0];
  if (!PanelManager::Find(path)) {
    const int request = Ask(path);
    while (PanelManager::IsComing(request)) co_await engine::NextFrame();
    if (auto* panel = PanelManager::Find(path)) CallMethod("Panels", "Opened", {panel});
  }
  // Looked up again, because the script function Opened may have closed it.
  auto* panel = PanelManager::Find(path);
  if (!panel) throw std::runtime_error("it didn't open; the log says why");
  panel->SetActive(true);  // a button may just have hidden it
  co_return panel->Path();
}

void AddPanelCommands() {
  engine::The<engine::Commands>().Add("panel", "<path>",
                                      "opens a panel; one with a / in its path is part of the package", OpenAt);
}

}  // namespace pelm

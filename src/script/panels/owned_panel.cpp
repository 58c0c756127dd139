/*
 * Ties one panel to its owner by way of PanelManager: Show asks for it, Arrived takes it over, and
 * Close withdraws the request and closes the panel.
 */
#include "script/panels/owned_panel.h"

#include <utility>

#include "engine/base/log.h"

namespace pelm {

OwnedPanel::~OwnedPanel() {
  engine::Guard("Closing a panel with its owner", [&] { Close(); });
}

void OwnedPanel::Show(PanelManager::Created what) {
  what_ = std::move(what);
  if (panel_) return Arrived(*panel_);
  if (IsComing()) return;
  const engine::Ref self(this);  // the panel may come at once, and whoever hears of it may end this
  const auto arrived = [self](engine::SceneObject& panel) {
    self ? self->Arrived(panel) : PanelManager::ClosePanelUI(&panel);
  };
  const int request = PanelManager::CreatePanel(path_, arrived, is_local_);
  if (self) request_ = request;
}

void OwnedPanel::Arrived(engine::SceneObject& panel) {
  panel_ = panel;
  request_ = 0;
  // Moved to a local first, so the callback outlives its own call even if it ends this object or
  // passes Show another one.
  if (const auto what = std::exchange(what_, {})) what(panel);
}

void OwnedPanel::Close(bool keepRes) {
  what_ = {};
  // With 0 this does nothing, as request numbers begin at 1.
  PanelManager::GiveUp(request_);
  request_ = 0;
  PanelManager::ClosePanelUI(std::exchange(panel_, nullptr).Get(), keepRes);
}

bool OwnedPanel::IsComing() const { return PanelManager::IsComing(request_); }

}  // namespace pelm

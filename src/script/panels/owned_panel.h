#pragma once

#include <string>

#include "engine/object/scene_object.h"
#include "script/panels/panel_manager.h"

namespace pelm {

/// A panel that C++ opens. It belongs to whoever has this, and closes with it:
///
///     OwnedPanel panel_{"UI_LoginQueue_Panel"};
///     panel_.Show([=](SceneObject& panel) { panel.Get<UI_LoginQueue_Panel_Update>()->ShowContent(text); });
///     panel_.Close();
class OwnedPanel : public engine::Object {
 public:
  /// A local one is part of the package, and there at once; others come out of the bundles some frames later.
  explicit OwnedPanel(std::string path, bool is_local = false) : path_(std::move(path)), is_local_(is_local) {}
  ~OwnedPanel();
  OwnedPanel(const OwnedPanel&) = delete;
  OwnedPanel& operator=(const OwnedPanel&) = delete;

  /// Does that with the panel: now, or when it has arrived. Of several calls until then the last one counts. A panel
  /// that somebody else has closed is opened anew.
  void Show(PanelManager::Created what = {});
  /// Also what hasn't arrived yet. See PanelManager::ClosePanelUI.
  void Close(bool keepRes = false);

  engine::SceneObject* Get() const { return panel_.Get(); }  // null while it isn't there
  template <class T>
  T* Get() const {
    return panel_ ? panel_->template Get<T>() : nullptr;
  }
  bool IsComing() const;

 private:
  void Arrived(engine::SceneObject& panel);

  std::string path_;
  bool is_local_;
  engine::Ref<engine::SceneObject> panel_;
  int request_ = 0;
  PanelManager::Created what_;
};

}  // namespace pelm

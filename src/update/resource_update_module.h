#pragma once

#include <string>

#include "script/panels/owned_panel.h"
#include "update/content_update.h"
#include "update/panel/ui_res_update_panel_update.h"

namespace pelm {

/// Leads the client from the logo to the login, and shows how that goes: on the object "ResourceUpdate" of the first
/// scene. It is there until a role is in the game.
class ResourceUpdateModule : public engine::Behaviour {
 public:
  static ResourceUpdateModule* GetInst();  // null before the logo has gone, and in the game

  ContentUpdate content;
  engine::Routine Prepare();           // opens the scene of the login, and finds out what content there is
  engine::Routine StartCheckABFile();  // downloads what is missing and loads the asset bundles

  // ---- The panel. Without one these do nothing.
  UI_ResUpdate_Panel_Update* Panel() const { return panel_.Get<UI_ResUpdate_Panel_Update>(); }
  void ChangeUIState(UIResUpdateStateEnum state);
  void SetUIText(const std::string& text, const std::string& second = "");
  void PausePlayLoadingImage();
  void StartPlayLoadingImage(bool keepTimer);
  void CloseUpdateUI() { panel_.Close(true); }

  // ---- Anew.
  void ReConnectServerAndDownload();  // from the first question to the servers on, whatever is under way
  void StopLaunch() { launch_.Stop(); }
  void DeleteLocalCacheDialog();   // asks the player first
  static void DeleteLocalCache();  // all that was downloaded
  void ReleaseModule();            // the game has begun

 private:
  void OnCreate() override;
  void OnStart() override;

  engine::Routine Launch();
  engine::Routine AskToDeleteLocalCache();
  engine::Routine Reset();

  OwnedPanel panel_{"UIPrefab/UI_ResUpdate_Panel", true};
  engine::RoutineHandle launch_, reset_;
};

}  // namespace pelm

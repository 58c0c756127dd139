#include "launch/go_to_login.h"

#include "config/client/client.h"
#include "config/texts/string_const.h"
#include "engine/object/scene_object.h"
#include "engine/routine/beside.h"
#include "launch/after_launch.h"
#include "launch/launch_manager.h"
#include "launch/logo/ui_logo_panel.h"
#include "launch/privacy/android_permission_mgr.h"
#include "launch/privacy/privacy_res_mgr.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;
using State = UIResUpdateStateEnum;

/// The logo gives way when the servers take their time. It isn't closed yet: only they say whether this is a build for
/// a store's review, which shows nothing else.
static engine::Routine ShowPanelSoon(const ResourceUpdateModule& update) {
  constexpr double kPatience = 3;  // seconds
  if (UI_Logo_Panel::GetInst()) co_await engine::UnscaledSeconds(kPatience);
  if (update.Panel()) update.Panel()->ShowContent();
  if (UI_Logo_Panel* logo = UI_Logo_Panel::GetInst()) logo->object().SetActive(false);
}

static void ShowPanel(UI_ResUpdate_Panel_Update& panel) {
  const bool has_picture = panel.ShowContent();
  UI_Logo_Panel* logo = UI_Logo_Panel::GetInst();
  if (logo && (has_picture || !Client::IsReviewBuild))
    logo->CloseUI();
  else if (logo)
    logo->object().SetActive(true);
}

/// The bar moves on its own, since nobody knows how long it takes.
static engine::Routine Connect(ResourceUpdateModule& update) {
  const engine::Beside panel(ShowPanelSoon(update));
  engine::Tween bar;
  if (auto* panel = update.Panel()) {
    panel->ChangeState(State::ConnectServer);
    panel->SetText(StringConst::GetText(104), "");
    bar = panel->MoveProcessBar(0, 0.9f, 1);
  }
  co_await update.Prepare();
  co_await LaunchManager::Instance().Connect();
  co_await bar;
  if (auto* panel = update.Panel()) panel->MoveProcessBar(0.9f, 1, 0.1f);
}

engine::Routine GoToLogin() {
  auto* update = ResourceUpdateModule::GetInst();  // it lives as long as this runs
  co_await Connect(*update);
  if (!LaunchManager::Instance().IsGetGroupOk) co_return;
  if (update->Panel()) ShowPanel(*update->Panel());

  if (PrivacyResMgr::CheckShowPrivacy()) co_await engine::Until([] { return PrivacyResMgr::HasShowPrivacy; });
  co_await AndroidPermissionMgr::RequestPermissionScript();

  if (update->Panel()) update->Panel()->SetShowJumpButton(ContentUpdate::IsMiniClient());
  update->ChangeUIState(State::ResTryUpdate);
  const bool may_go_on = co_await LaunchManager::Instance().Download();
  if (!may_go_on) co_return;
  const AfterLaunch& after = The<AfterLaunch>();
  if (after.start_game) co_await after.start_game();
  update->SetUIText(StringConst::GetText(205));
  if (after.show_login) co_await after.show_login();
}

}  // namespace pelm

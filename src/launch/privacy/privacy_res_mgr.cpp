/*
 * Decides whether the player still has to agree, opens the panel for it and remembers the answer
 * in the game settings. The panel reports back through PrivacyOk, which stores the key and sets
 * HasShowPrivacy, the flag that the launch waits for.
 */
#include "launch/privacy/privacy_res_mgr.h"

#include "config/package/bundle_config_loader.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/data/json.h"
#include "engine/object/scene_object.h"
#include "launch/game_settings.h"
#include "launch/privacy/ui_privacy_res_panel_update.h"
#include "script/panels/panel_manager.h"

namespace pelm {

using engine::Json;
using engine::The;

// Only the presence of this key counts, not its value. Renaming it would make every player agree
// again.
static constexpr const char* kAgreed = "ShowPrivacy";

/// What the package says, as far as it can be read.
static PrivacyResMgr::PrivacyCfg LoadTexts() {
  PrivacyResMgr::PrivacyCfg texts;
  const std::string& file = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg().privacyConfigName;
  if (file.empty()) return texts;
  engine::Guard("The privacy texts",
                [&] { texts = BundleConfigLoader::LoadBundleConfig<PrivacyResMgr::PrivacyCfg>(file).value_or(texts); });
  return texts;
}

bool PrivacyResMgr::CheckShowPrivacy() {
  const bool asks = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg().isShowPrivacyWin != 0;
  // The order matters: the panel opens only if the package asks and no agreement is stored.
  return asks && ReadGameSettingPrivacyKey() && TryShowPrivacyPanel();
}

bool PrivacyResMgr::TryShowPrivacyPanel() {
  static engine::Ref<UI_PrivacyRes_Panel_Update> panel;
  // A panel that is still open is kept, so repeated calls don't stack a second one.
  if (panel) return true;
  PanelManager::CreatePanel(
      "UIPrefab/UI_PrivacyRes_Panel",
      [](const engine::SceneObject& object) { panel = object.Get<UI_PrivacyRes_Panel_Update>(); }, true);
  // Relies on CreatePanel having run the callback before it returns.
  if (panel)
    panel->SetWin(LoadTexts());
  else
    The<engine::Log>().Error("UI_PrivacyRes_Panel_Update m_UI_Panel_Ctrl is null");
  // False makes CheckShowPrivacy false as well, so the client doesn't wait for a panel that isn't
  // there.
  return static_cast<bool>(panel);
}

bool PrivacyResMgr::ReadGameSettingPrivacyKey() {
  const auto settings = GameSettings::Load();
  if (!settings) The<engine::Log>().Info("===> PrivacyResMgr no GameSetting ");
  if (!settings || !settings->contains(kAgreed)) return true;
  // An agreement from an earlier run sets the flag here, without a panel.
  HasShowPrivacy = true;
  return false;
}

void PrivacyResMgr::SaveGameSettingPrivacyKey() {
  // Starts from what is stored, so that the other settings, such as the language, survive the
  // save.
  Json settings = GameSettings::Load().value_or(Json::object());
  settings[kAgreed] = "True";
  GameSettings::Save(settings);
  HasShowPrivacy = true;
}

void PrivacyResMgr::PrivacyCfg::Describe(engine::TypeOf<PrivacyCfg>& type) {
  type.Lenient()
      .Field<&PrivacyCfg::blackBGAlpha>()
      .Field<&PrivacyCfg::strOk>()
      .Field<&PrivacyCfg::strRefuse>()
      .Field<&PrivacyCfg::strRefuseMsg>()
      .Field<&PrivacyCfg::strNext>()
      .Field<&PrivacyCfg::strPrev>()
      .Field<&PrivacyCfg::strFirst>()
      .Field<&PrivacyCfg::dialogTitle>()
      .Field<&PrivacyCfg::dialogContent>()
      .Field<&PrivacyCfg::dialogBtn1Str>()
      .Field<&PrivacyCfg::privacyTitle>()
      .Field<&PrivacyCfg::privacyContent>();
}

}  // namespace pelm

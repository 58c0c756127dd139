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

static constexpr const char* kAgreed = "ShowPrivacy";

static PrivacyResMgr::PrivacyCfg LoadTexts(const std::string& file) {
  PrivacyResMgr::PrivacyCfg texts;
  if (file.empty()) return texts;
  engine::Guard("The privacy texts",
                [&] { texts = BundleConfigLoader::LoadBundleConfig<PrivacyResMgr::PrivacyCfg>(file).value_or(texts); });
  return texts;
}

bool PrivacyResMgr::CheckShowPrivacy() {
  const PkgCustomCfg& package = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg();
  return package.isShowPrivacyWin != 0 && ReadGameSettingPrivacyKey() && TryShowPrivacyPanel(package.privacyConfigName);
}

bool PrivacyResMgr::TryShowPrivacyPanel(const std::string& texts) {
  UI_PrivacyRes_Panel_Update* panel = nullptr;
  const auto fill = [&](const engine::SceneObject& object) {
    panel = object.Get<UI_PrivacyRes_Panel_Update>();
    if (panel) panel->SetWin(LoadTexts(texts));
  };
  PanelManager::CreatePanel("UIPrefab/UI_PrivacyRes_Panel", fill, true);
  if (!panel) engine::The<engine::Log>().Error("UI_PrivacyRes_Panel_Update m_UI_Panel_Ctrl is null");
  return panel != nullptr;
}

bool PrivacyResMgr::ReadGameSettingPrivacyKey() {
  const auto settings = GameSettings::Load();
  HasShowPrivacy = HasShowPrivacy || (settings && settings->contains(kAgreed));
  return !settings || !settings->contains(kAgreed);
}

void PrivacyResMgr::SaveGameSettingPrivacyKey() {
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

/*
 * Applies the stored settings when the first scene starts, then runs the routine that shows the
 * logo and hands over to m_ResourceUpdate. The settings come first, so the logo already appears
 * under the chosen graphics level and language.
 */
#include "launch/logo/logo_manager.h"

#include "config/data/json_reading.h"
#include "config/device/device_tool.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "config/texts/language_mgr.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/data/json.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "launch/game_settings.h"
#include "script/panels/panel_manager.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::The;

/// What the player chose earlier.
static void ApplySettings() {
  const auto settings = GameSettings::Load();
  The<engine::Log>().Info(engine::Format("===> LogoManager start PlayerPrefsX GameSetting {0}", settings.has_value()));
  if (!settings) return;
  engine::Guard("The stored settings", [&] {
    // Settings without a level count as level 2.
    const int level = settings->contains("GraphicLevel") ? ToInt((*settings)["GraphicLevel"]) : 2;
    The<engine::Log>().Info(engine::Format("===> LogoManager start lv: {0}", level));
    DeviceTool::ApplyGraphicLevel(level);
    // Leaves only the lambda; the saved language is then not touched.
    if (!settings->contains("LanguageType")) return;
    const engine::Json& language = (*settings)["LanguageType"];
    // A value that isn't a string is passed on as an empty text.
    LanguageMgr::Instance().SetSavedLanguage(language.is_string() ? language.get<std::string>() : "");
  });
}

void LogoManager::OnStart() {
  PackageCustomCfgMgr::GetInst();  // it says what the logo looks like
  UIManager::GetInst();
  ApplySettings();
  StartRoutine(ShowLogo());
}

engine::Routine LogoManager::ShowLogo() {
  static bool was_shown = false;
  // The flag is shared by all instances and lasts as long as the program, so coming back to this
  // scene skips both the logo and the wait.
  if (!std::exchange(was_shown, true)) {
    PanelManager::CreatePanel("UIPrefab/UI_Logo_Panel", {}, true);
    const float seconds = PackageCustomCfgMgr::GetInst().SplashShowTime();
    co_await engine::Seconds(seconds > 0 ? seconds : 0);
  }
  // Reached with or without the logo.
  if (m_ResourceUpdate) m_ResourceUpdate->SetActive(true);
}

void LogoManager::Describe(engine::TypeOf<LogoManager>& type) { type.Field<&LogoManager::m_ResourceUpdate>(); }

}  // namespace pelm

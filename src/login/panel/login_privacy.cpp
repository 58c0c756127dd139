/*
 * Decides whether the player has to agree to the privacy terms, and locks the panel's buttons
 * until that is done. SetUp finds out whether consent is needed and brings the toggle, the
 * question and the buttons into line; after that SetAgreed follows the toggle. The panel asks
 * IsAwaited before a login, calls PointOut if the answer is yes, and Remember once the player goes
 * on.
 */
#include "login/panel/login_privacy.h"

#include "assets/resource_manager.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/toggle.h"
#include "launch/privacy/privacy_res_mgr.h"
#include "login/panel/login_panel_controls.h"
#include "text/language_service.h"
#include "text/text_pic.h"

namespace pelm {

static const PkgCustomCfg& Config() { return PackageCustomCfgMgr::GetInst().GetPkgCustomCfg(); }

void LoginPrivacy::ShowStatement() {
  if (!panel_.Text_PrivacyText) return;
  const std::string& own = Config().privacyDesc;
  panel_.Text_PrivacyText->SetText(own.empty() ? LanguageService::Instance().GetFromFile(TextType::INTERFACE, 812)
                                               : own);
}

/// The package says so, or the table: { "param": [1] }.
bool LoginPrivacy::IsNeeded() const {
  if (Config().isShowPrivacy == 1) return true;
  // It stays false if the table is absent, or if its param is missing, null or an empty list.
  bool is_needed = false;
  engine::Guard("normal/PrivacyConfig", [&] {
    const auto table = ResourceManager::LoadMultiVersionConfig("normal/PrivacyConfig");
    if (!table) return;
    const engine::Json settings = engine::ParseJson(*table);
    const engine::Json& param = MemberIfAny(settings, "param");
    is_needed = !param.is_null() && !ToList(param).empty() && ToInt(ToList(param).front()) == 1;
  });
  return is_needed;
}

void LoginPrivacy::SetUp() {
  // The stored key has the opposite sense: true means that the player has yet to agree.
  const bool has_agreed = !PrivacyResMgr::ReadGameSettingPrivacyKey();
  if (has_agreed && panel_.Toggle_Privacy) panel_.Toggle_Privacy->SetOn(true);
  is_needed_ = IsNeeded();
  DebugLog::LogFormat("mIsNeedPrivacy {0}", is_needed_);
  SetShown(panel_.Obj_PrivacyText, is_needed_);
  // SetAgreed does nothing while is_needed_ is false, so a change of the toggle further up has no
  // effect on the buttons. This call, after is_needed_ is known, sets them.
  if (panel_.Toggle_Privacy) SetAgreed(panel_.Toggle_Privacy->IsOn());
}

void LoginPrivacy::SetAgreed(bool agreed) {
  DebugLog::LogFormat("OnTogglePrivacyClick {0},mIsNeedPrivacy:{1}", agreed, is_needed_);
  if (!is_needed_) return;
  is_awaited_ = !agreed;
  for (const auto& button : {panel_.Button_SelectServer, panel_.Button_GameEnter, panel_.Button_ChangeServer}) {
    if (button) button->SetInteractable(agreed);
  }
}

bool LoginPrivacy::IsAwaited() const { return is_awaited_; }

void LoginPrivacy::PointOut() {
  // A running wobble must end first. Its scale is read as the one to return to: from 1 the
  // question jumps to 1.3 and settles at 1, but a second start at 1.2 would leave it at 1.2.
  if (!panel_.Obj_PrivacyText || !wobble_.IsDone()) return;
  engine::SceneObject& question = *panel_.Obj_PrivacyText;
  const engine::Vector3 size = question.LocalScale();
  question.SetLocalScale(size * 1.3f);
  wobble_ = ScaleTo(question, size, 0.6f).With(engine::Ease::OutElastic);
}

void LoginPrivacy::Remember() {
  if (is_needed_) PrivacyResMgr::SaveGameSettingPrivacyKey();
}

}  // namespace pelm

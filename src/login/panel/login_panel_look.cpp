/*
 * Fills in what differs between packages on the login panel: version line, background picture,
 * logo and backdrop. The values come from PackageCustomCfgMgr and the client's configuration and
 * go straight into the panel's controls. The panel calls ShowBackdrop again with each refresh,
 * while a logo made from a template stays held in logo_.
 */
#include "login/panel/login_panel_look.h"

#include "assets/bundle_load_manager.h"
#include "assets/resource_manager.h"
#include "config/client/client.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/base/text.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "login/panel/login_panel_controls.h"
#include "text/language_service.h"

namespace pelm {

static const PackageCustomCfgMgr& Package() { return PackageCustomCfgMgr::GetInst(); }

void LoginPanelLook::ShowVersion() {
  if (Package().notShowVersion()) return panel_.Text_VersionNumber->SetText("");
  const auto parts = engine::Split(Client::Client_Config().Version, '.');
  const std::string_view build = parts.size() > 3 ? parts[3] : "0";
  const std::string& end = LanguageService::Instance().GetFromFile(TextType::HINT, 41);
  panel_.Text_VersionNumber->SetText(engine::Format("v{0} build {1} {2}", Client::Version, build, end));
}

void LoginPanelLook::ShowPackagePicture() {
  if (!panel_.Obj_LogoBGImg) return;
  auto* image = panel_.Obj_LogoBGImg->Get<engine::Image>();
  const bool has_picture = Package().SetLoginBGImage(*image);
  panel_.Obj_LogoBGImg->SetActive(has_picture);
  image->SetEnabled(has_picture);
}

void LoginPanelLook::ShowLogo() {
  auto* image = panel_.Obj_LogoImg->Get<engine::Image>();
  const int number = Client::Client_Config().LogoID;
  // A review build shows no logo and doesn't ask the package for one. Otherwise the package's
  // picture comes first; without it, -1 hides the logo, 0 takes the template, and 7 takes the
  // picture of that number.
  const bool has_picture = !Client::IsReviewBuild && Package().SetLoginLogoImage(*image);
  const bool is_hidden = Client::IsReviewBuild || (!has_picture && number == -1);
  const bool is_template = !is_hidden && !has_picture && number <= 0;
  panel_.Obj_LogoImg->SetActive(!is_hidden && !is_template);
  panel_.Obj_LogoRoot->SetActive(is_template);
  if (!is_hidden && !is_template && !has_picture) SetIcon(image, number);
  if (!is_template) return;
  // The callback holds its own reference to the root and tests it when it runs, as the root may
  // have gone by then.
  logo_.emplace(panel_.Obj_LogoName, [root = panel_.Obj_LogoRoot](const engine::SceneObject* logo) {
    if (root) BundleLoadManager::InstantiateObject(logo, "Logo", root.Get());
  });
}

void LoginPanelLook::ShowBackdrop() {
  engine::Image* image = panel_.Image_LoginBG.Get();
  // A sprite that is already there stays, so repeated calls load nothing more.
  if (!image || image->GetSprite()) return;
  if (auto sprite = ResourceManager::LoadFromLocalRes<engine::Sprite>(panel_.m_sBgPath)) image->SetSprite(sprite);
}

}  // namespace pelm

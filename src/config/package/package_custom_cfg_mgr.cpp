/*
 * Loads the package's settings when the object is made and spreads them: some go into the client's
 * configuration, others stay here for the getters and the picture setters. An extra file is then
 * laid over the client's configuration. Exceptions while reading end in the log, so the object
 * comes into being even if it has nothing but defaults.
 */
#include "config/package/package_custom_cfg_mgr.h"

#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "config/package/bundle_config_loader.h"
#include "config/package/package_texture_loader.h"
#include "engine/base/number_text.h"
#include "engine/data/date_time.h"
#include "engine/data/json.h"

namespace pelm {

PackageCustomCfgMgr& PackageCustomCfgMgr::GetInst() { return engine::The<PackageCustomCfgMgr>(); }

PackageCustomCfgMgr::PackageCustomCfgMgr() {
  DebugLog::SwitchOn();
  // The order matters: both calls write FileServerUrl and Sdkid, so the extra file must come
  // second to win. With sdkid 3 in the package's settings and 7 in the extra file, the client ends
  // with 7.
  LoadPkgCustomCfg();
  ReadExtraJson();
}

void PackageCustomCfgMgr::LoadPkgCustomCfg() {
  const std::string& file = AppConst::PkgCustomCfgFileName;
  try {
    auto settings = BundleConfigLoader::LoadBundleConfig<PkgCustomCfg>(file);
    if (!settings) return;
    settings_ = std::move(*settings);
  } catch (const std::exception& error) {
    return engine::The<engine::Log>().Error(
        engine::Format("LoadConfig error,can't load PkgCustomCfgFileName form {0},{1}", file, error.what()));
  }

  ClientConfig& client = Client::Client_Config();
  client.FileServerUrl = settings_.urls;
  client.Sdkid = settings_.sdkid;
  client.TalkingDataAppID = settings_.tdappid;
  client.LoadingGroupID = settings_.loadingGroupId;
  client.LogoType = settings_.splashType;
  client.LogoText = settings_.splashCopyRight;

  // A text that is a number picks a built-in logo: "3" gives LogoID 3 and no picture name. Any
  // other, such as "logo.png", gives LogoID 0 and becomes the picture name.
  const auto built_in_logo = engine::ParseInteger(settings_.loginLogoImg);
  client.LogoID = built_in_logo.value_or(0);
  LoginLogoImgName = built_in_logo ? "" : settings_.loginLogoImg;
  LoginBGImgName = settings_.loginBGImg;
  ResLoadingBGImgName = settings_.resLoadingBGImg;
}

void PackageCustomCfgMgr::ReadExtraJson() {
  ClientConfig& client = Client::Client_Config();
  try {
    const auto extra = BundleConfigLoader::LoadBundleConfig<engine::Json>(AppConst::ExtraFileName);
    if (!extra) return;
    const std::string address(engine::Trim(Written(MemberIfAny(*extra, AppConst::FileServerUrlKey))));
    if (address.find("http") != std::string::npos) {
      client.FileServerUrl = address;
      DebugLog::LogFormat("Set Client_Config.FileServerUrl:[{0}]", address);
    }
    const engine::Json& sdkid = MemberIfAny(*extra, AppConst::Sdkid);
    // An absent number keeps the Sdkid set before, whereas one that is there but can't be parsed
    // sets it to 0.
    if (sdkid.is_null()) return;
    client.Sdkid = engine::ParseInteger(Written(sdkid)).value_or(0);
    DebugLog::LogFormat("Set SdkidFromSPath:Url[{0}]", client.Sdkid);
  } catch (const std::exception& error) {
    engine::The<engine::Log>().Error(engine::Format("ReadExtraJson error,can't load extra file form {0},{1}",
                                                    AppConst::ExtraFileName, error.what()));
  }
}

bool PackageCustomCfgMgr::CheckIsReadLoadServerJson() const {
  // The limit itself still counts, compared with local time. One that can't be parsed makes the
  // answer false even if the flag is 1.
  const auto end = engine::DateTime::Parse(settings_.ReadLocalServerJsonLimitTime);
  return settings_.isReadLocalServerJson == 1 && end && *end >= engine::DateTime::Local();
}

static bool Show(engine::Image& image, const std::string& picture) {
  return !picture.empty() && PackageTextureLoader::Show(image, picture);
}
bool PackageCustomCfgMgr::SetLoginLogoImage(engine::Image& image) const { return Show(image, LoginLogoImgName); }
bool PackageCustomCfgMgr::SetLoginBGImage(engine::Image& image) const { return Show(image, LoginBGImgName); }
bool PackageCustomCfgMgr::SetResLoadingBGImage(engine::Image& image) const {
  // Only an empty name falls back to the login picture. One that is set but fails to load gives
  // false.
  return Show(image, ResLoadingBGImgName.empty() ? LoginBGImgName : ResLoadingBGImgName);
}
bool PackageCustomCfgMgr::SetReviewSetupLoadingImage(engine::Image& image) const {
  return Show(image, settings_.reviewLoadingImg);
}

}  // namespace pelm

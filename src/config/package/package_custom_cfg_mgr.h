#pragma once

#include <string>

#include "config/package/pkg_custom_cfg.h"

namespace engine {
class Image;
}

namespace pelm {

/// The package's own settings. Its first use reads them, and writes some of them over those of Client::Client_Config().
///
/// A second file, extra.json, may say where the content servers are: { "FileServerUrl": "https://…/", "SdkId": 7 }
class PackageCustomCfgMgr {
 public:
  PackageCustomCfgMgr();
  static PackageCustomCfgMgr& GetInst();
  static void ReadExtraJson();  // writes extra.json over the settings of the client; the first use does it

  /// The defaults, if the package has none that can be read.
  const PkgCustomCfg& GetPkgCustomCfg() const { return settings_; }

  // One of them each.
  float SplashShowTime() const { return settings_.splashShowTime; }
  const std::string& ReviewLoadingImgName() const { return settings_.reviewLoadingImg; }
  const std::string& LogoHealthAnnText1() const { return settings_.healthAnn1; }
  const std::string& LogoHealthAnnText2() const { return settings_.healthAnn2; }
  int isShowPrivacy() const { return settings_.isShowPrivacy; }
  int isAlwaysShowPrivacy() const { return settings_.isAlwaysShowPrivacy; }
  const std::string& LoginPrivacyDesc() const { return settings_.privacyDesc; }
  int isReadLocalServerJson() const { return settings_.isReadLocalServerJson; }
  const std::string& ReadLocalServerJsonLimitTime() const { return settings_.ReadLocalServerJsonLimitTime; }
  int isShowAgeTips() const { return settings_.isShowAgeTips; }
  const std::string& ageTipsConfigName() const { return settings_.ageTipsConfigName; }
  int isShowPrivacyWin() const { return settings_.isShowPrivacyWin; }
  const std::string& privacyConfigName() const { return settings_.privacyConfigName; }
  int needShowPermisson() const { return settings_.needShowPermisson; }
  const std::string& androidPermissions() const { return settings_.androidPermissions; }
  const std::string& loginHealthTextInfo() const { return settings_.loginHealthInfo; }
  const std::string& loginRightTextInfo() const { return settings_.loginRightInfo; }
  int notShowVersion() const { return settings_.notShowVersion; }

  /// Whether the servers' files that came with the package are to be read in place of those of the content server.
  bool CheckIsReadLoadServerJson() const;

  // Pictures of the package, by the names of their files. The setters return false if there is none to show.
  std::string LoginLogoImgName, LoginBGImgName, ResLoadingBGImgName;
  bool SetLoginLogoImage(engine::Image& image) const;
  bool SetLoginBGImage(engine::Image& image) const;
  bool SetResLoadingBGImage(engine::Image& image) const;  // or else that of the login
  bool SetReviewSetupLoadingImage(engine::Image& image) const;

 private:
  void LoadPkgCustomCfg();

  PkgCustomCfg settings_;
};

}  // namespace pelm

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

  /// The defaults, if the package has none that can be read.
  const PkgCustomCfg& GetPkgCustomCfg() const { return settings_; }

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
  void ReadExtraJson();

  PkgCustomCfg settings_;
};

}  // namespace pelm

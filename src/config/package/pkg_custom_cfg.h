#pragma once

#include <string>

#include "engine/type/type_of.h"

namespace pelm {

/// PkgCustomCfg.json: what one package of the client has of its own. The login panel hands all of it to the scripts.
///
/// An optional text or picture isn't shown if it is empty or "0".
struct PkgCustomCfg {
  // These take the place of what stands in ClientConfig.
  std::string urls;     // of the content servers, with ";" between several
  int sdkid = 0;        // of the account service
  std::string tdappid;  // for the analytics
  int loadingGroupId = 1;

  // The first screen.
  int splashType = 0;  // its layout, 0 to 3
  float splashShowTime = 1;
  std::string splashCopyRight;

  // Pictures are files of the package.
  std::string reviewLoadingImg;    // shown while resources load for a store's review
  std::string loginLogoImg = "0";  // a picture, or the number of a built-in logo
  int notShowVersion = 0;
  std::string loginBGImg;
  std::string resLoadingBGImg;

  std::string healthAnn1 = "0", healthAnn2 = "0";  // advice on the first screen

  int isShowPrivacy = 0;  // 1: the login screen asks for consent
  int isAlwaysShowPrivacy = 0;
  std::string privacyDesc;

  int isReadLocalServerJson = 0;             // 1: the servers' files come with the package
  std::string ReadLocalServerJsonLimitTime;  // the moment until which that holds

  int isShowAgeTips = 0;
  std::string ageTipsConfigName;
  int isShowPrivacyWin = 0;
  std::string privacyConfigName;   // a file of the package
  int needShowPermisson = 0;       // 1: the client asks the system for permissions
  std::string androidPermissions;  // the permissions, with ";" between them
  std::string loginHealthInfo, loginRightInfo;

  std::string ToString() const;  // for the log

  static void Describe(engine::TypeOf<PkgCustomCfg>& type);
};

}  // namespace pelm

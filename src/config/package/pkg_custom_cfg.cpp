#include "config/package/pkg_custom_cfg.h"

#include "engine/data/format.h"

namespace pelm {

std::string PkgCustomCfg::ToString() const {
  return engine::Format(
      "SplashType[{0}],SplashShowTime[{1}],SplashCopyRight[{2}],ReviewLoadingImg[{3}],LoginLogoImg[{4}]"
      "LoginBGImgName[{5}]healthAnn1[{6}]healthAnn2[{7}]isShowPrivacy[{8}]isAlwaysShowPrivacy[{9}]PrivacyDesc[{10}]"
      "isReadLocalServerJson[{11}]ReadLocalServerJsonLimitTime[{12}]isShowAgeTips[{13}]ageTipsConfigName[{14}]"
      "isShowPrivacyWin[{15}]privacyConfigName[{16}]needShowPermisson[{17}]androidPermissions[{18}]"
      "loginHealthInfo[{19}]loginRightInfo[{20}]",
      splashType, splashShowTime, splashCopyRight, reviewLoadingImg, loginLogoImg, loginBGImg, healthAnn1, healthAnn2,
      isShowPrivacy, isAlwaysShowPrivacy, privacyDesc, isReadLocalServerJson, ReadLocalServerJsonLimitTime,
      isShowAgeTips, ageTipsConfigName, isShowPrivacyWin, privacyConfigName, needShowPermisson, androidPermissions,
      loginHealthInfo, loginRightInfo);
}

void PkgCustomCfg::Describe(engine::TypeOf<PkgCustomCfg>& type) {
  type.Lenient()
      .Field("urls", &PkgCustomCfg::urls)
      .Field("sdkid", &PkgCustomCfg::sdkid)
      .Field("tdappid", &PkgCustomCfg::tdappid)
      .Field("loadingGroupId", &PkgCustomCfg::loadingGroupId)
      .Field("splashType", &PkgCustomCfg::splashType)
      .Field("splashShowTime", &PkgCustomCfg::splashShowTime)
      .Field("splashCopyRight", &PkgCustomCfg::splashCopyRight)
      .Field("reviewLoadingImg", &PkgCustomCfg::reviewLoadingImg)
      .Field("loginLogoImg", &PkgCustomCfg::loginLogoImg)
      .Field("notShowVersion", &PkgCustomCfg::notShowVersion)
      .Field("loginBGImg", &PkgCustomCfg::loginBGImg)
      .Field("resLoadingBGImg", &PkgCustomCfg::resLoadingBGImg)
      .Field("healthAnn1", &PkgCustomCfg::healthAnn1)
      .Field("healthAnn2", &PkgCustomCfg::healthAnn2)
      .Field("isShowPrivacy", &PkgCustomCfg::isShowPrivacy)
      .Field("isAlwaysShowPrivacy", &PkgCustomCfg::isAlwaysShowPrivacy)
      .Field("privacyDesc", &PkgCustomCfg::privacyDesc)
      .Field("isReadLocalServerJson", &PkgCustomCfg::isReadLocalServerJson)
      .Field("ReadLocalServerJsonLimitTime", &PkgCustomCfg::ReadLocalServerJsonLimitTime)
      .Field("isShowAgeTips", &PkgCustomCfg::isShowAgeTips)
      .Field("ageTipsConfigName", &PkgCustomCfg::ageTipsConfigName)
      .Field("isShowPrivacyWin", &PkgCustomCfg::isShowPrivacyWin)
      .Field("privacyConfigName", &PkgCustomCfg::privacyConfigName)
      .Field("needShowPermisson", &PkgCustomCfg::needShowPermisson)
      .Field("androidPermissions", &PkgCustomCfg::androidPermissions)
      .Field("loginHealthInfo", &PkgCustomCfg::loginHealthInfo)
      .Field("loginRightInfo", &PkgCustomCfg::loginRightInfo);
}

}  // namespace pelm

/*
 * Gives the package's settings two outside forms: a text for the log and a field list for the
 * engine's type system. Both are kept by hand, so a new member of PkgCustomCfg has to be added to
 * each where it is wanted.
 */
#include "config/package/pkg_custom_cfg.h"

#include "engine/data/format.h"

namespace pelm {

// The placeholders go by position: {0} takes splashType and {20} takes loginRightInfo, so an
// argument put in the middle shifts those after it. The text leaves out urls, sdkid, tdappid,
// loadingGroupId, notShowVersion and resLoadingBGImg.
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

// Every data member of the struct is listed, in the struct's own order. Field gets just the member
// pointer, with no separate key beside it.
void PkgCustomCfg::Describe(engine::TypeOf<PkgCustomCfg>& type) {
  type.Lenient()
      .Field<&PkgCustomCfg::urls>()
      .Field<&PkgCustomCfg::sdkid>()
      .Field<&PkgCustomCfg::tdappid>()
      .Field<&PkgCustomCfg::loadingGroupId>()
      .Field<&PkgCustomCfg::splashType>()
      .Field<&PkgCustomCfg::splashShowTime>()
      .Field<&PkgCustomCfg::splashCopyRight>()
      .Field<&PkgCustomCfg::reviewLoadingImg>()
      .Field<&PkgCustomCfg::loginLogoImg>()
      .Field<&PkgCustomCfg::notShowVersion>()
      .Field<&PkgCustomCfg::loginBGImg>()
      .Field<&PkgCustomCfg::resLoadingBGImg>()
      .Field<&PkgCustomCfg::healthAnn1>()
      .Field<&PkgCustomCfg::healthAnn2>()
      .Field<&PkgCustomCfg::isShowPrivacy>()
      .Field<&PkgCustomCfg::isAlwaysShowPrivacy>()
      .Field<&PkgCustomCfg::privacyDesc>()
      .Field<&PkgCustomCfg::isReadLocalServerJson>()
      .Field<&PkgCustomCfg::ReadLocalServerJsonLimitTime>()
      .Field<&PkgCustomCfg::isShowAgeTips>()
      .Field<&PkgCustomCfg::ageTipsConfigName>()
      .Field<&PkgCustomCfg::isShowPrivacyWin>()
      .Field<&PkgCustomCfg::privacyConfigName>()
      .Field<&PkgCustomCfg::needShowPermisson>()
      .Field<&PkgCustomCfg::androidPermissions>()
      .Field<&PkgCustomCfg::loginHealthInfo>()
      .Field<&PkgCustomCfg::loginRightInfo>();
}

}  // namespace pelm

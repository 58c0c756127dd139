#include "config/client/app_const.h"

#include "engine/base/service.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

std::string AppConst::DataPath() { return engine::The<engine::Folders>().data + "/pelmprj/"; }

std::string AppConst::FrameworkRoot() { return engine::The<engine::Folders>().package + "/LuaFramework"; }

void AppConst::Describe(engine::TypeOf<AppConst>& type) {
  type.ForScripts("LuaFramework")
      .Constant("DebugMode", 0)
      .Constant("LuaByteMode", 1)
      .Constant("LuaBundleMode", 0)  // the scripts aren't to know
      .Constant("TimerInterval", TimerInterval)
      .Constant("Online", Online)
      .Constant("Offline", Offline)
      .StaticField<&AppConst::AppName>()
      .StaticField<&AppConst::LuaTempDir>()
      .StaticField<&AppConst::AppPrefix>()
      .StaticField<&AppConst::ExtName>()
      .StaticField<&AppConst::AssetDir>()
      .StaticField<&AppConst::WebUrl>()
      .StaticField<&AppConst::ABZipFileName>()
      .StaticField<&AppConst::ClientVersionName>()
      .StaticField<&AppConst::FilesSizeName>()
      .StaticField<&AppConst::FilesTextVerifyName>()
      .StaticField<&AppConst::FilesMD5Name>()
      .StaticField<&AppConst::VersionCodeOrBuildNumber>()
      .StaticField<&AppConst::NewSetupCheckStringKeyStr>()
      .StaticField<&AppConst::ZipInfoFileName>()
      .StaticField<&AppConst::IsMiniClient>()
      .StaticField<&AppConst::DecryptKey>()
      .StaticField<&AppConst::ExtraFileName>()
      .StaticField<&AppConst::FileServerUrlKey>()
      .StaticField<&AppConst::Sdkid>()
      .StaticField<&AppConst::BuildSettingPath>()
      .StaticField<&AppConst::SceneBundleMode>()
      .StaticField<&AppConst::PkgCustomCfgFileName>()
      .StaticField<&AppConst::FileServerUrlFileName>()
      .StaticField<&AppConst::SdkIdFileName>()
      .StaticField<&AppConst::UserId>()
      .StaticField<&AppConst::SocketPort>()
      .StaticField<&AppConst::SocketAddress>()
      .StaticProperty("FrameworkRoot", &AppConst::FrameworkRoot);
}

}  // namespace pelm

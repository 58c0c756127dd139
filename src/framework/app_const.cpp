/*
 * Publishes the settings of the framework to scripts, under the module name LuaFramework. Some are
 * handed over as constants, most are bound to static members of AppConst, and the root folder is
 * worked out by a function.
 */
#include "framework/app_const.h"

#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

// Puts the path together anew at each call from the package folder, so it needs the Folders
// service and stores nothing.
std::string AppConst::FrameworkRoot() { return engine::The<engine::Folders>().package + "/LuaFramework"; }

// The quoted names are the ones the binding goes by, so a member renamed in C++ keeps its name for
// scripts as long as the text stays. The first three constants are plain numbers written here, so
// a change to AppConst doesn't reach them. The fields are bound by the address of their member
// instead.
void AppConst::Describe(engine::TypeOf<AppConst>& type) {
  type.Module("LuaFramework")
      .Constant("DebugMode", 0)
      .Constant("LuaByteMode", 1)
      .Constant("LuaBundleMode", 0)  // the scripts aren't to know
      .Constant("TimerInterval", TimerInterval)
      .Constant("Online", Online)
      .Constant("Offline", Offline)
      .StaticField("AppName", &AppConst::AppName)
      .StaticField("LuaTempDir", &AppConst::LuaTempDir)
      .StaticField("AppPrefix", &AppConst::AppPrefix)
      .StaticField("ExtName", &AppConst::ExtName)
      .StaticField("AssetDir", &AppConst::AssetDir)
      .StaticField("WebUrl", &AppConst::WebUrl)
      .StaticField("ABZipFileName", &AppConst::ABZipFileName)
      .StaticField("ClientVersionName", &AppConst::ClientVersionName)
      .StaticField("FilesSizeName", &AppConst::FilesSizeName)
      .StaticField("FilesTextVerifyName", &AppConst::FilesTextVerifyName)
      .StaticField("FilesMD5Name", &AppConst::FilesMD5Name)
      .StaticField("VersionCodeOrBuildNumber", &AppConst::VersionCodeOrBuildNumber)
      .StaticField("NewSetupCheckStringKeyStr", &AppConst::NewSetupCheckStringKeyStr)
      .StaticField("ZipInfoFileName", &AppConst::ZipInfoFileName)
      .StaticField("IsMiniClient", &AppConst::IsMiniClient)
      .StaticField("DecryptKey", &AppConst::DecryptKey)
      .StaticField("ExtraFileName", &AppConst::ExtraFileName)
      .StaticField("FileServerUrlKey", &AppConst::FileServerUrlKey)
      .StaticField("Sdkid", &AppConst::Sdkid)
      .StaticField("BuildSettingPath", &AppConst::BuildSettingPath)
      .StaticField("SceneBundleMode", &AppConst::SceneBundleMode)
      .StaticField("PkgCustomCfgFileName", &AppConst::PkgCustomCfgFileName)
      .StaticField("FileServerUrlFileName", &AppConst::FileServerUrlFileName)
      .StaticField("SdkIdFileName", &AppConst::SdkIdFileName)
      .StaticField("UserId", &AppConst::UserId)
      .StaticField("SocketPort", &AppConst::SocketPort)
      .StaticField("SocketAddress", &AppConst::SocketAddress)
      .StaticProperty("FrameworkRoot", &AppConst::FrameworkRoot);
}

}  // namespace pelm

#pragma once

#include <string>

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// Names and switches that the client and its scripts share.
struct AppConst {
  static constexpr bool DebugMode = false;
  static constexpr bool LuaByteMode = true;
  static constexpr bool LuaBundleMode = true;
  static inline bool SceneBundleMode = true;  // scenes that don't come with the client are loaded from bundles
  static constexpr int TimerInterval = 1;

  static std::string DataPath();  // the folder that the client writes to; ends with "/"

  static constexpr const char* AppName = "PelmPrj";
  static constexpr const char* LuaTempDir = "Lua/";
  static constexpr const char* AppPrefix = "PelmPrj_";
  static constexpr const char* ExtName = ".ormun3d";  // of asset bundles
  static constexpr const char* AssetDir = "StreamingAssets";
  static constexpr const char* WebUrl = "http://localhost:6688/";

  // Files.
  static constexpr const char* ABZipFileName = "/ABFiles.zip";
  static constexpr const char* ClientVersionName = "/client.json";
  static constexpr const char* FilesSizeName = "FileList.json";
  static constexpr const char* FilesTextVerifyName = "FileList_verify.json";
  static constexpr const char* FilesMD5Name = "FileList.json.md5";
  static constexpr const char* ZipInfoFileName = "/zipinfo.txt";
  static constexpr const char* ExtraFileName = "extra.json";
  static constexpr const char* LocalServerJsonZipFileName = "serverjson.zip";
  static constexpr const char* BuildSettingPath = "/../pkgCustomCfg/BuildSetting.json";
  static inline std::string PkgCustomCfgFileName = "PkgCustomCfg.json";
  static inline std::string FileServerUrlFileName = "FileServerUrl.json";
  static inline std::string SdkIdFileName = "SdkId.json";

  // Keys of the preferences, and of extra.json.
  static constexpr const char* VersionCodeOrBuildNumber = "VersionCodeOrBuildNumber";
  static constexpr const char* NewSetupCheckStringKeyStr = "NewSetupCheckStringKeyStr";
  static constexpr const char* IsMiniClient = "ThisisMiniClient";
  static constexpr const char* DecryptKey = "decrypt_to_dpath_finish";
  static constexpr const char* FileServerUrlKey = "FileServerUrl";
  static constexpr const char* Sdkid = "SdkId";

  // For the scripts alone.
  static inline std::string UserId;
  static inline int SocketPort = 0;
  static inline std::string SocketAddress;

  // What Client::OnlineState can be.
  static constexpr int Online = 1;
  static constexpr int Offline = 2;

  static std::string FrameworkRoot();  // a folder

  static void Describe(engine::TypeOf<AppConst>& type);
};

}  // namespace pelm

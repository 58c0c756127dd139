#pragma once

#include <string>
#include <vector>

#include "config/client/or_none.h"
#include "engine/type/object.h"

namespace pelm {

/// What was decided when this client was built: the package holds it as resources/ClientConfig.json. The package's own
/// settings (PackageCustomCfgMgr) write over some of it at the start. Reach it through Client::Client_Config().
class ClientConfig : public engine::SharedObject {
 public:
  std::string Version = "1.0.0.1";       // of the build
  OrNone<std::string> FileServerUrl;     // of the content servers, with ";" between several
  OrNone<std::string> TalkingDataAppID;  // for the analytics
  int Sdkid = 0;                         // of the account service
  std::string GameID = "default";
  int LoadingGroupID = 1;
  int LogoID = 0;        // on the login screen: a built-in picture, or -1 for none
  int LogoType = 0;      // how the first screen is laid out, 0 to 3
  std::string LogoText;  // its line about rights
  OrNone<std::vector<std::string>> Languages;

  int XORKey = 0;                                  // of asset bundles in the package; 0 if they are plain
  OrNone<std::string> DESKey;                      // of asset bundles; empty if they are plain
  OrNone<std::string> ReviewArtContent, ReviewUI;  // variants of bundles that a store's review gets to see
  bool IncludeAssetBundle = false;                 // else the client downloads them

  // The package's files are enciphered if there are a key and a vector, and then have other names.
  OrNone<std::string> FileDESEncryptorKey, FileDESEncryptorIV;
  OrNone<std::string> encryptFileListName, encryptFileListMD5Name;
  OrNone<std::string> encryptExtraName, encryptPkgCustomCfgName;
  OrNone<std::string> encrypABDESName, encrypServerJsonName;

  // For texts that come without a key of their own, in Base64: those of DESHelper, and those of ZipHelper.
  std::string TextDESKey, TextDESIV;
  std::string ZipDESKey, ZipDESIV;

  std::string FtpUser, FtpPassword;  // for FTPTool

  std::string NetKey;  // of the connection to the game's servers, in Base64: 8 bytes that they know as well

  std::string ToString() const;  // for the log, without the keys

  static void Describe(engine::TypeOf<ClientConfig>& type);
};

}  // namespace pelm

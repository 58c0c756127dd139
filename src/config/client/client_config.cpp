#include "config/client/client_config.h"

#include "engine/data/format.h"
#include "engine/type/type_of.h"

namespace pelm {

std::string ClientConfig::ToString() const {
  return engine::Format(
      "ver[{0}],url[{1}],tdappid[{2}],sdkid[{3}],gameid[{4}],LoadingGroupID[{5}],LogoID[{6}],LogoType[{7}],"
      "LogoText[{8}]",
      Version, FileServerUrl, TalkingDataAppID, Sdkid, GameID, LoadingGroupID, LogoID, LogoType, LogoText);
}

void ClientConfig::Describe(engine::TypeOf<ClientConfig>& type) {
  type.Constructor<>()
      .Method("ToString", &ClientConfig::ToString)
      .Field("Version", &ClientConfig::Version)
      .Field("FileServerUrl", &ClientConfig::FileServerUrl)
      .Field("TalkingDataAppID", &ClientConfig::TalkingDataAppID)
      .Field("Sdkid", &ClientConfig::Sdkid)
      .Field("GameID", &ClientConfig::GameID)
      .Field("LoadingGroupID", &ClientConfig::LoadingGroupID)
      .Field("LogoID", &ClientConfig::LogoID)
      .Field("LogoType", &ClientConfig::LogoType)
      .Field("LogoText", &ClientConfig::LogoText)
      .Field("Languages", &ClientConfig::Languages)
      .Field("XORKey", &ClientConfig::XORKey)
      .Field("DESKey", &ClientConfig::DESKey)
      .Field("ReviewArtContent", &ClientConfig::ReviewArtContent)
      .Field("ReviewUI", &ClientConfig::ReviewUI)
      .Field("IncludeAssetBundle", &ClientConfig::IncludeAssetBundle)
      .Field("FileDESEncryptorKey", &ClientConfig::FileDESEncryptorKey)
      .Field("FileDESEncryptorIV", &ClientConfig::FileDESEncryptorIV)
      .Field("encryptFileListName", &ClientConfig::encryptFileListName)
      .Field("encryptFileListMD5Name", &ClientConfig::encryptFileListMD5Name)
      .Field("encryptExtraName", &ClientConfig::encryptExtraName)
      .Field("encryptPkgCustomCfgName", &ClientConfig::encryptPkgCustomCfgName)
      .Field("encrypABDESName", &ClientConfig::encrypABDESName)
      .Field("encrypServerJsonName", &ClientConfig::encrypServerJsonName)
      .Field("TextDESKey", &ClientConfig::TextDESKey)
      .Field("TextDESIV", &ClientConfig::TextDESIV)
      .Field("ZipDESKey", &ClientConfig::ZipDESKey)
      .Field("ZipDESIV", &ClientConfig::ZipDESIV);
}

}  // namespace pelm

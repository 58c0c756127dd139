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
  type.ForScripts()
      .Lenient()
      .Constructor<>()
      .Method<&ClientConfig::ToString>()
      .Field<&ClientConfig::Version>()
      .Field<&ClientConfig::FileServerUrl>()
      .Field<&ClientConfig::TalkingDataAppID>()
      .Field<&ClientConfig::Sdkid>()
      .Field<&ClientConfig::GameID>()
      .Field<&ClientConfig::LoadingGroupID>()
      .Field<&ClientConfig::LogoID>()
      .Field<&ClientConfig::LogoType>()
      .Field<&ClientConfig::LogoText>()
      .Field<&ClientConfig::Languages>()
      .Field<&ClientConfig::XORKey>()
      .Field<&ClientConfig::DESKey>()
      .Field<&ClientConfig::ReviewArtContent>()
      .Field<&ClientConfig::ReviewUI>()
      .Field<&ClientConfig::IncludeAssetBundle>()
      .Field<&ClientConfig::FileDESEncryptorKey>()
      .Field<&ClientConfig::FileDESEncryptorIV>()
      .Field<&ClientConfig::encryptFileListName>()
      .Field<&ClientConfig::encryptFileListMD5Name>()
      .Field<&ClientConfig::encryptExtraName>()
      .Field<&ClientConfig::encryptPkgCustomCfgName>()
      .Field<&ClientConfig::encrypABDESName>()
      .Field<&ClientConfig::encrypServerJsonName>()
      .Field<&ClientConfig::TextDESKey>()
      .Field<&ClientConfig::TextDESIV>()
      .Field<&ClientConfig::ZipDESKey>()
      .Field<&ClientConfig::ZipDESIV>()
      .Field<&ClientConfig::NetKey>()
      .Field<&ClientConfig::FtpUser>()
      .Field<&ClientConfig::FtpPassword>();
}

}  // namespace pelm

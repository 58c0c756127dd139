#include "config/client/client.h"

#include "config/cipher/des_helper.h"
#include "config/client/package_cipher.h"
#include "config/data/json_manager.h"
#include "engine/asset/resources.h"
#include "engine/data/format.h"

namespace pelm {

using engine::The;

static std::shared_ptr<ClientConfig> LoadConfig() {
  const char* kFile = "ClientConfig.json";
  std::shared_ptr<ClientConfig> config;
  engine::Guard(kFile, [&] {
    if (auto file = The<engine::Resources>().Open(kFile))
      config = JsonManager::Deserialize<std::shared_ptr<ClientConfig>>(file->bytes).value_or(nullptr);
    else
      The<engine::Log>().Warning("The package has no ClientConfig.json, so the client is as one without settings");
  });
  return config ? config : std::make_shared<ClientConfig>();
}

ClientConfig& Client::Client_Config() {
  static const std::shared_ptr<ClientConfig> config = LoadConfig();
  return *config;
}

int Client::SDKChannel() { return ShopChannel; }
int Client::Channel() { return ShopChannel + 520000; }
int Client::ChannelToGetGoodsId() { return Channel() + groupSuffix * 100; }

bool Client::CheckFileIsEncryptor() { return PackageCipher().IsOn(); }

bool Client::CheckABDESFlieIsEncrypt() { return CheckFileIsEncryptor() && !Client_Config().DESKey.empty(); }

std::string Client::DecryptorByString(const std::string& enciphered) { return PackageCipher().Decipher(enciphered); }

std::string Client::Tostring() {
  const ClientConfig& config = Client_Config();
  return engine::Format(
      "ver[{0}]\nurl[{1}]\ntdappid[{2}]\nsdkid[{3}]\nGameID[{4}]\nLoadingGroupID[{5}]\nLogoID[{6}]\nLogoType[{7}]\n"
      "LogoText[{8}]",
      Version, config.FileServerUrl, config.TalkingDataAppID, config.Sdkid, config.GameID, config.LoadingGroupID,
      config.LogoID, config.LogoType, config.LogoText);
}

void Client::DescribeTextCipher() {
  using Text = const std::string&;
  engine::TypeOf<DESHelper>::Extend()
      .Static(
          "Encryptor",
          [](Text text) { return DESHelper::Encryptor(text, Client_Config().TextDESKey, Client_Config().TextDESIV); })
      .Static("Decryptor", [](Text text) {
        return DESHelper::Decryptor(text, Client_Config().TextDESKey, Client_Config().TextDESIV);
      });
}

void Client::Describe(engine::TypeOf<Client>& type) {
  type.ForScripts()
      .StaticField<&Version>()
      .StaticField<&OnlineState>()
      .StaticField<&Zone>()
      .StaticField<&ZoneName>()
      .StaticField<&LoginUrls>()
      .StaticField<&GameUrls>()
      .StaticField<&ChannelToLocateGroup>()
      .StaticField<&groupSuffix>()
      .StaticProperty("SDKChannel", &SDKChannel)
      .StaticProperty("Channel", &Channel)
      .StaticProperty("ChannelToGetGoodsId", &ChannelToGetGoodsId)
      .Static<&CheckFileIsEncryptor>()
      .Static<&CheckABDESFlieIsEncrypt>()
      .Static("DecryptorByBytes", &DecryptorByString)
      .Static<&DecryptorByString>();

  // What scripts read of the settings without asking for all of them.
  type.StaticProperty("Client_Config", &Client_Config)
      .StaticProperty("FileServerUrl", [] { return Client_Config().FileServerUrl; })
      .StaticProperty("TalkingDataAppID", [] { return Client_Config().TalkingDataAppID; })
      .StaticProperty("sdkid", [] { return Client_Config().Sdkid; })
      .StaticProperty("GameID", [] { return Client_Config().GameID; })
      .StaticProperty("LoadingGroupID", [] { return Client_Config().LoadingGroupID; })
      .StaticProperty("LogoID", [] { return Client_Config().LogoID; })
      .StaticProperty("LogoType", [] { return Client_Config().LogoType; })
      .StaticProperty("LogoText", [] { return Client_Config().LogoText; })
      .Static("GetFileDESKey", [] { return Client_Config().FileDESEncryptorKey; })
      .Static("GetFileDESIV", [] { return Client_Config().FileDESEncryptorIV; })
      .Static("GetEncryptorFileListName", [] { return Client_Config().encryptFileListName; })
      .Static("GetEncryptorFileListMD5Name", [] { return Client_Config().encryptFileListMD5Name; })
      .Static("GetEncryptorExtraFileName", [] { return Client_Config().encryptExtraName; })
      .Static("GetEncryptorPkgCustomCfgFileName", [] { return Client_Config().encryptPkgCustomCfgName; })
      .Static("GetABDESFileName", [] { return Client_Config().encrypABDESName; });
}

}  // namespace pelm

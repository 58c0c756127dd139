#include "config/cipher/des_helper.h"
#include "config/client/client.h"
#include "config/package/bundle_config_loader.h"
#include "config/package/package_custom_cfg_mgr.h"
#include "engine/data/base64.h"
#include "engine/data/date_time.h"
#include "engine/data/format.h"
#include "engine/material/image_file.h"
#include "engine/ui/graphics/image.h"
#include "sdk/sdk_manager.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::BundleConfigLoader;
using pelm::Client;
using pelm::PackageCustomCfgMgr;

/// A package of the test's own in the data folder.
class PackageSettings : public tests::World {
 protected:
  PackageSettings() {
    The<engine::Folders>().package = The<engine::Folders>().data + "/package";
    files["ClientConfig.json"] = R"({"FileServerUrl": "built-in", "Sdkid": 3, "LogoID": 5})";
  }
  void Put(const std::string& file, const std::string& bytes) {
    ASSERT_EQ(engine::WriteFile(The<engine::Folders>().package + "/" + file, bytes), "");
  }
  const pelm::ClientConfig& client() { return Client::Client_Config(); }
};

TEST_F(PackageSettings, TheSampleIsReadable) {
  files.clear();
  The<engine::Folders>().package = tests::Places::Sample() + "/package";
  EXPECT_EQ(PackageCustomCfgMgr::GetInst().GetPkgCustomCfg().splashShowTime, 0.1f);
  EXPECT_EQ(client().FileServerUrl, "http://127.0.0.1:8000/");
  EXPECT_EQ(client().GameID, "sample");
}

TEST_F(PackageSettings, AreWrittenOverThoseOfTheClient) {
  Put("PkgCustomCfg.json", R"({"urls": "http://a/", "sdkid": 7, "loginLogoImg": "12", "splashCopyRight": "rights",
                               "newer": "unknown", "loginBGImg": null})");
  Put("extra.json", R"({"FileServerUrl": " https://b/ ", "SdkId": "many"})");
  const PackageCustomCfgMgr settings;
  EXPECT_EQ(client().FileServerUrl, "https://b/");
  EXPECT_EQ(client().Sdkid, 0);
  EXPECT_EQ(client().LogoID, 12);
  EXPECT_EQ(client().LogoText, "rights");
  EXPECT_EQ(settings.LoginLogoImgName, "");
}

TEST_F(PackageSettings, WithoutFilesTheClientKeepsItsOwn) {
  Put("PkgCustomCfg.json", "{");
  const PackageCustomCfgMgr settings;
  ExpectLogged("LoadConfig error,can't load PkgCustomCfgFileName form PkgCustomCfg.json,");
  ExpectLogged("ReadExtraJson error,can't load extra file form extra.json,");
  EXPECT_EQ(client().FileServerUrl, "built-in");
  EXPECT_EQ(client().LogoID, 5);
  EXPECT_EQ(settings.GetPkgCustomCfg().loadingGroupId, 1);
}

TEST_F(PackageSettings, AreDecipheredAndNeverLogged) {
  auto& config = Client::Client_Config();
  config.FileDESEncryptorKey = pelm::DESHelper::GetEncryptorKey();
  EXPECT_FALSE(Client::CheckFileIsEncryptor());
  config.FileDESEncryptorIV = pelm::DESHelper::GetEncryptorIV();
  EXPECT_TRUE(Client::CheckFileIsEncryptor());
  EXPECT_FALSE(Client::CheckABDESFlieIsEncrypt());
  config.encryptExtraName = "x1";
  const auto encipher = [&](const std::string& text) {
    return pelm::DESHelper::Encryptor(text, config.FileDESEncryptorKey, config.FileDESEncryptorIV);
  };
  Put("x1", encipher(R"({"SdkId": 9, "FileServerUrl": "a secret"})"));
  Put("privacy.json", R"({"text": "plain"})");

  using Texts = std::map<std::string, engine::Value>;
  EXPECT_EQ(BundleConfigLoader::LoadBundleConfig<Texts>("extra.json")->at("SdkId"), engine::Value(9));
  EXPECT_EQ(BundleConfigLoader::LoadBundleConfig<Texts>("privacy.json")->size(), 1u);
  for (const std::string& line : info) EXPECT_EQ(line.find("secret"), line.npos) << line;

  Put("x1", "damaged");
  EXPECT_THROW(BundleConfigLoader::LoadBundleConfig<Texts>("extra.json"), std::runtime_error);
  EXPECT_THROW(BundleConfigLoader::LoadBundleConfig<Texts>("../client.json"), std::runtime_error);
}

TEST_F(PackageSettings, LocalServerFilesHaveATimeLimit) {
  const auto now = engine::DateTime::Local();
  struct {
    int is_on;
    std::string until;
    bool want;
  } rows[] = {{1, (now + std::chrono::minutes(1)).ToText(), true},
              {1, (now - std::chrono::minutes(1)).ToText(), false},
              {2, (now + std::chrono::minutes(1)).ToText(), false},
              {1, "soon", false},
              {1, "", false}};
  Put("extra.json", "{}");
  for (const auto& row : rows) {
    Put("PkgCustomCfg.json",
        engine::Format(R"({{"isReadLocalServerJson": {0}, "ReadLocalServerJsonLimitTime": "{1}"}})", row.is_on,
                       row.until));
    EXPECT_EQ(PackageCustomCfgMgr().CheckIsReadLoadServerJson(), row.want) << row.is_on << " " << row.until;
  }
}

TEST_F(PackageSettings, PicturesOfThePackageAreShown) {
  Put("login.png", engine::WritePng(engine::Texture(3, 2)));
  Put("PkgCustomCfg.json", R"({"loginLogoImg": "missing.png", "loginBGImg": "login.png"})");
  Put("extra.json", "{}");
  const PackageCustomCfgMgr settings;
  EXPECT_EQ(client().LogoID, 0);
  auto& image = Make("image").Add<engine::Image>();
  EXPECT_TRUE(settings.SetResLoadingBGImage(image));
  EXPECT_EQ(image.OverrideSprite()->texture->Width(), 3);
  EXPECT_FALSE(settings.SetReviewSetupLoadingImage(image));
  EXPECT_FALSE(settings.SetLoginLogoImage(image));
  ExpectLogged("SetImageSprite  error,can't load LoadBundleTexture form missing.png");
}

TEST_F(PackageSettings, TheClientKnowsItsChannels) {
  pelm::Client::ShopChannel = 7;
  Client::groupSuffix = 2;
  EXPECT_EQ(Client::SDKChannel(), 7);
  EXPECT_EQ(Client::Channel(), 520007);
  EXPECT_EQ(Client::ChannelToGetGoodsId(), 520207);
}

TEST_F(PackageSettings, TheClientDescribesItself) {
  files.clear();
  Client::Client_Config().LogoText = "{0}";
  ExpectLogged("ClientConfig.json");
  EXPECT_EQ(Client::Tostring(),
            "ver[1.0.0.1]\nurl[]\ntdappid[]\nsdkid[0]\nGameID[default]\nLoadingGroupID[1]\nLogoID[0]\nLogoType[0]\n"
            "LogoText[{0}]");
}

}  // namespace

/*
 * Checks that enciphering and deciphering undo each other and that bad input is refused. Keys and
 * vectors are handed over as Base64, and most texts go through DESHelper, while AssetbundleDES and
 * ZipHelper take short keys of eight letters. Fixed results pin the format, so a change in padding
 * or key handling shows up here. The last test turns a number from a text file into a content key
 * and looks ids up in a JSON list. The tests share the key, vector and folder of the fixture.
 */
#include "config/cipher/des_helper.h"

#include <algorithm>

#include "assets/cipher/assetbundle_des.h"
#include "assets/files/zip_helper.h"
#include "config/cipher/encrypt_key_config.h"

#include "config/client/client.h"
#include "engine/data/base64.h"
#include "engine/data/md5.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::AssetbundleDES;
using pelm::DESHelper;
using pelm::EncryptKeyConfig;
using pelm::ZipHelper;

class Cipher : public tests::World {
 protected:
  // 24 characters make three DES keys of 8 bytes each, and the vector fills one block of 8 bytes.
  const std::string key = engine::ToBase64("0123456789abcdefghijklmn");
  const std::string vector = engine::ToBase64("12345678");
  const std::string folder = The<engine::Folders>().data;
};

TEST_F(Cipher, DeciphersWhatItEnciphered) {
  for (const std::string text : {"", "8 bytes!", "a text with 字", "{\"SdkId\": 7}"}) {
    const std::string enciphered = DESHelper::Encryptor(text, key, vector);
    // Padding always adds 1 to 8 bytes, so the 8 bytes of "8 bytes!" become 8 / 8 * 8 + 8 = 16,
    // and the 15 bytes of the text with 字 also become 16.
    EXPECT_EQ(engine::FromBase64(enciphered)->size(), text.size() / 8 * 8 + 8);
    // A line end after the Base64 must not disturb the reading.
    EXPECT_EQ(DESHelper::Decryptor(enciphered + "\r\n", key, vector), text);
  }
  // Made with `openssl enc -des-ede3-cbc`, and -des-ede-cbc for the shorter key.
  EXPECT_EQ(DESHelper::Encryptor("hello", key, vector), "3CMFlXFHZBQ=");
  // A key of 16 bytes chooses the variant with two keys, so the same text gives another result.
  EXPECT_EQ(DESHelper::Encryptor("hello", engine::ToBase64("0123456789abcdef"), vector), "c8pvp4c/ubc=");
}

TEST_F(Cipher, RefusesWhatItCannotDecipher) {
  const std::string enciphered = DESHelper::Encryptor("hello", key, vector);
  // "hello" fills one block, which is 12 characters of Base64. The first 8 of them decode to 6
  // bytes, less than a block. The last row has a key of the right length but the wrong content,
  // which only the deciphered padding can betray.
  struct {
    std::string text, key, vector;
  } rows[] = {{"no Base64!", key, vector},
              {enciphered.substr(0, 8), key, vector},
              {enciphered, engine::ToBase64("short"), vector},
              {enciphered, key, ""},
              {enciphered, engine::ToBase64("another key, as long one"), vector}};
  for (const auto& row : rows) {
    EXPECT_THROW(DESHelper::Decryptor(row.text, row.key, row.vector), std::runtime_error) << row.text;
  }
}

TEST_F(Cipher, EnciphersFiles) {
  // The plain file begins with a UTF-8 byte order mark, which is gone after the round trip.
  ASSERT_EQ(engine::WriteFile(folder + "/plain.json", "\xEF\xBB\xBF{}"), "");
  DESHelper::EncryptorFile(folder + "/plain.json", folder + "/secret", key, vector);
  DESHelper::DecryptorFile(folder + "/secret", folder + "/back.json", key, vector);
  EXPECT_EQ(engine::ReadFile(folder + "/back.json").bytes, "{}");
  // A missing source is logged instead of thrown, and no target file is made.
  DESHelper::DecryptorFile(folder + "/missing", folder + "/none", key, vector);
  ExpectLogged("解密的文件不存在：");
  EXPECT_FALSE(engine::IsFile(folder + "/none"));
}

TEST_F(Cipher, MakesKeysByChance) {
  EXPECT_EQ(engine::FromBase64(DESHelper::GetEncryptorKey())->size(), 24u);
  EXPECT_NE(DESHelper::GetEncryptorKey(), DESHelper::GetEncryptorKey());
  EXPECT_EQ(engine::FromBase64(DESHelper::GetEncryptorIV())->size(), 8u);
  EXPECT_EQ(DESHelper::GetRandomFileName().size(), 16u);
  EXPECT_EQ(DESHelper::GetRandomBase64StringContent(true, 1), "");
  EXPECT_THROW(DESHelper::GetRandomBase64StringContent(false, 1'000'000'000), std::runtime_error);
}

TEST_F(Cipher, KnowsTheShortKeysOfOldTexts) {
  const std::string enciphered = AssetbundleDES::EncryptDES("hello", "8letters");
  EXPECT_EQ(enciphered.size(), 24u);
  // Upper case and one extra character at the end must not keep the text from being deciphered.
  std::string upper = enciphered;
  std::ranges::transform(upper, upper.begin(), [](unsigned char c) { return std::toupper(c); });
  EXPECT_EQ(AssetbundleDES::DecryptDES(upper + "0", "8letters"), "hello");
  EXPECT_THROW(AssetbundleDES::EncryptDES("hello", "7letter"), std::runtime_error);
  EXPECT_THROW(AssetbundleDES::DecryptDES("zz" + enciphered, "8letters"), std::runtime_error);
  EXPECT_EQ(AssetbundleDES::SaltMD5("hel", "lo"), engine::Md5("hello"));

  // This must come before the settings below are filled, as it expects that there is no key yet.
  EXPECT_THROW(ZipHelper::EncryptString("hello"), std::runtime_error) << "no key is built in";
  pelm::ClientConfig& settings = pelm::Client::Client_Config();
  // The key of 8 bytes is repeated three times to make 24, and of the longer vector only the first
  // 8 bytes count. The comparison below spells out both.
  settings.ZipDESKey = engine::ToBase64("8letters");
  settings.ZipDESIV = engine::ToBase64("8letters and ten more");
  const std::string short_text = ZipHelper::EncryptString("hello");
  EXPECT_EQ(short_text,
            DESHelper::Encryptor("hello", engine::ToBase64("8letters8letters8letters"), engine::ToBase64("8letters")));
  EXPECT_EQ(ZipHelper::DecryptString(short_text), "hello");
}

TEST_F(Cipher, MakesTheKeyOfContentFromANumberOfThePackage) {
  // The last 3 digits stay and 2 zeros go in before them: 12345 splits into 12 and 345 and becomes
  // 12 00 345. Blanks and the line end around the number are ignored.
  EncryptKeyConfig::StayingDigits = 3;
  EncryptKeyConfig::Gap = 2;
  files["encrypt_key.txt"] = " 12345 \r\n";
  EXPECT_EQ(EncryptKeyConfig::Instance().GetKey(), 1200345);
  files["encrypt_key.txt"] = "7";
  EXPECT_EQ(EncryptKeyConfig::Instance().GetKey(), 1200345) << "it is read once";

  // A fresh instance is needed here because the first one keeps the key it has read.
  engine::Replaced<EncryptKeyConfig> other;
  files["encrypt_key.txt"] = "secret";
  EXPECT_EQ(other->GetKey(), 0);
  ExpectLogged("Can't parse encrypt_key.txt");

  engine::Replaced<engine::Folders> folders;
  folders->package = folder;
  // Without a list the id itself comes back as the key, and the failure is logged.
  EXPECT_EQ(other->RecordEncyptKey(5), 5);
  ExpectLogged("encrypt_key.json");
  ExpectLogged("Encypt key parse error");
  // Of two entries with the same id the first wins, so 5 gives 77 and not 78. The repeated id and
  // the entry without a key are reported, but they don't stop the lookup.
  ASSERT_EQ(engine::WriteFile(EncryptKeyConfig::KeyListPath(),
                              R"([{"id": 5, "key": 77}, {"id": 5, "key": 78}, {"id": 6}, {"id": 7, "key": 79}])"),
            "");
  EXPECT_EQ(other->RecordEncyptKey(5), 77);
  ExpectLogged("Repeating id in Encypt_key.json, which is 5");
  ExpectLogged("key is missing");
  for (const auto& line : info) EXPECT_EQ(line.find("77"), line.npos) << "keys stay out of the log";
}

}  // namespace

/*
 * Checks the triple DES of DESHelper on texts and files: what was enciphered comes back, unusable
 * input throws, and generated keys have the right size. Keys and vectors are handed over as
 * Base64, and the file tests work in the fixture's data folder.
 */
#include "assets/cipher/des_helper.h"

#include "engine/data/base64.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::DESHelper;

class Cipher : public tests::World {
 protected:
  // 24 bytes make three DES keys of 8 bytes each; the vector is one block of 8 bytes.
  const std::string key = engine::ToBase64("0123456789abcdefghijklmn");
  const std::string vector = engine::ToBase64("12345678");
  const std::string folder = The<engine::Folders>().data;
};

TEST_F(Cipher, DeciphersWhatItEnciphered) {
  for (const std::string text : {"", "8 bytes!", "a text with 字", "{\"SdkId\": 7}"}) {
    const std::string enciphered = DESHelper::Encryptor(text, key, vector);
    // Padding always adds 1 to 8 bytes, so a text that fills its blocks gets another one: ""
    // becomes 8 bytes and "8 bytes!" becomes 16.
    EXPECT_EQ(engine::FromBase64(enciphered)->size(), text.size() / 8 * 8 + 8);
    // A line break after the Base64 must not disturb deciphering.
    EXPECT_EQ(DESHelper::Decryptor(enciphered + "\r\n", key, vector), text);
  }
  // Made with `openssl enc -des-ede3-cbc`, and -des-ede-cbc for the shorter key.
  EXPECT_EQ(DESHelper::Encryptor("hello", key, vector), "3CMFlXFHZBQ=");
  EXPECT_EQ(DESHelper::Encryptor("hello", engine::ToBase64("0123456789abcdef"), vector), "c8pvp4c/ubc=");
}

TEST_F(Cipher, RefusesWhatItCannotDecipher) {
  const std::string enciphered = DESHelper::Encryptor("hello", key, vector);
  // In order: text that isn't Base64, 8 characters that give only 6 bytes and so no whole block, a
  // short key, no vector, and a wrong key of the right length.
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
  EXPECT_THROW(DESHelper::Encryptor("a text for the default key, which isn't set"), std::runtime_error);
}

TEST_F(Cipher, EnciphersFiles) {
  ASSERT_EQ(engine::WriteFile(folder + "/plain.json", "\xEF\xBB\xBF{}"), "");
  DESHelper::EncryptorFile(folder + "/plain.json", folder + "/secret", key, vector);
  DESHelper::DecryptorFile(folder + "/secret", folder + "/back.json", key, vector);
  // The byte order mark of the source is gone after the round trip.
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
}

}  // namespace

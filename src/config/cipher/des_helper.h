#pragma once

#include <cstdint>
#include <string>

#include "engine/type/object.h"

namespace pelm {

/// Enciphers texts and text files with Triple DES (CBC, padded as PKCS #7). Keys, vectors and enciphered texts are
/// Base64; a key has 16 or 24 bytes, a vector 8.
///
/// What can't be deciphered throws std::runtime_error.
class DESHelper : public engine::SharedObject {
 public:
  static std::string Encryptor(const std::string& text, const std::string& key, const std::string& vector);
  static std::string Decryptor(const std::string& enciphered, const std::string& key, const std::string& vector);

  /// A source that doesn't exist is an error in the log, and changes nothing.
  static void EncryptorFile(const std::string& source, const std::string& target, const std::string& key,
                            const std::string& vector);
  static void DecryptorFile(const std::string& source, const std::string& target, const std::string& key,
                            const std::string& vector);

  // Made by chance, from the source that the system has for secrets.
  static std::string GetEncryptorKey();
  static std::string GetEncryptorIV();
  static std::string GetRandomFileName();
  /// Letters and digits, and "=" at the end if wanted. Empty if it would be shorter than 2.
  static std::string GetRandomBase64StringContent(bool ends_with_equals, int length);
  static int32_t GetRandomSeed();

  static int64_t GetTimeStamp();  // seconds since 1970 on the wall clock of this place

  static void Describe(engine::TypeOf<DESHelper>& type);
};

}  // namespace pelm

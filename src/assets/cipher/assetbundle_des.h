#pragma once

#include <string>

namespace pelm {

/// Enciphers texts with DES: the key is a text of 8 letters, and what comes out are digits and letters.
///
/// It keeps nothing safe today; use it only for what others have enciphered so.
class AssetbundleDES {
 public:
  // These throw std::runtime_error if the key has another length or the text wasn't enciphered with it.
  static std::string EncryptDES(const std::string& text, const std::string& key);
  static std::string DecryptDES(const std::string& enciphered, const std::string& key);

  static std::string SaltMD5(const std::string& text, const std::string& salt);
};

}  // namespace pelm

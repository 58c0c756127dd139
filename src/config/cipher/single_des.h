#pragma once

#include <string>

#include "config/cipher/des_helper.h"
#include "engine/data/base64.h"

/// DES as some texts still need it: Triple DES with the same key of 8 bytes three times. The vector has 8 bytes too.
namespace pelm {

inline std::string EncipherDes(const std::string& text, const std::string& key, const std::string& vector) {
  return DESHelper::Encryptor(text, engine::ToBase64(key + key + key), engine::ToBase64(vector));
}

inline std::string DecipherDes(const std::string& enciphered, const std::string& key, const std::string& vector) {
  return DESHelper::Decryptor(enciphered, engine::ToBase64(key + key + key), engine::ToBase64(vector));
}

}  // namespace pelm

#include "engine/data/md5.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {

std::string Md5(std::string_view bytes) {
  unsigned char digest[16];
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr)) {
    throw std::runtime_error("there is no MD5 on this machine");
  }
  std::string text;
  for (unsigned char byte : digest) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

}  // namespace engine

#include "assets/cipher/assetbundle_des.h"

#include <charconv>
#include <stdexcept>

#include "config/cipher/single_des.h"
#include "config/files/md5_job.h"
#include "engine/data/format.h"

namespace pelm {

std::string AssetbundleDES::EncryptDES(const std::string& text, const std::string& key) {
  std::string digits;
  for (const unsigned char letter : EncipherDes(text, key, key)) digits += engine::Format("{0:x2}", letter);
  return digits;
}

std::string AssetbundleDES::DecryptDES(const std::string& enciphered, const std::string& key) {
  std::string base64;
  for (size_t i = 0; i + 1 < enciphered.size(); i += 2) {
    const char* pair = enciphered.data() + i;
    unsigned char letter = 0;
    if (std::from_chars(pair, pair + 2, letter, 16).ptr != pair + 2) {
      throw std::runtime_error("an enciphered text has other signs than digits and a to f");
    }
    base64 += static_cast<char>(letter);
  }
  return DecipherDes(base64, key, key);
}

std::string AssetbundleDES::SaltMD5(const std::string& text, const std::string& salt) {
  return MD5Job::Md5Sum(text + salt);
}

}  // namespace pelm

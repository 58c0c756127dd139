#include "config/client/package_cipher.h"

#include "config/cipher/des_helper.h"
#include "config/client/app_const.h"
#include "config/client/client.h"

namespace pelm {

/// The name that stands for a file in an enciphered package; empty for those that are never enciphered.
static std::string OtherName(const ClientConfig& settings, const std::string& file) {
  if (file == AppConst::ExtraFileName) return settings.encryptExtraName;
  if (file == AppConst::PkgCustomCfgFileName) return settings.encryptPkgCustomCfgName;
  if (file == AppConst::LocalServerJsonZipFileName) return settings.encrypServerJsonName;
  if (file == AppConst::FilesSizeName) return settings.encryptFileListName;
  if (file == AppConst::FilesMD5Name) return settings.encryptFileListMD5Name;
  if (file == PackageCipher::kBundleNames) return settings.encrypABDESName;
  return "";
}

PackageCipher::PackageCipher() : settings_(Client::Client_Config()) {}

bool PackageCipher::IsOn() const {
  return !settings_.FileDESEncryptorKey.empty() && !settings_.FileDESEncryptorIV.empty();
}

bool PackageCipher::Covers(const std::string& file) const { return IsOn() && !OtherName(settings_, file).empty(); }

std::string PackageCipher::NameOf(const std::string& file) const {
  return Covers(file) ? OtherName(settings_, file) : file;
}

std::string PackageCipher::Encipher(const std::string& text) const {
  return DESHelper::Encryptor(text, settings_.FileDESEncryptorKey, settings_.FileDESEncryptorIV);
}

std::string PackageCipher::Decipher(const std::string& text) const {
  return DESHelper::Decryptor(text, settings_.FileDESEncryptorKey, settings_.FileDESEncryptorIV);
}

}  // namespace pelm

/*
 * Seals the password with AES-256-GCM and keeps it in the preferences as a mark followed by the
 * Base64 of nonce, tag and ciphertext. The key is read from a file in the data folder; Save makes
 * one if there is none of the right size, Load never does. Load cuts the pieces out by their fixed
 * lengths, so both have to agree on order and sizes.
 */
#include "login/account/stored_password.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/base64.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"

namespace pelm {

using engine::The;

static const char* const kPreference = "Password";
static const std::string kMark = "sealed:";  // before an enciphered one; earlier clients stored plain text
// In bytes: a 256-bit key, the usual 96-bit GCM nonce and a full 128-bit tag. What was stored with
// other sizes can't be opened.
static constexpr int kKeySize = 32, kNonceSize = 12, kTagSize = 16;

static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

static std::string ByChance(int size) {
  std::string bytes(size, '\0');
  if (RAND_bytes(Bytes(bytes), size) != 1) throw std::runtime_error("the system gives no random bytes");
  return bytes;
}

static std::string KeyFile() { return The<engine::Folders>().data + "/login.key"; }

// A new key makes whatever was sealed with the old one unreadable. Save can call this because it
// replaces the stored password right afterwards.
static std::string MakeKey() {
  const std::string key = ByChance(kKeySize);
  engine::Must(engine::WriteFile(KeyFile(), key));
  std::filesystem::permissions(KeyFile(), std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  return key;
}

/// AES with a seal: with a changed byte or another key nothing can be read.
static std::optional<std::string> Cipher(bool seals, std::string key, std::string nonce, std::string text,
                                         std::string& tag) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string result(text.size(), '\0');
  int size = 0, rest = 0;
  // The order counts. For opening, the expected tag has to be set before EVP_CipherFinal_ex, which
  // compares it and fails on a mismatch; for sealing, the tag exists only after that call. GCM
  // adds no padding, so result is as long as text.
  const bool is_right =
      EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), seals) &&
      (seals || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data())) &&
      EVP_CipherUpdate(context.get(), Bytes(result), &size, Bytes(text), static_cast<int>(text.size())) &&
      EVP_CipherFinal_ex(context.get(), Bytes(result) + size, &rest) &&
      (!seals || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()));
  return is_right ? std::optional(result) : std::nullopt;
}

void StoredPassword::Save(const std::string& password) {
  const engine::FileContent file = engine::ReadFile(KeyFile());
  const std::string key = file.bytes.size() == kKeySize ? file.bytes : MakeKey();
  // Drawn anew for each save, since GCM loses its protection when one key seals two texts with the
  // same nonce.
  const std::string nonce = ByChance(kNonceSize);
  std::string tag(kTagSize, '\0');
  const auto sealed = Cipher(true, key, nonce, password, tag);
  if (!sealed) throw std::runtime_error("the password can't be enciphered");
  The<engine::Preferences>().SetText(kPreference, kMark + engine::ToBase64(nonce + tag + *sealed));
}

std::string StoredPassword::Load() {
  const std::string stored = The<engine::Preferences>().GetText(kPreference);
  if (!stored.starts_with(kMark)) return stored;
  const std::string bytes = engine::FromBase64(stored.substr(kMark.size())).value_or("");
  const engine::FileContent key = engine::ReadFile(KeyFile());
  // An empty password still gives 12 + 16 = 28 bytes, so less can't be a sealed one. Text that
  // isn't Base64 has become an empty string above and ends here too.
  if (key.bytes.size() != kKeySize || bytes.size() < kNonceSize + kTagSize) return "";
  std::string tag = bytes.substr(kNonceSize, kTagSize);
  return Cipher(false, key.bytes, bytes.substr(0, kNonceSize), bytes.substr(kNonceSize + kTagSize), tag).value_or("");
}

void StoredPassword::Forget() { The<engine::Preferences>().Delete(kPreference); }

}  // namespace pelm

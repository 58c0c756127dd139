#include "tools/server/game/accounts.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/base64.h"
#include "engine/device/files.h"

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Role, id, name, profession, created, values, vars)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Account, id, password, is_active, roles)

using nlohmann::json;

Accounts::Accounts(std::string file) : file_(std::move(file)) {
  if (!engine::IsFile(file_)) return;
  try {
    const json all = json::parse(engine::ReadFile(file_).bytes);
    all.at("accounts").get_to(accounts_);
    all.at("codes").get_to(codes);
    all.at("last_id").get_to(last_id_);
  } catch (const json::exception& error) {
    throw std::runtime_error(file_ + " isn't what it was: " + error.what());
  }
}

Accounts::~Accounts() { Save(); }

void Accounts::Save() {
  if (!std::exchange(has_changed_, false)) return;
  const json all = {{"accounts", accounts_}, {"codes", codes}, {"last_id", last_id_}};
  const std::string error = engine::WriteFile(file_, all.dump(1, ' ', false, json::error_handler_t::replace));
  if (!error.empty()) engine::The<engine::Log>().Error(error);
}

Account* Accounts::Find(const std::string& name) {
  const auto account = accounts_.find(name);
  return account == accounts_.end() ? nullptr : &account->second;
}

/// So that nobody who reads the file knows the passwords.
static std::string Blend(const std::string& password, const std::string& salt) {
  std::string key(32, '\0');
  PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                    reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()), 10'000,
                    EVP_sha256(), static_cast<int>(key.size()), reinterpret_cast<unsigned char*>(key.data()));
  return engine::ToBase64(salt + key);
}

static constexpr size_t kSalt = 16;  // bytes

Account& Accounts::Add(const std::string& name, const std::string& password) {
  std::string salt(kSalt, '\0');
  RAND_bytes(reinterpret_cast<unsigned char*>(salt.data()), kSalt);
  Changed();
  Account& account = accounts_[name];
  account.id = NextId();
  account.password = Blend(password, salt);
  return account;
}

bool Accounts::IsPassword(const Account& account, const std::string& password) {
  const std::string salt = engine::FromBase64(account.password).value_or("").substr(0, kSalt);
  const std::string blend = Blend(password, salt);
  return blend.size() == account.password.size() &&
         CRYPTO_memcmp(blend.data(), account.password.data(), blend.size()) == 0;
}

}  // namespace server

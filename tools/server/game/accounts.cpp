#include "tools/server/game/accounts.h"

#include <fcntl.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/file.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/base64.h"
#include "engine/device/files.h"
#include "engine/net/descriptor.h"

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Role, id, name, profession, created, values, vars)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Account, id, password, is_active, roles)

using nlohmann::json;

Accounts::Accounts(std::string file) : file_(std::move(file)) { Read(); }

/// Takes over what other servers have stored since the last time.
void Accounts::Read() {
  if (!engine::IsFile(file_)) return;
  try {
    const json all = json::parse(engine::ReadFile(file_).bytes);
    for (const auto& [name, account] : all.at("accounts").get<std::map<std::string, Account>>()) {
      if (!used_.contains(name)) accounts_[name] = account;
    }
    for (const auto& [code, is_used] : all.at("codes").get<std::map<std::string, bool>>()) {
      codes[code] = codes[code] || is_used;
    }
    last_id_ = std::max(last_id_, all.at("last_id").get<uint64_t>());
  } catch (const json::exception& error) {
    throw std::runtime_error(file_ + " isn't what it was: " + error.what());
  }
}

/// Stores what there is here together with what others have stored, one server after the other.
void Accounts::Exchange(int new_ids) {
  has_changed_ = false;
  const std::string folder = std::filesystem::absolute(file_).parent_path();
  std::error_code none;  // whatever is wrong there, WriteFile says it
  std::filesystem::create_directories(folder, none);
  const engine::Descriptor turn(open(folder.c_str(), O_RDONLY | O_CLOEXEC));
  flock(turn.number(), LOCK_EX);
  const bool is_known = engine::Guard("The accounts", [&] { Read(); });
  last_id_ += new_ids;
  if (!is_known) return;  // it isn't ours to replace
  const json all = {{"accounts", accounts_}, {"codes", codes}, {"last_id", last_id_}};
  const std::string error = engine::WriteFile(file_, all.dump(1, ' ', false, json::error_handler_t::replace));
  if (!error.empty()) engine::The<engine::Log>().Error(error);
}

Accounts::~Accounts() { Save(); }

void Accounts::Save() {
  if (has_changed_) Exchange();
}

uint64_t Accounts::NextId() {
  Exchange(1);  // no other server gives the same one
  return last_id_;
}

Account* Accounts::Find(const std::string& name) {
  if (!used_.contains(name)) engine::Guard("The accounts", [&] { Read(); });
  const auto account = accounts_.find(name);
  return account == accounts_.end() ? nullptr : &account->second;
}

Account* Accounts::Use(const std::string& name) {
  Account* account = Find(name);
  used_.insert(name);
  return account;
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
  const uint64_t id = NextId();
  used_.insert(name);
  Changed();
  return accounts_[name] = {.id = id, .password = Blend(password, salt)};
}

bool Accounts::IsPassword(const Account& account, const std::string& password) {
  const std::string salt = engine::FromBase64(account.password).value_or("").substr(0, kSalt);
  const std::string blend = Blend(password, salt);
  return blend.size() == account.password.size() &&
         CRYPTO_memcmp(blend.data(), account.password.data(), blend.size()) == 0;
}

}  // namespace server

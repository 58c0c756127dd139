/*
 * Keeps the accounts as JSON in a file that several servers can share, so nothing stays in memory
 * but changes that couldn't be written. A change takes the turn, reads the file with those changes
 * laid over it, edits the book and writes it whole. When the write fails for a player's change,
 * the account waits in unsaved_ until a later write succeeds.
 */
#include "tools/server/game/accounts.h"

#include <fcntl.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/file.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/data/base64.h"
#include "engine/device/files.h"

namespace server {

// Reading throws if one of these keys is missing, so a field added here makes files without it
// unreadable.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Role, id, name, profession, created, values, vars)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Account, id, password, is_active, roles)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Book, accounts, codes, last_id)

using nlohmann::json;

Accounts::Accounts(std::string file) : file_(std::move(file)) { Read(); }

Book Accounts::Stored() const {
  // No file means an empty book; its last_id is 1000, so the first account gets 1001.
  if (!engine::IsFile(file_)) return {};
  try {
    return json::parse(engine::Must(engine::ReadFile(file_))).get<Book>();
  } catch (const json::exception& error) {
    throw std::runtime_error(file_ + " isn't what it was: " + error.what());
  }
}

Book Accounts::Read() const {
  Book book = Stored();
  for (const auto& [name, unsaved] : unsaved_) {
    const auto account = book.accounts.find(name);
    // The waiting change counts only while the file still holds the account that it was made from.
    const bool is_latest = account != book.accounts.end() && account->second == unsaved.stored;
    if (is_latest) account->second = unsaved.now;  // else another server has gone on with it
  }
  return book;
}

// The lock belongs to this open descriptor: a change that itself calls Change would wait for its
// own turn forever.
engine::Descriptor Accounts::TakeTurn() const {
  const std::string folder = std::filesystem::absolute(file_).parent_path();
  engine::Must(engine::MakeFolder(folder));
  engine::Descriptor turn(open(folder.c_str(), O_RDONLY | O_CLOEXEC));
  flock(turn.number(), LOCK_EX);
  return turn;
}

std::string Accounts::Write(const Book& book) {
  std::string problem = engine::WriteFile(file_, json(book).dump(1, ' ', false, json::error_handler_t::replace));
  // The book must come from Read, which has put the waiting changes in; otherwise they would be
  // lost here.
  if (problem.empty()) unsaved_.clear();
  return problem;
}

void Accounts::Change(const std::function<void(Book&)>& change) {
  const engine::Descriptor turn = TakeTurn();
  Book book = Read();
  change(book);
  engine::Must(Write(book));
}

void Accounts::ChangeAccount(const std::string& name, const std::function<void(Account&)>& change) {
  const engine::Descriptor turn = TakeTurn();
  Book book = Read();
  Account& account = book.accounts.at(name);
  change(account);
  const std::string problem = Write(book);
  if (problem.empty()) return;
  if (unsaved_.empty()) engine::The<engine::Log>().Error("What players do can't be stored yet: " + problem);
  // The file's own account is kept for comparison, not the one from Read: with level 1 stored and
  // 2 waiting, a change to 3 leaves the pair 1 and 3.
  unsaved_[name] = {Stored().accounts.at(name), account};
}

void Accounts::Save() {
  if (unsaved_.empty()) return;
  engine::Guard("What players have done", [this] {
    const engine::Descriptor turn = TakeTurn();
    Write(Read());  // the log knows already why that fails
  });
}

std::optional<Account> Accounts::Find(const std::string& name) const {
  const Book book = Read();
  const auto account = book.accounts.find(name);
  return account == book.accounts.end() ? std::nullopt : std::optional(account->second);
}

static std::string Blend(const std::string& password, const std::string& salt) {
  std::string key(32, '\0');
  PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                    reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()), 10'000,
                    EVP_sha256(), static_cast<int>(key.size()), reinterpret_cast<unsigned char*>(key.data()));
  return engine::ToBase64(salt + key);
}

static constexpr size_t kSalt = 16;  // bytes

Account Accounts::Add(const std::string& name, const std::string& password, bool is_active) {
  std::string salt(kSalt, '\0');
  RAND_bytes(reinterpret_cast<unsigned char*>(salt.data()), kSalt);
  Account account{.password = Blend(password, salt), .is_active = is_active};
  Change([&](Book& book) {
    account.id = ++book.last_id;
    // emplace leaves an existing account alone, so the result may have another password than the
    // one given.
    account = book.accounts.emplace(name, account).first->second;  // another server may have been quicker
  });
  return account;
}

bool Accounts::IsPassword(const Account& account, const std::string& password) {
  // The salt is the first 16 of the 48 bytes that Blend encodes.
  const std::string salt = engine::FromBase64(account.password).value_or("").substr(0, kSalt);
  const std::string blend = Blend(password, salt);
  return blend.size() == account.password.size() &&
         CRYPTO_memcmp(blend.data(), account.password.data(), blend.size()) == 0;
}

}  // namespace server

#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <optional>
#include <string>

namespace server {

/// A player's character, as the game knows it.
struct Role {
  uint64_t id = 0;
  std::string name;
  int profession = 0;
  uint64_t created = 0;  // seconds since 1970
  std::map<uint32_t, int64_t> values;
  std::map<uint64_t, int64_t> vars;
};

struct Account {
  uint64_t id = 0;
  std::string password;  // blended, so that nobody who reads the file knows it
  bool is_active = true;
  std::map<int, std::list<Role>> roles;  // by zone
};

/// Everybody who may play, and what they play with.
struct Book {
  std::map<std::string, Account> accounts;  // by name
  std::map<std::string, bool> codes;        // for new accounts, and whether they have been used
  uint64_t last_id = 1000;
};

/// The file that holds the book. Several servers may share it, as those of two clients on one machine do. So the file
/// alone counts: whoever asks reads it, and what has been changed is stored at once.
class Accounts {
 public:
  explicit Accounts(std::string file);  // throws if that holds something else

  Book Read() const;
  void Change(const std::function<void(Book&)>& change);  // the other servers wait meanwhile

  std::optional<Account> Find(const std::string& name) const;
  Account Add(const std::string& name, const std::string& password, bool is_active);
  static bool IsPassword(const Account& account, const std::string& password);

 private:
  const std::string file_;
};

}  // namespace server

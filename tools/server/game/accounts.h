#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <set>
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
  std::string password;  // as Accounts stores it, or empty if another service checks it
  bool is_active = true;
  std::map<int, std::list<Role>> roles;  // by zone
};

/// Everybody who may play, and what they play with. All of it stands in one file.
///
/// Several servers may have the same file, as those of two clients on one machine do. Each changes the accounts that it
/// uses, and reads the others anew.
class Accounts {
 public:
  explicit Accounts(std::string file);  // throws if that holds something else
  ~Accounts();

  Account* Find(const std::string& name);  // null if there is none
  Account* Use(const std::string& name);   // the same, to be changed
  Account& Add(const std::string& name, const std::string& password);
  static bool IsPassword(const Account& account, const std::string& password);

  std::map<std::string, bool> codes;  // for new accounts, and whether they have been used
  uint64_t NextId();

  void Changed() { has_changed_ = true; }
  void Save();  // if anything has changed

 private:
  void Read();
  void Exchange(int new_ids = 0);

  std::string file_;
  std::map<std::string, Account> accounts_;
  std::set<std::string> used_;  // their names
  uint64_t last_id_ = 1000;
  bool has_changed_ = false;
};

}  // namespace server

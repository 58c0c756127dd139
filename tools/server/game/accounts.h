#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <optional>
#include <string>

#include "engine/net/descriptor.h"

namespace server {

/// A player's character, as the game knows it.
struct Role {
  uint64_t id = 0;
  std::string name;
  int profession = 0;
  uint64_t created = 0;  // seconds since 1970
  std::map<uint32_t, int64_t> values;
  std::map<uint64_t, int64_t> vars;

  bool operator==(const Role&) const = default;
};

struct Account {
  uint64_t id = 0;
  std::string password;  // blended, so that nobody who reads the file knows it
  bool is_active = true;
  std::map<int, std::list<Role>> roles;  // by zone

  bool operator==(const Account&) const = default;
};

/// Everybody who may play, and what they play with.
struct Book {
  std::map<std::string, Account> accounts;  // by name
  std::map<std::string, bool> codes;        // for new accounts, and whether they have been used
  uint64_t last_id = 1000;
};

/// The file that holds the book. Several servers may share it, as those of two clients on one machine do. So the file
/// alone counts: whoever asks reads it, and what has been changed is stored at once. Only what players do while the
/// disk is full waits in this server.
class Accounts {
 public:
  explicit Accounts(std::string file);  // throws if that holds something else

  Book Read() const;
  void Change(const std::function<void(Book&)>& change);  // the other servers wait meanwhile
  /// For what a player does. If it can't be stored, that is no error: it holds all the same, and Save stores it later.
  void ChangeAccount(const std::string& name, const std::function<void(Account&)>& change);
  void Save();

  std::optional<Account> Find(const std::string& name) const;
  Account Add(const std::string& name, const std::string& password, bool is_active);
  static bool IsPassword(const Account& account, const std::string& password);

 private:
  struct Unsaved {
    Account stored, now;
  };

  Book Stored() const;
  engine::Descriptor TakeTurn() const;
  std::string Write(const Book& book);  // returns what went wrong

  const std::string file_;
  std::map<std::string, Unsaved> unsaved_;  // by name
};

}  // namespace server

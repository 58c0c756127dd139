#pragma once

#include <deque>
#include <string>
#include <vector>

#include "config/servers/json_config_base.h"

namespace pelm {

/// server_list.json of a group: its servers, and the versions of the client that they accept.
///
///     { "id": 1, "name": "main", "version_min": "1.0.0", "version_max": "1.2.0",
///       "servers": [{ "id": 1, "name": "Harbour", "state": 1,
///                     "urls_login": ["127.0.0.1:7000"], "urls_game": ["127.0.0.1:7001"] }] }
class ServerListConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "server_list.json"; }

  enum class ServerState { NEW = 1, BURST, HOT, MAINTAIN, HIDE };  // BURST is full

  struct Server {
    int id = 0;
    std::string name;
    ServerState state{};
    std::vector<std::string> urls_login, urls_game;  // host:port
    bool operator==(const Server&) const = default;
  };

  static ServerListConfig& Instance();
  void Clear() { Use({}); }

  // ---- Versions: their first three numbers count.
  const std::string& GetServerMinVersoin() const { return Now().version_min; }
  const std::string& GetServerMaxVersoin() const { return Now().version_max; }
  bool CanCompare(const std::string& client) const;       // else the others say nothing about that client
  bool InVersion(const std::string& client) const;        // accepted
  bool IsLatestVersion(const std::string& client) const;  // nothing newer to be had
  bool ClientVersionNewThenServer(const std::string& client) const;
  bool IsTooOld(const std::string& client) const;  // not accepted any more

  /// Where patches come from; empty if from the usual place.
  const std::string& GetPatchServerUrl() const { return Now().patch_url; }

  // ---- Servers.
  const std::vector<Server>& GetServerList() const { return Now().servers; }
  const Server* GetServerConfig(int id) const;
  std::string GetServerNameByID(int id) const;  // "Error" if there is none
  ServerState GetServerState(int id) const;     // 0 if there is none

 private:
  void Parse(const engine::Json& document) override;

  struct List {
    int id = 0;
    std::string name, version_min, version_max, patch_url;
    std::vector<Server> servers;
    bool operator==(const List&) const = default;
  };
  const List& Now() const { return lists_.back(); }
  void Use(List list) {
    if (list != Now()) lists_.push_back(std::move(list));
  }

  std::deque<List> lists_{1};  // callers may keep a server when another list comes
};

}  // namespace pelm

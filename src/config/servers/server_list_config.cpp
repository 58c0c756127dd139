/*
 * Answers questions about servers and client versions from the newest list loaded. Parse fills a
 * complete List and gives it to Use, which appends it unless it equals the current one. Older
 * lists stay in the deque, and appending there leaves references intact, so a Server pointer
 * handed out earlier stays valid but shows the old list.
 */
#include "config/servers/server_list_config.h"

#include <algorithm>

#include "config/data/json_reading.h"
#include "config/data/version.h"
#include "engine/base/service.h"
#include "engine/base/text.h"
#include "engine/data/json.h"

namespace pelm {

using engine::Json;

ServerListConfig& ServerListConfig::Instance() { return engine::The<ServerListConfig>(); }

static bool IsInOrder(const std::string& older, const std::string& newer) {
  return AreVersionsInOrder(older, newer, 3);
}

// A client at or past version_max needs no usable version_min, because being the latest already
// settles the matter.
bool ServerListConfig::CanCompare(const std::string& client) const {
  return AreVersionsComparable(client, Now().version_max, 3) &&
         (IsLatestVersion(client) || AreVersionsComparable(client, Now().version_min, 3));
}

// With 1.0.0 to 1.2.0 accepted, 1.1.5 is in, while 1.3.0 fails the second test and 0.9.0 the
// first.
bool ServerListConfig::InVersion(const std::string& client) const {
  return IsInOrder(Now().version_min, client) && IsInOrder(client, Now().version_max);
}

bool ServerListConfig::IsLatestVersion(const std::string& client) const { return IsInOrder(Now().version_max, client); }

// In order one way but not the other means strictly newer: for a maximum of 1.2.0 that is 1.3.0,
// but not 1.2.0 itself.
bool ServerListConfig::ClientVersionNewThenServer(const std::string& client) const {
  return IsLatestVersion(client) && !IsInOrder(client, Now().version_max);
}

bool ServerListConfig::IsTooOld(const std::string& client) const {
  const std::string& oldest = Now().version_min;
  // The test for comparability comes first, since the negation alone would also call a version too
  // old that can't be compared.
  return AreVersionsComparable(client, oldest, 3) && !IsInOrder(oldest, client);
}

const ServerListConfig::Server* ServerListConfig::GetServerConfig(int id) const {
  const auto server = std::ranges::find(Now().servers, id, &Server::id);
  return server == Now().servers.end() ? nullptr : &*server;
}

std::string ServerListConfig::GetServerNameByID(int id) const {
  const Server* server = GetServerConfig(id);
  return server ? server->name : "Error";
}

ServerListConfig::ServerState ServerListConfig::GetServerState(int id) const {
  const Server* server = GetServerConfig(id);
  // The value 0 matches no named state, as those begin at 1.
  return server ? server->state : ServerState{};
}

/// People write them by hand, so there may be blanks around them.
static std::vector<std::string> ToAddresses(const Json& json) {
  std::vector<std::string> addresses = ToTexts(json);
  for (std::string& address : addresses) address = std::string(engine::Trim(address));
  return addresses;
}

void ServerListConfig::Parse(const Json& document) {
  List list;
  list.id = ToInt(Member(document, "id"));
  list.name = ToText(Member(document, "name"));
  list.version_min = ToText(Member(document, "version_min"));
  list.version_max = ToText(Member(document, "version_max"));
  list.patch_url = ToText(MemberIfAny(document, "patch_url"));
  for (const Json& entry : ToList(Member(document, "servers"))) {
    list.servers.push_back({.id = ToInt(Member(entry, "id")),
                            .name = ToText(MemberIfAny(entry, "name")),
                            .state = static_cast<ServerState>(ToInt(Member(entry, "state"))),
                            .urls_login = ToAddresses(Member(entry, "urls_login")),
                            .urls_game = ToAddresses(Member(entry, "urls_game"))});
  }
  Use(std::move(list));
}

}  // namespace pelm

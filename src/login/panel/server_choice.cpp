/*
 * Holds the servers that players may see, sorted into groups by id, with one recommended and one
 * chosen. The constructor filters the list, collects the groups and draws the recommendation once,
 * so that it stays the same for the life of the object. Recommended and chosen servers are kept as
 * ids and looked up by Find, whose pointers lead into shown_ and end when the object is replaced
 * or destroyed.
 */
#include "login/panel/server_choice.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/random.h"
#include "engine/base/service.h"

namespace pelm {

using ServerState = ServerListConfig::ServerState;

static int Recommend(const std::vector<ServerChoice::Server>& servers) {
  std::vector<int> ids;
  for (const auto& server : servers) {
    if (server.state == ServerState::NEW) ids.push_back(server.id);
  }
  if (ids.empty()) std::ranges::transform(servers, std::back_inserter(ids), &ServerChoice::Server::id);
  const int last = static_cast<int>(ids.size()) - 1;  // which is only taken if there is no other
  return ids.empty() ? 0 : ids[engine::The<engine::Random>().Whole(0, last)];
}

// The lower limit of 1 keeps GroupOf from dividing by zero.
ServerChoice::ServerChoice(const std::vector<Server>& all, int group_size) : group_size_(std::max(group_size, 1)) {
  std::ranges::copy_if(all, std::back_inserter(shown_),
                       [](const Server& server) { return server.state != ServerState::HIDE; });
  for (const Server& server : shown_) {
    const int group = GroupOf(server.id);
    // Groups appear in the order in which the list first mentions them, and a group without a
    // visible server is left out.
    if (std::ranges::find(groups_, group) == groups_.end()) groups_.push_back(group);
  }
  recommended_ = Recommend(shown_);
}

const ServerChoice::Server* ServerChoice::Find(int id) const {
  const auto server = std::ranges::find(shown_, id, &Server::id);
  return server == shown_.end() ? nullptr : &*server;
}

// Rounding up makes groups start at 1: with a size of 8, id 8 gives 8 / 8 = 1 and id 9 gives
// 1.125, so 2.
int ServerChoice::GroupOf(int id) const { return static_cast<int>(std::ceil(id / static_cast<double>(group_size_))); }

std::vector<ServerChoice::Server> ServerChoice::InGroup(int group) const {
  std::vector<Server> members;
  std::ranges::copy_if(shown_, std::back_inserter(members),
                       [&](const Server& server) { return GroupOf(server.id) == group; });
  return members;
}

bool ServerChoice::ChooseLast(int id) {
  const bool is_there = Find(id);
  chosen_ = is_there ? id : recommended_;
  return is_there;
}

}  // namespace pelm

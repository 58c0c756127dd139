#pragma once

#include <vector>

#include "config/servers/server_list_config.h"

namespace pelm {

/// The servers among which a player chooses, and the chosen one.
class ServerChoice {
 public:
  using Server = ServerListConfig::Server;

  ServerChoice() = default;
  /// Of all servers, those that players may see. They come in groups of so many ids: 1 to 8, 9 to 16, …
  ServerChoice(const std::vector<Server>& all, int group_size);

  const std::vector<Server>& Shown() const { return shown_; }
  const Server* Find(int id) const;
  int GroupOf(int id) const;
  const std::vector<int>& Groups() const { return groups_; }  // that have servers, in their order
  std::vector<Server> InGroup(int group) const;

  /// Any of the new servers, or any at all if there is no new one.
  const Server* Recommended() const { return Find(recommended_); }

  const Server* Chosen() const { return Find(chosen_); }
  void Choose(int id) { chosen_ = id; }
  /// The server of the last visit, by its id, or else the recommended one. Returns whether the former is still there.
  bool ChooseLast(int id);

 private:
  std::vector<Server> shown_;
  int group_size_ = 1;
  std::vector<int> groups_;
  int recommended_ = 0, chosen_ = 0;  // by their ids
};

}  // namespace pelm

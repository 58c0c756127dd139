#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/servers/json_config_base.h"

namespace pelm {

/// group.json: the groups of servers, and which clients they serve.
///
///     [{ "id": 1, "name": "main", "version": "9.9", "group": "main",
///        "channels": [{ "id": 520001, "urls": ["https://example.com/get-the-client"] }] }]
class GroupConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "group.json"; }

  struct Group {
    struct Channel {
      int id = 0;
      std::vector<std::string> urls;  // the first is where a new client can be had
    };

    int id = 0;
    std::string name;     // the group's own switches lie under it on the content server
    std::string version;  // the latest that it serves; only its first two numbers count
    std::string group;    // the folder of its files on the content server
    std::map<int, Channel> channels;
    bool HasChannel(int channel) const { return channels.contains(channel); }
  };

  void Clear() { groups_.clear(); }
  /// The first group that serves this version and channel.
  const Group* FindGroup(const std::string& version, int channel) const;

 private:
  void Parse(const engine::Json& document) override;

  std::vector<Group> groups_;
};

}  // namespace pelm

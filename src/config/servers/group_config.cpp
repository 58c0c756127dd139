/*
 * Reads group.json into a list and picks the group that serves a client. Parse moves the new list
 * in last, so a throw leaves the earlier groups; pointers from FindGroup hold until the next Parse
 * or Clear.
 */
#include "config/servers/group_config.h"

#include <algorithm>

#include "config/data/json_reading.h"
#include "config/data/version.h"
#include "engine/data/json.h"

namespace pelm {

using engine::Json;

const GroupConfig::Group* GroupConfig::FindGroup(const std::string& version, int channel) const {
  const auto found = std::ranges::find_if(groups_, [&](const Group& group) {
    // A group without a version serves nobody. The order of the file decides: if groups for 2.0
    // and 9.9 both have the channel, a 1.5 client gets whichever is written first.
    return group.HasChannel(channel) && !group.version.empty() && AreVersionsInOrder(version, group.version, 2);
  });
  return found == groups_.end() ? nullptr : &*found;
}

void GroupConfig::Parse(const Json& document) {
  std::vector<Group> groups;
  for (const Json& entry : ToList(document)) {
    Group& group = groups.emplace_back();
    group.id = ToInt(Member(entry, "id"));
    group.name = Written(MemberIfAny(entry, "name"));
    group.version = Written(MemberIfAny(entry, "version"));
    group.group = Written(MemberIfAny(entry, "group"));
    for (const Json& channel : ToList(Member(entry, "channels"))) {
      const int id = ToInt(Member(channel, "id"));
      group.channels[id] = {id, ToTexts(Member(channel, "urls"))};
    }
  }
  groups_ = std::move(groups);
}

}  // namespace pelm

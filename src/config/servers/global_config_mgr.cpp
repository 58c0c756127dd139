/*
 * Tells whether a review switch is on for a channel or an application. Parse fills the table from
 * the document; CheckNeedSwitchReview then goes through its entries, each of which can match by
 * channel or by package. Until a table is loaded, nothing is on.
 */
#include "config/servers/global_config_mgr.h"

#include <algorithm>

#include "config/data/json_manager.h"
#include "config/data/json_reading.h"
#include "config/log/debug_log.h"
#include "engine/data/json.h"

namespace pelm {

// Division drops the last four digits: with 10000 listed, MainChannel fits 10023, as both give 1,
// but not 20001, which gives 2. Negative channels are refused first, since -5 / 10000 is 0 and
// would fit a listed 7.
bool ReviewSwitchEntry::MatchChannel(int channel) const {
  return channel >= 0 && std::ranges::any_of(channels, [&](int listed) {
           return (channel_type == MainChannel && channel / 10000 == listed / 10000) ||
                  (channel_type == SubChannel && channel == listed);
         });
}

bool ReviewSwitchEntry::MatchPackage(const std::string& application) const {
  // An empty application name fits nothing, even if the list holds an empty text.
  return !application.empty() && std::ranges::find(packages, application) != packages.end();
}

void ReviewSwitchEntry::Describe(engine::TypeOf<ReviewSwitchEntry>& type) {
  type.Lenient()
      .Field<&ReviewSwitchEntry::channel_type>()
      .Field<&ReviewSwitchEntry::channels>()
      .Field<&ReviewSwitchEntry::packages>()
      .Field<&ReviewSwitchEntry::switch_name>();
}

std::pair<bool, std::string> ReviewSwitchTable::CheckCanSwitch(int channel, const std::string& application) const {
  for (const ReviewSwitchEntry& entry : entries) {
    if (entry.MatchChannel(channel) || entry.MatchPackage(application)) return {true, entry.switch_name};
  }
  return {false, ""};
}

GlobalConfigMgr& GlobalConfigMgr::instance() { return engine::The<GlobalConfigMgr>(); }

void GlobalConfigMgr::Parse(const engine::Json& document) {
  if (document.is_null()) return DebugLog::LogErrorFormat("GlobalConfigMgr Parse Error:base node is not dictionary");
  const auto switches = ToObject(document).find(ReviewSwitchTable::KeyName);
  // Without the key the table loaded before stays, whereas an empty list replaces it and turns all
  // switches off.
  if (switches == document.end()) return;
  // Some servers write the list as a text that holds it.
  auto entries = JsonManager::Deserialize<std::vector<ReviewSwitchEntry>>(Written(*switches));
  if (!entries) throw engine::BadValue(std::string(ReviewSwitchTable::KeyName) + " holds no list");
  switches_.entries = std::move(*entries);
}

}  // namespace pelm

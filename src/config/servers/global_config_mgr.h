#pragma once

#include <string>
#include <utility>
#include <vector>

#include "config/servers/json_config_base.h"

namespace pelm {

/// A switch for builds that a store reviews. It is on for some channels and for some applications.
struct ReviewSwitchEntry {
  enum ChannelMatchType { MainChannel, SubChannel };  // a channel's ten thousands only, or all of it

  int channel_type = MainChannel;
  std::vector<int> channels;
  std::vector<std::string> packages;
  std::string switch_name;

  bool MatchChannel(int channel) const;
  bool MatchPackage(const std::string& application) const;

  static void Describe(engine::TypeOf<ReviewSwitchEntry>& type);
};

/// All of them, as the file lists them.
struct ReviewSwitchTable {
  static constexpr const char* KeyName = "sdksetreview";  // of the list in the file
  std::vector<ReviewSwitchEntry> entries;

  /// Whether a switch is on, and the name of the first that is.
  std::pair<bool, std::string> CheckCanSwitch(int channel, const std::string& application) const;
};

/// What holds for all groups of servers: so far, review switches. The client asks no server for this file.
///
///     { "sdksetreview": [{ "channel_type": 0, "channels": [10000], "packages": [], "switch_name": "plain" }] }
class GlobalConfigMgr : public JsonConfigBase {
 public:
  const char* FileName() const override { return "The global configuration"; }

  static GlobalConfigMgr& instance();

  /// What the table that was loaded last says.
  std::pair<bool, std::string> CheckNeedSwitchReview(int channel, const std::string& application) const {
    return switches_.CheckCanSwitch(channel, application);
  }

 private:
  void Parse(const engine::Json& document) override;

  ReviewSwitchTable switches_;
};

}  // namespace pelm

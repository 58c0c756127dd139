#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "config/servers/group_config.h"
#include "engine/routine/routine.h"
#include "engine/type/ref.h"

namespace pelm {

class ConfigFiles;
class ResourceUpdateModule;

/// Asks the servers what holds for this client, and whether it may go on.
class LaunchManager {
 public:
  static LaunchManager& Instance();

  // ---- The launch. GoToLogin takes these steps.
  engine::Routine Connect();             // fetches all that the operators say
  bool IsGetGroupOk = false;             // they have a group of servers for this client
  engine::RoutineOf<bool> Download();    // brings the content up to date. False if the client has to stay where it is
  bool IsShowCloseServerNotice = false;  // it has to, as the servers are closed or it is too old

  /// To where the launch began, whatever the client is doing. Ends when the first scene is there.
  engine::Routine Restart();

  // ---- Later.
  /// Whether this client is still up to date; a login asks.
  engine::Routine ReCheckResUpdate();
  bool IsRecheckOk = false;
  /// Finds out whether the client is online, and calls when Client::OnlineState says so.
  engine::Routine CheckAppState(std::function<void()> completion);
  /// Finds out whether the operators have switched a function on.
  engine::Routine CheckFunctionState(std::string name, std::function<void(bool isOn)> completion);

 private:
  engine::Routine DownloadAndLoadServerList();
  engine::Routine DownloadAndLoadNoticeFile();
  engine::Routine DownloadAndLoadDebugFile();
  bool FindGroup(const GroupConfig& groups);
  void ForceUpdate() const;
  bool CheckCloseServerNotice() const;
  std::string PatchServerUrl() const;
  engine::Routine CheckFiles(engine::Ref<ResourceUpdateModule> update);

  std::shared_ptr<ConfigFiles> files_;  // of the latest Connect
  std::optional<GroupConfig::Group> group_;
};

}  // namespace pelm

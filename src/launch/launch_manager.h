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
class HttpDownloader;
class ResourceUpdateModule;

/// Asks the servers what holds for this client, and whether it may go on.
class LaunchManager {
 public:
  static LaunchManager& Instance();

  // ---- The launch. GoToLogin takes these steps.
  engine::Routine Connect();           // fetches all that the operators say
  bool IsGetGroupOk = false;           // they have a group of servers for this client; else it has told the player
  engine::RoutineOf<bool> Download();  // brings the content up to date. False if the player has been told why not
  bool IsShowCloseServerNotice = false;

  // Each asks again for one of the files that hold for this client's group of servers.
  engine::Routine DownloadAndLoadServerList();
  engine::Routine DownloadAndLoadNoticeFile();
  engine::Routine DownloadAndLoadDebugFile();

  /// To where the launch began, whatever the client is doing. Ends when the first scene is there.
  engine::Routine Restart();

  // ---- Later.
  /// Whether this client is still up to date; a login asks.
  engine::Routine ReCheckResUpdate();
  bool IsRecheckOk = false;
  /// Finds out whether the client is online, and calls when Client::OnlineState says so.
  using WebRespFinish = std::function<void()>;
  engine::Routine CheckAppState(WebRespFinish onfinish);
  /// Finds out whether the operators have switched a function on.
  using WebRespFinishWithParam = std::function<void(bool isOn)>;
  engine::Routine CheckFunctionState(std::string name, WebRespFinishWithParam onfinish);

 private:
  engine::Routine DownloadPackageFile();
  engine::Routine DownloadPackageConfigFile();
  engine::Routine DownloadProductConfigAndWriteToFile(std::string path);
  engine::Routine DownloadGroupFile();

  engine::RoutineOf<bool> CheckPatch(bool has_news);
  void SetPatchServerUrl() const;
  void ForceUpdate() const;
  bool CheckCloseServerNotice() const;
  engine::Routine CheckFiles(engine::Ref<ResourceUpdateModule> update);

  // Of the latest Connect.
  std::shared_ptr<HttpDownloader> servers_;  // settings, content and switches come from the one that answers
  std::shared_ptr<ConfigFiles> files_;
  std::optional<GroupConfig::Group> group_;
};

}  // namespace pelm

/*
 * Leads the launch from the operators' configuration files to checked content. Connect reads the
 * files in sequence: package.json settles the channel, channel and version pick the group, and the
 * group's folder holds the server list, the notices and the debug switches. Download then compares
 * the client's version with that list and ends in a forced update, a notice of closed servers or a
 * check of the files. It relies on group_, so IsGetGroupOk must be true before it is called.
 * Restart and ReCheckResUpdate come into play afterwards.
 */
#include "launch/launch_manager.h"

#include <algorithm>

#include "assets/resource_manager.h"
#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/servers/content_addresses.h"
#include "config/servers/debug_config.h"
#include "config/servers/package_config.h"
#include "config/servers/product_config.h"
#include "config/servers/server_list_config.h"
#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/net/http.h"
#include "engine/scene/scene_files.h"
#include "launch/config_files.h"
#include "script/boxes/ui_message_box_manager.h"
#include "update/above_update.h"
#include "update/ask_to_try_again.h"
#include "update/http_downloader.h"
#include "update/notice/notice_manager.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;

LaunchManager& LaunchManager::Instance() { return The<LaunchManager>(); }

// ---- What the operators say.

/// A machine always reaches itself, which helps only if a server, or a way to one, is there too.
static engine::RoutineOf<bool> ReachesServers() {
  const auto is_own = [](const std::string& address) { return address == "::1" || address.starts_with("127."); };
  if (!std::ranges::all_of(The<engine::Device>().Addresses(), is_own)) co_return true;
  for (const std::string& server : ReadContentAddresses(Client::Client_Config().FileServerUrl)) {
    if (engine::IsOnThisMachine(server)) co_return true;
    const engine::HttpRequest request = The<engine::Http>().Head(server + "package.json");
    co_await request;
    // A status such as 404 will do: whatever the server thinks of the request, it has been
    // reached.
    if (request.Error().empty() || request.Status() > 0) co_return true;
  }
  co_return false;
}

// With for_servers false, as for an archive, it is enough that the device reports a network. Each
// answer of the player leads to a fresh test, so this ends only when the test succeeds.
static engine::Routine WaitForNetwork(bool for_servers) {
  for (;;) {
    bool is_there = The<engine::Device>().GetNetwork() != engine::Device::Network::None;
    if (is_there && for_servers) is_there = co_await ReachesServers();
    if (is_there) co_return;
    co_await AskToTryAgain(StringConst::GetText(102));
  }
}

static std::shared_ptr<HttpDownloader> FindServers() {
  std::vector<std::string> addresses = ReadContentAddresses(Client::Client_Config().FileServerUrl);
  // Has to come before the list is moved into the downloader.
  for (const std::string& address : addresses) WarnOfProblems(address);
  return std::make_shared<HttpDownloader>(std::move(addresses));
}

engine::Routine LaunchManager::Connect() {
  // Cleared before the first wait, so that a connection that throws or finds no group can't leave
  // the true of an earlier one behind.
  IsGetGroupOk = false;
  group_.reset();
  servers_ = FindServers();
  files_ = std::make_shared<ConfigFiles>(servers_);
  co_await WaitForNetwork(!files_->IsArchive());
  co_await DownloadPackageFile();
  co_await DownloadPackageConfigFile();
  co_await DownloadGroupFile();
  // DownloadGroupFile has told the player by now. GoToLogin sees IsGetGroupOk still false and ends
  // quietly.
  if (!group_) co_return;
  co_await DownloadAndLoadServerList();
  co_await DownloadAndLoadNoticeFile();
  co_await DownloadAndLoadDebugFile();
  // Set last: true means that there is a group and a server list. The notices and the debug
  // switches may still have been passed over.
  IsGetGroupOk = true;
}

engine::Routine LaunchManager::DownloadPackageFile() {
  const ConfigFiles::File file{.path = "package.json", .failure = "Failed to load package config!"};
  PackageConfig packages;
  co_await files_->Load(file, packages);
  const auto* package = packages.FindPackage(The<engine::Device>().application);
  // The sum is what FindGroup looks for: goods id 1000 and package id 5 give channel 1005, and a
  // package that isn't listed leaves 1000.
  Client::ChannelToLocateGroup = Client::ChannelToGetGoodsId() + (package ? package->id : 0);
}

engine::Routine LaunchManager::DownloadPackageConfigFile() {
  const ConfigFiles::File file{.path = "package_config.json", .failure = "Failed to load package_config!"};
  auto& products = EnhancedPackageConfig::Instance();
  co_await files_->Load(file, products);
  const auto* product = products.FindProductPackage();
  if (product)
    co_await DownloadProductConfigAndWriteToFile(product->productUrl);
  else
    ProductConfig::hasSeverConfig = false;
}

// The path is taken by value because the routine keeps its own copy across its waits, where a
// reference might outlive its string.
engine::Routine LaunchManager::DownloadProductConfigAndWriteToFile(std::string path) {
  const ConfigFiles::File file{.path = path,
                               .failure = "Failed to load product config!",
                               .question = engine::Format(StringConst::GetText(105), "ProductConfig"),
                               .log_tag = "[DownloadProductConfigAndWriteToFile]",
                               .log_level = engine::LogLevel::Error};
  co_await files_->Load(file, ProductConfig::Instance());
}

engine::Routine LaunchManager::DownloadGroupFile() {
  const ConfigFiles::File file{.path = "group.json", .failure = "Failed to load group config!"};
  GroupConfig groups;
  co_await files_->Load(file, groups);
  const std::string& servers = Client::Client_Config().FileServerUrl;
  const int channel = Client::ChannelToLocateGroup;
  DebugLog::LogFormat("FindGroup:Url[{0}],Version[{1}],Channel[{2}]", servers, Client::Version, channel);
  // Copied, since the pointer leads into groups, which ends with this routine, while the steps
  // that follow still need the group.
  if (const GroupConfig::Group* group = groups.FindGroup(Client::Version, channel)) group_ = *group;
  if (group_) co_return;
  UI_MessageBox_Manager::GetInst().ShowMessageBox_OK(
      {.ContentText = engine::Format(StringConst::GetText(101), servers, Client::Version, channel),
       .OkFunc = [] { UI_MessageBox_Manager::GetInst().CloseUI(); }});
  The<engine::Log>().Error(engine::Format("Failed to location group! Url[{0}],Client.version[{1}],Channel[{2}]",
                                          servers, Client::Version, channel));
}

engine::Routine LaunchManager::DownloadAndLoadServerList() {
  // value() throws if there is no group. For a group "g1" the path is "g1/server_list.json".
  const ConfigFiles::File file{.path = group_.value().group + "/server_list.json",
                               .failure = "Failed to load serverlist config!"};
  co_await files_->Load(file, ServerListConfig::Instance());
}

// Optional covers a file that arrives and can't be read, or that an archive lacks. If a download
// fails, the player is still asked to try again.
engine::Routine LaunchManager::DownloadAndLoadNoticeFile() {
  const ConfigFiles::File file{.path = group_.value().group + "/notice.json",
                               .failure = "Failed to load server notice list config!",
                               .is_optional = true};
  co_await files_->Load(file, NoticeManager::Instance());
}

static void ShowLoadingImages(const DebugConfig& switches, ResourceUpdateModule& update) {
  if (!update.Panel() || !switches.IsResLoadingShow()) return;
  const auto buttons = switches.GetResLoadingShowBtnState().value_or(DebugConfig::LoadingButtons());
  update.Panel()->SetLoadingImageState(buttons.type, buttons.link_1, buttons.link_2,
                                       switches.GetResLoadingShowNextImgTime());
  update.StartPlayLoadingImage(false);
}

engine::Routine LaunchManager::DownloadAndLoadDebugFile() {
  const ConfigFiles::File file{.path = group_.value().group + "/debug.json",
                               .failure = "Failed to load server debug config!",
                               .is_optional = true};
  const bool is_loaded = co_await files_->Load(file, DebugConfig::Instance());
  auto* update = ResourceUpdateModule::GetInst();
  // Looked up after the wait and tested, as the module may have gone in the meantime.
  if (!is_loaded || !update) co_return;
  // A mistyped switch costs no more than the pictures.
  engine::Guard("The loading pictures", [&] { ShowLoadingImages(DebugConfig::Instance(), *update); });
}

// ---- Whether the client may go on.

engine::RoutineOf<bool> LaunchManager::Download() {
  const ServerListConfig& servers = ServerListConfig::Instance();
  const std::string& version = Client::Version;
  // The loop sees corrected bounds because servers refers to the shared record that
  // DownloadAndLoadServerList fills again. Review builds skip it, as they aren't compared at all.
  while (!Client::IsReviewBuild && !servers.CanCompare(version)) {  // somebody has mistyped them, say
    The<engine::Log>().Error(engine::Format("server_list.json: client version {0} can't be compared with {1} to {2}",
                                            version, servers.GetServerMinVersoin(), servers.GetServerMaxVersoin()));
    co_await AskToTryAgain(StringConst::GetText(103));
    co_await DownloadAndLoadServerList();
  }

  const ContentUpdate& content = ResourceUpdateModule::GetInst()->content;
  DebugLog::LogFormat("ClientVer({0})[{1}],ServerMinVer[{2}],ServerMaxVer[{3}],FileServerUrl[{4}]",
                      content.ClientVersionType(), version, servers.GetServerMinVersoin(),
                      servers.GetServerMaxVersoin(), Client::Client_Config().FileServerUrl);
  bool has_news = false;
  if (!Client::IsReviewBuild) {
    // A mini client never counts as the latest, so it gets the version file even if its version
    // number is.
    const bool is_latest = servers.IsLatestVersion(version) && !ContentUpdate::IsMiniClient();
    // Too new is treated like too old: neither can go on with these servers, and the false below
    // ends GoToLogin before any script starts.
    if (servers.ClientVersionNewThenServer(version) || servers.IsTooOld(version)) {
      // An earlier round may have left this true in CheckPatch, which isn't reached on this way.
      IsShowCloseServerNotice = false;
      ForceUpdate();
      co_return false;
    }
    has_news = !is_latest;
  }
  const bool may_go_on = co_await CheckPatch(has_news);
  co_return may_go_on;
}

// The content server has to be set before anything is fetched from it, and closed servers end the
// routine before any download. Without news only the version file is left out; the check of the
// files still runs.
engine::RoutineOf<bool> LaunchManager::CheckPatch(bool has_news) {
  SetPatchServerUrl();
  IsShowCloseServerNotice = CheckCloseServerNotice();
  if (IsShowCloseServerNotice) co_return false;
  DebugLog::LogWarningFormat("DownloadPatchFiles Continue");
  auto* update = ResourceUpdateModule::GetInst();
  if (has_news) {
    DebugLog::LogWarningFormat("[ResUpdate] TryDownloadClientVersionFile");
    co_await update->content.TryDownloadClientVersionFile();
    DebugLog::LogWarningFormat("[ResUpdate] DownloadClientVersionFile OK");
  }
  co_await update->StartCheckABFile();
  co_return true;
}

void LaunchManager::SetPatchServerUrl() const {
  const std::string& own = ServerListConfig::Instance().GetPatchServerUrl();
  ContentServer& content = ResourceUpdateModule::GetInst()->content.server;
  if (own.empty()) {
    // Without an address of their own, patches come through the downloader of the configuration
    // files, from a path such as "g1/assets" for the group "g1".
    content = {servers_, group_->group + "/assets"};
  } else {
    WarnOfProblems(own + "/");
    content = {std::make_shared<HttpDownloader>(std::vector{own}), ""};
  }
}

/// The player can only get another client, from where this one came.
void LaunchManager::ForceUpdate() const {
  // A channel that the group doesn't list, or lists without addresses, gives an empty address. The
  // notice still appears then, but its button opens nothing.
  const auto channel = group_->channels.find(Client::ChannelToLocateGroup);
  const bool has_address = channel != group_->channels.end() && !channel->second.urls.empty();
  const std::string address = has_address ? channel->second.urls.front() : "";

  auto* update = ResourceUpdateModule::GetInst();
  update->ChangeUIState(UIResUpdateStateEnum::ForceUpdate);
  auto& notices = NoticeManager::Instance();
  // The state has changed by now, so without a notice the panel stays at ForceUpdate and the
  // pictures keep playing.
  if (!notices.CheckNoticeExist(NoticeInfoType::ForceUpdateNotice)) return;
  update->PausePlayLoadingImage();
  // Runs when the player answers, long after this method has returned. Hence the address is
  // captured as a copy and the module looked up anew.
  const auto go_there = [address](engine::SceneObject*) {
    if (auto* update = ResourceUpdateModule::GetInst()) update->StartPlayLoadingImage(false);
    if (!address.empty()) The<engine::Device>().OpenAddress(address);
  };
  notices.ShowNoticeUI(NoticeInfoType::ForceUpdateNotice, go_there, "", address, true);
}

/// Operators who want to look at closed servers have a file pelm.tmp in the client's data folder.
bool LaunchManager::CheckCloseServerNotice() const {
  auto& notices = NoticeManager::Instance();
  // The file is looked for before the notice, so it opens the way even while a notice is up.
  if (engine::IsFile(The<engine::Folders>().data + "/pelm.tmp")) return false;
  if (!notices.CheckNoticeExist(NoticeInfoType::CloseServerNotice)) return false;
  ResourceUpdateModule::GetInst()->PausePlayLoadingImage();
  const auto try_again = [](engine::SceneObject*) {
    auto* update = ResourceUpdateModule::GetInst();
    if (!update) return;
    update->StartPlayLoadingImage(false);
    // Begins again with the connection, so the notices are read afresh and the player gets past
    // once the operators have withdrawn this one.
    update->ReConnectServerAndDownload();
  };
  // Without a button players would stay here when the servers are open again.
  const bool has_button = notices.HasButtonText(NoticeInfoType::CloseServerNotice);
  notices.ShowNoticeUI(NoticeInfoType::CloseServerNotice, try_again, has_button ? "" : StringConst::GetText(106), "",
                       true);
  return true;
}

// ---- Later.

engine::Routine LaunchManager::Restart() {
  // The launch is stopped first, so that it can't go on while the game under it is being taken
  // down.
  if (auto* update = ResourceUpdateModule::GetInst()) update->StopLaunch();
  UI_MessageBox_Manager::GetInst().ClearAll();
  // Both go back to false, since the next run has to load its resources anew.
  ResourceManager::GetInst().ResourceLoadOk = ResourceManager::GetInst().ResourceLoading = false;
  if (The<AboveUpdate>().reset_game) co_await The<AboveUpdate>().reset_game();
  The<engine::SceneFiles>().GiveUpAll();  // a scene that the game has asked for would take the launcher's place
  The<engine::SceneFiles>().Load("Scenes_Launcher");
}

engine::Routine LaunchManager::ReCheckResUpdate() {
  The<engine::Log>().Info("[Launcher]Recheck resources update.");
  // True from here on unless something below objects. A client that is already the latest returns
  // with this value.
  IsRecheckOk = group_.has_value();
  if (!group_) co_return;
  try {
    co_await DownloadAndLoadServerList();
    if (ServerListConfig::Instance().IsLatestVersion(Client::Version)) co_return;
    const engine::Ref<ResourceUpdateModule> update = ResourceUpdateModule::GetInst();
    if (update) {
      const engine::RoutineHandle check = update->StartRoutine(CheckFiles(update));  // ends with the module
      co_await check;
    }
    // If the module goes while its check runs, CheckFiles never writes its result and the true
    // from above would remain. Testing the reference again turns that into false.
    IsRecheckOk = IsRecheckOk && update;
  } catch (...) {  // nobody has answered whether to try again
    The<engine::Log>().Exception("[Launcher]Recheck resources update");
    IsRecheckOk = false;
  }
}

// The result goes into the member because the handle that ReCheckResUpdate waits for isn't asked
// for a value.
engine::Routine LaunchManager::CheckFiles(engine::Ref<ResourceUpdateModule> update) {
  const bool is_complete = co_await update->content.IsComplete();
  IsRecheckOk = is_complete;
}

}  // namespace pelm

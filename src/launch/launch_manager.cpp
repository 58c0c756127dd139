#include "launch/launch_manager.h"

#include "assets/resource_manager.h"
#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/servers/debug_config.h"
#include "config/servers/package_config.h"
#include "config/servers/product_config.h"
#include "config/servers/server_list_config.h"
#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/scene/scene_files.h"
#include "launch/config_files.h"
#include "script/boxes/ui_message_box_manager.h"
#include "update/above_update.h"
#include "update/ask_to_try_again.h"
#include "update/notice/notice_manager.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;
using Need = ConfigFiles::Need;

LaunchManager& LaunchManager::Instance() { return The<LaunchManager>(); }

// ---- What the operators say.

static engine::Routine WaitForNetwork() {
  while (The<engine::Device>().GetNetwork() == engine::Device::Network::None) {
    co_await AskToTryAgain(StringConst::GetText(102));
  }
}

static void LogFailure(const char* line) { The<engine::Log>().Error(line); }

engine::Routine LaunchManager::Connect() {
  IsGetGroupOk = false;
  group_.reset();
  const auto files = files_ = std::make_shared<ConfigFiles>(Client::Client_Config().FileServerUrl);
  co_await WaitForNetwork();

  PackageConfig packages;
  const bool has_packages = co_await files->Load("package.json", packages, Need::Must, StringConst::GetText(103));
  if (!has_packages) co_return LogFailure("Failed to load package config!");
  const auto* package = packages.FindPackage(The<engine::Device>().application);
  Client::ChannelToLocateGroup = Client::ChannelToGetGoodsId() + (package ? package->id : 0);

  auto& products = EnhancedPackageConfig::Instance();
  const bool has_products =
      co_await files->Load("package_config.json", products, Need::Must, StringConst::GetText(103));
  if (!has_products) co_return LogFailure("Failed to load package_config!");
  if (const auto* product = products.FindProductPackage()) {
    const std::string question = engine::Format(StringConst::GetText(105), "ProductConfig");
    const bool has_product = co_await files->Load(product->productUrl, ProductConfig::Instance(), Need::Must, question);
    if (!has_product) co_return LogFailure("Failed to load product config!");
  } else {
    ProductConfig::hasSeverConfig = false;
  }

  GroupConfig groups;
  const bool has_groups = co_await files->Load("group.json", groups, Need::Must, StringConst::GetText(103));
  if (!has_groups) co_return LogFailure("Failed to load group config!");
  if (!FindGroup(groups)) co_return;
  co_await DownloadAndLoadServerList();
  co_await DownloadAndLoadNoticeFile();
  co_await DownloadAndLoadDebugFile();
  IsGetGroupOk = true;
}

bool LaunchManager::FindGroup(const GroupConfig& groups) {
  const std::string& servers = Client::Client_Config().FileServerUrl;
  const int channel = Client::ChannelToLocateGroup;
  DebugLog::LogFormat("FindGroup:Url[{0}],Version[{1}],Channel[{2}]", servers, Client::Version, channel);
  if (const GroupConfig::Group* group = groups.FindGroup(Client::Version, channel)) group_ = *group;
  if (group_) return true;
  UI_MessageBox_Manager::GetInst().ShowMessageBox_OK(
      {.ContentText = engine::Format(StringConst::GetText(101), servers, Client::Version, channel),
       .OkFunc = [] { UI_MessageBox_Manager::GetInst().CloseUI(); }});
  The<engine::Log>().Error(engine::Format("Failed to location group! Url[{0}],Client.version[{1}],Channel[{2}]",
                                          servers, Client::Version, channel));
  return false;
}

engine::Routine LaunchManager::DownloadAndLoadServerList() {
  const bool is_loaded = co_await files_->Load(group_->group + "/server_list.json", ServerListConfig::Instance(),
                                               Need::Must, StringConst::GetText(103));
  if (!is_loaded) LogFailure("Failed to load serverlist config!");
}

engine::Routine LaunchManager::DownloadAndLoadNoticeFile() {
  const bool is_loaded = co_await files_->Load(group_->group + "/notice.json", NoticeManager::Instance(), Need::May,
                                               StringConst::GetText(103));
  if (!is_loaded) DebugLog::LogErrorFormat("Failed to load server notice list config!");
}

engine::Routine LaunchManager::DownloadAndLoadDebugFile() {
  DebugConfig& switches = DebugConfig::Instance();
  const bool is_loaded =
      co_await files_->Load(group_->group + "/debug.json", switches, Need::May, StringConst::GetText(103));
  if (!is_loaded) DebugLog::LogErrorFormat("Failed to load server debug config!");
  auto* update = ResourceUpdateModule::GetInst();
  if (!is_loaded || !update || !update->Panel() || !switches.IsResLoadingShow()) co_return;
  const auto buttons = switches.GetResLoadingShowBtnState().value_or(DebugConfig::LoadingButtons());
  update->Panel()->SetLoadingImageState(buttons.type, buttons.link_1, buttons.link_2,
                                        switches.GetResLoadingShowNextImgTime());
  update->StartPlayLoadingImage(false);
}

// ---- Whether the client may go on.

engine::RoutineOf<bool> LaunchManager::Download() {
  const ServerListConfig& servers = ServerListConfig::Instance();
  while (servers.GetServerMaxVersoin().empty()) {  // the list names none, say
    const bool goes_on = co_await AskToTryAgain(StringConst::GetText(103));
    if (!goes_on) co_return false;
    co_await DownloadAndLoadServerList();
  }

  auto* update = ResourceUpdateModule::GetInst();
  const std::string& version = Client::Version;
  DebugLog::LogFormat("ClientVer({0})[{1}],ServerMinVer[{2}],ServerMaxVer[{3}],FileServerUrl[{4}]",
                      update->content.Current(), version, servers.GetServerMinVersoin(), servers.GetServerMaxVersoin(),
                      Client::Client_Config().FileServerUrl);
  bool has_news = false;
  if (!Client::IsReviewBuild) {
    const bool is_latest = servers.IsLatestVersion(version) && !ContentUpdate::IsMini();
    if (servers.ClientVersionNewThenServer(version) || (!is_latest && !servers.InVersion(version))) {
      IsShowCloseServerNotice = false;
      ForceUpdate();
      co_return false;
    }
    has_news = !is_latest;
  }

  update->content.url = PatchServerUrl();
  IsShowCloseServerNotice = CheckCloseServerNotice();
  if (IsShowCloseServerNotice) co_return false;
  DebugLog::LogWarningFormat("DownloadPatchFiles Continue");
  if (has_news) {
    DebugLog::LogWarningFormat("[ResUpdate] TryDownloadClientVersionFile");
    const bool has_version = co_await update->content.FetchVersion();
    if (!has_version) co_return false;
    DebugLog::LogWarningFormat("[ResUpdate] DownloadClientVersionFile OK");
  }
  const bool is_ready = co_await update->StartCheckABFile();
  co_return is_ready;
}

std::string LaunchManager::PatchServerUrl() const {
  const std::string& own = ServerListConfig::Instance().GetPatchServerUrl();
  return own.empty() ? files_->Server() + group_->group + "/assets" : own;
}

/// The player can only get another client, from where this one came.
void LaunchManager::ForceUpdate() const {
  const auto channel = group_->channels.find(Client::ChannelToLocateGroup);
  const bool has_address = channel != group_->channels.end() && !channel->second.urls.empty();
  const std::string address = has_address ? channel->second.urls.front() : "";

  auto* update = ResourceUpdateModule::GetInst();
  update->ChangeUIState(UIResUpdateStateEnum::ForceUpdate);
  auto& notices = NoticeManager::Instance();
  if (!notices.CheckNoticeExist(NoticeInfoType::ForceUpdateNotice)) return;
  update->PausePlayLoadingImage();
  const auto go_there = [address](engine::SceneObject*) {
    if (auto* update = ResourceUpdateModule::GetInst()) update->StartPlayLoadingImage(false);
    if (!address.empty()) The<engine::Device>().OpenAddress(address);
  };
  notices.ShowNoticeUI(NoticeInfoType::ForceUpdateNotice, go_there, "", address, true);
}

/// Operators who want to look at closed servers have a file pelm.tmp in the client's data folder.
bool LaunchManager::CheckCloseServerNotice() const {
  auto& notices = NoticeManager::Instance();
  if (engine::IsFile(The<engine::Folders>().data + "/pelm.tmp")) return false;
  if (!notices.CheckNoticeExist(NoticeInfoType::CloseServerNotice)) return false;
  ResourceUpdateModule::GetInst()->PausePlayLoadingImage();
  const auto try_again = [](engine::SceneObject*) {
    NoticeManager::Instance().CloseNoticeUI();
    auto* update = ResourceUpdateModule::GetInst();
    if (!update) return;
    update->StartPlayLoadingImage(false);
    update->ReConnectServerAndDownload();
  };
  notices.ShowNoticeUI(NoticeInfoType::CloseServerNotice, try_again, "", "", true);
  return true;
}

// ---- Later.

engine::Routine LaunchManager::Restart() {
  UI_MessageBox_Manager::GetInst().ClearAll();
  ResourceManager::GetInst().ResourceLoadOk = ResourceManager::GetInst().ResourceLoading = false;
  if (The<AboveUpdate>().reset_game) co_await The<AboveUpdate>().reset_game();
  The<engine::SceneFiles>().Load("Scenes_Launcher");
}

engine::Routine LaunchManager::ReCheckResUpdate() {
  The<engine::Log>().Info("[Launcher]Recheck resources update.");
  IsRecheckOk = group_.has_value();
  if (!group_) co_return;
  co_await DownloadAndLoadServerList();
  if (ServerListConfig::Instance().IsLatestVersion(Client::Version)) co_return;
  const engine::Ref<ResourceUpdateModule> update = ResourceUpdateModule::GetInst();
  if (update) {
    const engine::RoutineHandle check = update->StartRoutine(CheckFiles(update));  // ends with the module
    co_await check;
  }
  IsRecheckOk = IsRecheckOk && update;
}

engine::Routine LaunchManager::CheckFiles(engine::Ref<ResourceUpdateModule> update) {
  const bool is_complete = co_await update->content.IsComplete();
  IsRecheckOk = is_complete;
}

}  // namespace pelm

#include "update/content_update.h"

#include <set>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/files/content_version.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/servers/debug_config.h"
#include "config/texts/language_mgr.h"
#include "config/texts/string_const.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "script/boxes/ui_message_box_manager.h"
#include "update/ask_to_try_again.h"
#include "update/http_downloader.h"
#include "update/notice/notice_manager.h"
#include "update/patch/download_meter.h"
#include "update/patch/patch_download.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;
using Copy = ClientVersionNewType;
using State = UIResUpdateStateEnum;

static const std::string& Platform() { return The<engine::Device>().platform; }

static void Tell(const std::string& text, const std::string& second = "") {
  if (auto* module = ResourceUpdateModule::GetInst()) module->SetUIText(text, second);
}
static void ChangeUIState(State state) {
  if (auto* module = ResourceUpdateModule::GetInst()) module->ChangeUIState(state);
}

// ---- Which copy is the current one.

bool ContentUpdate::IsMini() { return The<engine::Preferences>().GetInt(AppConst::IsMiniClient) > 0; }

void ContentUpdate::SetMini(bool is_mini) {
  DebugLog::LogFormat("Set IsMiniClient -> {0}", is_mini);
  if (is_mini)
    The<engine::Preferences>().SetInt(AppConst::IsMiniClient, 1);
  else
    The<engine::Preferences>().Delete(AppConst::IsMiniClient);
}

void ContentUpdate::SetCurrent(Copy current) {
  current_ = current;
  DebugLog::LogFormat("ClientVersionType ==> {0}", current);
}

bool ContentUpdate::IsServerNewer() const {
  return current_ == Copy::ServerNew_SPath || current_ == Copy::ServerNew_DPath;
}

void ContentUpdate::ServerIsNewer() {
  if (current_ == Copy::DPathNew) SetCurrent(Copy::ServerNew_DPath);
  if (current_ == Copy::SPathNew) SetCurrent(Copy::ServerNew_SPath);
}

static std::optional<std::string> VersionTable(engine::Bundle& bundle) {
  auto table = ContentVersion::TableIn(bundle);
  if (!table) DebugLog::LogErrorFormat("ReadClientJsonFromABFile_String Error");
  return table;
}

static std::optional<std::string> PackageVersion() {
  const auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(BundleFolders::Package(), ContentVersion::kBundle);
  if (!bundle) DebugLog::LogErrorFormat("ReadABFile  Error: [{0}]", BundleFolders::Package());
  return bundle ? ContentVersion::In(VersionTable(*bundle).value_or("")) : std::nullopt;
}

void ContentUpdate::Begin() {
  folder_.RemoveLeftovers();
  current_ = Copy::None;
  const auto package_version = PackageVersion();
  if (!package_version) {
    UI_MessageBox_Manager::GetInst().ShowMessageBox_Tips(
        "<color=red>SPath lua_config_client.ormun3d can't find</color>",
        [] { UI_MessageBox_Manager::GetInst().CloseUI(); });
    return;
  }
  const bool has_right_list = folder_.ReadServerList();
  if (const auto downloaded_version = ContentFolder::Version()) {
    if (!has_right_list) DebugLog::LogErrorFormat("m_CheckFileTxtMD5Ok == false");
    SetCurrent(has_right_list ? Copy::DPathNew : Copy::ServerNew_DPath);
    Client::Version = *downloaded_version;
    SetMini(false);
  } else {
    SetCurrent(Copy::SPathNew);
    Client::Version = *package_version;
    SetMini(!Client::Client_Config().IncludeAssetBundle);
  }
}

// ---- What the server has.

engine::RoutineOf<std::optional<std::string>> ContentUpdate::Fetch(std::string name, int question, Take take) {
  const std::string path = "/" + Platform() + "/" + name;
  for (;;) {
    HttpDownloader server({url});
    engine::FileContent file = co_await server.Download(path);
    if (file && take && !take(file.bytes, IsServerNewer())) file.error = "it is no such file, or can't be stored";
    if (file) co_return std::move(file.bytes);
    The<engine::Log>().Warning(engine::Format("[DownloadAndWriteToFile]{0},{1}", path, file.error));
    const bool goes_on = co_await AskToTryAgain(StringConst::GetText(question));
    if (!goes_on) co_return std::nullopt;
  }
}

static std::shared_ptr<engine::Bundle> Open(const std::string& bytes) {
  std::shared_ptr<engine::Bundle> bundle;
  engine::Guard("A downloaded bundle",
                [&] { bundle = std::make_shared<engine::Bundle>(engine::BundleFile::FromBytes(bytes)); });
  return bundle;
}

static bool TakeVersion(const std::string& bytes, bool) {
  const auto bundle = Open(bytes);
  const auto table = bundle ? VersionTable(*bundle) : std::nullopt;
  return bundle && (!table || ContentFolder::KeepForLater(ContentFolder::kVersion, *table));
}

engine::RoutineOf<bool> ContentUpdate::FetchVersion() {
  ServerIsNewer();
  const auto bundle = co_await Fetch(ContentVersion::kBundle, 111, &TakeVersion);
  co_return bundle.has_value();
}

engine::RoutineOf<bool> ContentUpdate::FetchServerList() {
  constexpr int kMostTries = 6;  // the server may be publishing another list just now
  for (int tries = 0;;) {
    DebugLog::LogFormat("DoDownloadFileTxt>>>,url:{0}", url);
    if (url.empty()) {
      DebugLog::LogErrorFormat("DoDownloadFileTxt Error: url is null");
      co_return false;
    }
    const auto digest = co_await Fetch(AppConst::FilesMD5Name, 111);
    if (!digest) co_return false;
    if (!folder_.IsServerListNew(*digest)) {
      DebugLog::LogFormat("TryCheckFileTxt Ok ,need not download filelist");
      co_return true;
    }
    DebugLog::LogFormat("TryCheckFileTxt fail ,need download filelist");
    const auto list = co_await Fetch(AppConst::FilesSizeName, 111);
    if (!list) co_return false;
    if (folder_.StoreServerList(*digest, *list)) co_return true;
    if (++tries < kMostTries) continue;
    const bool goes_on = co_await AskToTryAgain(StringConst::GetText(111));
    if (!goes_on) co_return false;
    tries = 0;
  }
}

static std::shared_ptr<AssetBundleManifest> ManifestIn(const std::shared_ptr<engine::Bundle>& bundle) {
  return bundle ? bundle->Load<AssetBundleManifest>("AssetBundleManifest") : nullptr;
}

/// That of newer content takes the place of the old one when all of it is there. Any other was only missing here.
static bool TakeManifest(const std::string& bytes, bool is_server_newer) {
  auto& manifest = The<BundleFolders>().manifest;
  manifest = ManifestIn(Open(bytes));
  return manifest && (!is_server_newer || ContentFolder::KeepForLater(Platform(), bytes));
}

engine::RoutineOf<bool> ContentUpdate::FindManifest() {
  const bool is_in_package = current_ == Copy::SPathNew && !IsMini();
  if (is_in_package || current_ == Copy::DPathNew) {
    const std::string folder = is_in_package ? BundleFolders::Package() : BundleFolders::Downloads();
    auto& manifest = The<BundleFolders>().manifest;
    manifest = ManifestIn(AssetBundleLoadTask::LoadAssetbundleSync(folder, Platform()));
    if (manifest) co_return true;
    DebugLog::LogErrorFormat("LocalManifestFile[{0}] can't find:", folder + Platform());
  }
  const auto manifest = co_await Fetch(Platform(), 108, &TakeManifest);
  co_return manifest.has_value();
}

// ---- What is missing.

void ContentUpdate::FindMissing() {
  places_ = FindContent({.server = folder_.server,
                         .package = folder_.package,
                         .downloads = folder_.downloads,
                         .current = current_,
                         .language = LanguageMgr::Instance().Variant(),
                         .config = DebugConfig::Instance().GetConfigType(),
                         .is_review = Client::IsReviewBuild});
  const auto& [package, downloads, missing, updated] = places_;
  DebugLog::LogFormat(
      "=================CheckLocalPathABFileList OK: "
      "Count[SPath:{0},DPath:{1},addNum:{2},updateNum:{3},all:{4}]=================",
      package.size(), downloads.size(), missing.size() - updated, updated,
      package.size() + downloads.size() + missing.size());
}

engine::RoutineOf<bool> ContentUpdate::IsComplete() {
  const bool has_list = co_await FetchServerList();
  if (!has_list) co_return false;
  folder_.ReadOwnLists();
  ServerIsNewer();
  FindMissing();
  co_return places_.missing.empty();
}

engine::RoutineOf<bool> ContentUpdate::BringUpToDate() {
  const bool is_review = Client::IsReviewBuild;
  DebugLog::LogFormat("[BundLoad]Initialize IsMiniClient:{0},ClientVersionType:{1},IsIOSSPMode:{2}", IsMini(), current_,
                      is_review);
  const bool has_news = !is_review && (IsServerNewer() || IsMini());
  if (has_news || (!is_review && !ContentFolder::HasServerList())) {
    const bool has_list = co_await FetchServerList();
    if (!has_list) co_return false;
  }
  const bool has_manifest = co_await FindManifest();
  if (!has_manifest) co_return false;

  places_ = {};
  may_download_ = false;
  arrived_ = 0;
  if (!is_review) {
    folder_.ReadOwnLists();
    FindMissing();
    if (has_news || !places_.missing.empty()) ChangeUIState(State::ResUpdating);
    while (!places_.missing.empty()) {
      const bool goes_on = co_await DownloadMissing();
      if (!goes_on) co_return false;
      FindMissing();
    }
    SetMini(false);
  }
  The<BundleFolders>().downloaded = {places_.downloads.begin(), places_.downloads.end()};
  ChangeUIState(State::LoadResource);
  Tell(StringConst::GetText(205));
  co_return true;
}

void ContentUpdate::Finish() {
  ContentFolder::TakeOver();
  if (const auto version = ContentFolder::Version()) Client::Version = *version;
}

/// Some of it, if there are failures: the player is asked then, and what is missing may be something else afterwards.
engine::RoutineOf<bool> ContentUpdate::DownloadMissing() {
  std::vector<AssetBundleMD5> files;
  const std::set<std::string> arrived = folder_.FindArrived(places_.missing);
  for (const std::string& name : places_.missing) {
    if (!arrived.contains(name)) files.push_back(*folder_.server.Find(name));
  }
  PatchDownload patch(url + "/" + Platform() + "/", std::move(files));
  if (!may_download_) co_await AskForLargePatch(static_cast<double>(patch.Total()) / (1 << 20));
  may_download_ = true;

  constexpr double kSavePause = 5;  // seconds
  double saved = The<engine::Clock>().UnscaledTime();
  DownloadMeter meter(arrived_ + patch.Total());
  while (!patch.IsDone() && !patch.HasFailed()) {
    co_await engine::NextFrame();
    for (const AssetBundleMD5& file : patch.Continue()) folder_.Arrived(file);
    const double now = The<engine::Clock>().UnscaledTime();
    if (const auto texts = meter.Measure(arrived_ + patch.Received(), now)) {
      Tell(engine::Format(StringConst::GetText(202), texts->size), texts->speed);
    }
    if (auto* module = ResourceUpdateModule::GetInst(); module && module->Panel()) {
      module->Panel()->SetProcessBar(meter.Part());
    }
    if (now - saved < kSavePause) continue;
    folder_.SaveDownloads();
    saved = now;
  }
  arrived_ += patch.Arrived();
  folder_.SaveDownloads();
  if (patch.IsDone()) co_return true;
  const bool goes_on = co_await AskToTryAgain(StringConst::GetText(108));
  if (!goes_on) co_return false;

  // The servers may have published something else meanwhile.
  const std::string known = folder_.ServerDigest();
  const bool has_list = co_await FetchServerList();
  if (!has_list || folder_.ServerDigest() == known) co_return has_list;
  ServerIsNewer();
  const bool has_manifest = co_await FindManifest();
  co_return has_manifest;
}

engine::Routine ContentUpdate::AskForLargePatch(double megabytes) {
  if (megabytes < 1) co_return;
  auto& notices = NoticeManager::Instance();
  if (notices.CheckNoticeExist(NoticeInfoType::UpdateNotice)) {
    const StillPictures still;
    const std::string button = engine::Format(StringConst::GetText(202), megabytes);
    co_await notices.Confirm(NoticeInfoType::UpdateNotice, button, engine::Format("{0}", megabytes));
  }
  Tell(StringConst::GetText(201));
}

}  // namespace pelm

#include "update/content_update.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/files/content_version.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/files/md5_job.h"
#include "config/log/debug_log.h"
#include "config/servers/debug_config.h"
#include "config/texts/language_mgr.h"
#include "config/texts/string_const.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/routine/beside.h"
#include "script/boxes/ui_message_box_manager.h"
#include "update/ask_to_try_again.h"
#include "update/notice/notice_manager.h"
#include "update/patch/download_meter.h"
#include "update/resource_update_module.h"

namespace pelm {

using engine::The;
using Copy = ClientVersionNewType;
using State = UIResUpdateStateEnum;

static const std::string& Platform() { return The<engine::Device>().platform; }

static int64_t SizeOf(const std::vector<AssetBundleMD5>& files) {
  return std::accumulate(files.begin(), files.end(), int64_t{0},
                         [](int64_t size, const AssetBundleMD5& file) { return size + file.size; });
}

static void Tell(const std::string& text, const std::string& second = "") {
  if (auto* module = ResourceUpdateModule::GetInst()) module->SetUIText(text, second);
}
static void ChangeUIState(State state) {
  if (auto* module = ResourceUpdateModule::GetInst()) module->ChangeUIState(state);
}

// ---- Which copy is the current one.

bool ContentUpdate::IsMiniClient() { return The<engine::Preferences>().GetInt(AppConst::IsMiniClient) > 0; }

void ContentUpdate::SetMiniClient(bool is_mini) {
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

void ContentUpdate::ChangeClientVersion2ServerNew() {
  if (current_ == Copy::DPathNew) SetCurrent(Copy::ServerNew_DPath);
  if (current_ == Copy::SPathNew) SetCurrent(Copy::ServerNew_SPath);
}

static std::optional<std::string> VersionTable(engine::Bundle& bundle) {
  auto table = ContentVersion::TableIn(bundle);
  if (!table) DebugLog::LogErrorFormat("ReadClientJsonFromABFile_String Error");
  return table;
}

static std::optional<std::string> ReadABFile(const std::string& folder) {
  const auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(folder, ContentVersion::kBundle);
  if (!bundle) DebugLog::LogErrorFormat("ReadABFile  Error: [{0}]", folder);
  return bundle ? VersionTable(*bundle) : std::nullopt;
}

engine::Routine ContentUpdate::InitClientVersion() {
  while (ContentFolder::IsSaving()) co_await engine::NextFrame();  // what an earlier launch has downloaded
  folder_.RemoveLeftovers();
  current_ = Copy::None;
  const auto package_version = ContentVersion::In(ReadABFile(BundleFolders::Package()).value_or(""));
  if (!package_version) {
    UI_MessageBox_Manager::GetInst().ShowMessageBox_Tips(
        "<color=red>SPath lua_config_client.ormun3d can't find</color>",
        [] { UI_MessageBox_Manager::GetInst().CloseUI(); });
    co_return;
  }
  const std::string digest = engine::ReadFile(ContentFolder::Path(AppConst::FilesMD5Name)).bytes;
  const bool has_right_list = co_await folder_.ReadAndCheckFileListMD5(digest);
  if (const auto downloaded_version = ContentFolder::LoadVersionFileFromCacheJsonFile()) {
    if (!has_right_list) DebugLog::LogErrorFormat("m_CheckFileTxtMD5Ok == false");
    SetCurrent(has_right_list ? Copy::DPathNew : Copy::ServerNew_DPath);
    Client::SetClientVersion(*downloaded_version);
    SetMiniClient(false);
  } else {
    SetCurrent(Copy::SPathNew);
    Client::SetClientVersion(*package_version);
    SetMiniClient(!Client::Client_Config().IncludeAssetBundle);
  }
}

// ---- What the server has.

engine::RoutineOf<std::string> ContentUpdate::FetchUpdateFile(std::string name, int question, Take take) {
  if (!server.servers) throw std::logic_error("DoDownloadFileTxt Error: url is null");
  for (;;) {
    engine::FileContent file = co_await server.servers->Download(server.Path(name));
    if (file && take && !take(file.bytes, IsServerNewer())) file.error = "it is no such file, or can't be stored";
    if (file) co_return std::move(file.bytes);
    The<engine::Log>().Warning(engine::Format("[DownloadAndWriteToFile]{0},{1}", server.Path(name), file.error));
    co_await AskToTryAgain(StringConst::GetText(question));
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

engine::Routine ContentUpdate::TryDownloadClientVersionFile() {
  ChangeClientVersion2ServerNew();
  co_await FetchUpdateFile(ContentVersion::kBundle, 111, &TakeVersion);
}

engine::Routine ContentUpdate::TryDownloadFileTxt() {
  constexpr int kMostTries = 6;  // the server may be publishing another list just now
  for (int tries = 1;; ++tries) {
    DebugLog::LogFormat("DoDownloadFileTxt>>>,url:{0}", server.servers ? server.servers->Mirror() + server.folder : "");
    const std::string digest = co_await FetchUpdateFile(AppConst::FilesMD5Name, 111);
    const bool is_known = co_await folder_.ReadAndCheckFileListMD5(digest);
    if (is_known) co_return DebugLog::LogFormat("TryCheckFileTxt Ok ,need not download filelist");
    DebugLog::LogFormat("TryCheckFileTxt fail ,need download filelist");
    const std::string list = co_await FetchUpdateFile(AppConst::FilesSizeName, 111);
    const bool is_stored = co_await folder_.StoreFileList(digest, list);
    if (is_stored) co_return;
    if (tries % kMostTries == 0) co_await AskToTryAgain(StringConst::GetText(111));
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

/// Where the manifest of the listed content is already. Empty if it has to be downloaded.
///
/// The server may have another while something is being published, and a cache on the way may still answer with a
/// former one. So the one that was downloaded last isn't always right.
std::string ContentUpdate::FolderOfManifest() const {
  const std::string& listed = folder_.server.ManifestMD5();
  const bool is_package_current = current_ == Copy::SPathNew && !IsMiniClient();
  if (is_package_current || (!listed.empty() && folder_.package.ManifestMD5() == listed)) {
    return BundleFolders::Package();
  }
  const bool is_downloaded =
      listed.empty() ? current_ == Copy::DPathNew : MD5Job::GenerateFileMD5(ContentFolder::Path(Platform())) == listed;
  return is_downloaded ? BundleFolders::Downloads() : "";
}

engine::Routine ContentUpdate::FindManifest() {
  const std::string folder = FolderOfManifest();
  if (!folder.empty()) {
    auto& manifest = The<BundleFolders>().manifest;
    manifest = ManifestIn(AssetBundleLoadTask::LoadAssetbundleSync(folder, Platform()));
    if (manifest) co_return;
    DebugLog::LogErrorFormat("LocalManifestFile[{0}] can't find:", folder + Platform());
  }
  co_await FetchUpdateFile(Platform(), 108, &TakeManifest);
}

// ---- What is missing.

void ContentUpdate::CheckLocalPathABFileList() {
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
  co_await TryDownloadFileTxt();
  co_await folder_.ReadFileListJsonVerify();
  ChangeClientVersion2ServerNew();
  CheckLocalPathABFileList();
  co_return places_.NeedUpdateABFileList.empty();
}

engine::Routine ContentUpdate::BringUpToDate() {
  const bool is_review = Client::IsReviewBuild;
  DebugLog::LogFormat("[BundLoad]Initialize IsMiniClient:{0},ClientVersionType:{1},IsIOSSPMode:{2}", IsMiniClient(),
                      current_, is_review);
  const bool has_news = !is_review && (IsServerNewer() || IsMiniClient());
  if (has_news || (!is_review && folder_.ServerDigest().empty())) co_await TryDownloadFileTxt();
  co_await folder_.ReadFileListJsonVerify();
  co_await FindManifest();
  places_ = {};
  if (!is_review) {
    CheckLocalPathABFileList();
    if (has_news || !places_.NeedUpdateABFileList.empty()) ChangeUIState(State::ResUpdating);
    co_await DownloadPatch();
    SetMiniClient(false);
  }
  const auto& downloaded = places_.LoadFromDPathABFileList;
  The<BundleFolders>().downloaded = {downloaded.begin(), downloaded.end()};
  if (IsServerNewer()) KeepVersion();
  ChangeUIState(State::LoadResource);
  Tell(StringConst::GetText(205));
}

/// The server's version was asked for before its list of files, and one of them may still have been the former one:
/// while something is being published, say. So the version is the one that stands in the content itself.
void ContentUpdate::KeepVersion() const {
  if (!folder_.server.Has(ContentVersion::kBundle)) return;
  const auto table = ReadABFile(The<BundleFolders>().GetDataReadPath(ContentVersion::kBundle));
  if (table) ContentFolder::KeepForLater(ContentFolder::kVersion, *table);
}

void ContentUpdate::Finish() {
  ContentFolder::RefreshDPathManifestFileAndClientJson();
  if (const auto version = ContentFolder::LoadVersionFileFromCacheJsonFile()) Client::SetClientVersion(*version);
}

// ---- The patch.

engine::Routine ContentUpdate::DownloadPatch() {
  const PatchDownload::Arrival on_arrival = [this](const AssetBundleMD5& file) { folder_.AddToFileTxtVerify(file); };
  PatchDownload patch(server, on_arrival);
  for (bool is_first = true; !places_.NeedUpdateABFileList.empty(); is_first = false) {
    std::vector<AssetBundleMD5> files;
    for (const std::string& name : places_.NeedUpdateABFileList) files.push_back(*folder_.server.Find(name));
    files = co_await folder_.FindArrived(std::move(files));
    LogPatch(files);
    if (is_first) co_await AskForLargePatch(SizeOf(files));
    patch.Want(files);
    const engine::Beside progress(ShowProgress(patch));
    co_await engine::Until([&] { return patch.IsDone() || patch.HasFailed(); });
    if (patch.HasFailed()) co_await TryPatchAgain();
    CheckLocalPathABFileList();
  }
  folder_.SaveDownloads();
}

void ContentUpdate::LogPatch(const std::vector<AssetBundleMD5>& files) const {
  const FileList& known = current_ == Copy::ServerNew_SPath ? folder_.package : folder_.downloads;
  const auto updated = std::ranges::count_if(files, [&](const AssetBundleMD5& file) { return known.Has(file.name); });
  DebugLog::LogFormat(
      "----------------------CheckPatchABFileDiff List:addNum[{0}],updateNum[{1}]----------------------",
      static_cast<int64_t>(files.size()) - updated, updated);
}

engine::Routine ContentUpdate::AskForLargePatch(int64_t bytes) {
  const double megabytes = static_cast<double>(bytes) / (1 << 20);
  if (megabytes < 1) co_return;
  auto& notices = NoticeManager::Instance();
  if (notices.CheckNoticeExist(NoticeInfoType::UpdateNotice)) {
    const StillPictures still;
    const std::string button = engine::Format(StringConst::GetText(202), megabytes);
    co_await notices.Confirm(NoticeInfoType::UpdateNotice, button, engine::Format("{0}", megabytes));
  }
  Tell(StringConst::GetText(201));
}

/// Until it is stopped, also behind a question to the player. It keeps the list of what has arrived as well.
engine::Routine ContentUpdate::ShowProgress(const PatchDownload& patch) {
  constexpr double kSavePause = 5;  // seconds
  DownloadMeter meter(patch.NeedDownLoadAllSize());
  for (double saved = The<engine::Clock>().UnscaledTime();;) {
    co_await engine::NextFrame();
    const double now = The<engine::Clock>().UnscaledTime();
    if (const auto texts = meter.Measure(patch.Received(), now)) {
      Tell(engine::Format(StringConst::GetText(202), texts->size), texts->speed);
    }
    if (auto* module = ResourceUpdateModule::GetInst(); module && module->Panel()) {
      module->Panel()->SetProcessBar(meter.LoadedProcess());
    }
    if (now - saved < kSavePause || folder_.IsSaving()) continue;
    folder_.SaveDownloads();
    saved = now;
  }
}

engine::Routine ContentUpdate::TryPatchAgain() {
  co_await AskToTryAgain(StringConst::GetText(108));
  const std::string known = folder_.ServerDigest();
  co_await TryDownloadFileTxt();  // something else may have been published meanwhile
  if (folder_.ServerDigest() == known) co_return;
  ChangeClientVersion2ServerNew();
  co_await FindManifest();
}

}  // namespace pelm

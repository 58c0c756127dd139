/*
 * Drives the way from the start of the client to the login as routines that can be stopped and
 * begun anew. OnStart wipes old downloads if the package is new, then starts Launch, which runs
 * the login routine held by AboveUpdate and repeats it after a failure. Prepare and
 * StartCheckABFile are the steps that bring content up to date and load it. A wipe by the player
 * stops the launch, unloads what is loaded, deletes the files and launches again, in that order.
 */
#include "update/resource_update_module.h"

#include "assets/asset_bundle_module.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/resource_manager.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/scene/scene_files.h"
#include "script/boxes/question.h"
#include "script/boxes/ui_message_box_manager.h"
#include "sdk/outside_service.h"
#include "sdk/sdk_manager.h"
#include "update/above_update.h"
#include "update/ask_to_try_again.h"
#include "update/notice/notice_manager.h"
#include "update/panel/last_picture.h"

namespace pelm {

using engine::The;

static engine::Ref<ResourceUpdateModule> instance;

ResourceUpdateModule* ResourceUpdateModule::GetInst() { return instance.Get(); }

void ResourceUpdateModule::OnCreate() {
  // OnStart lets the object survive scene changes, so an earlier one can still be there. It has to
  // go before the new one takes its place.
  if (instance) instance->object().DestroyNow();  // of a launch before this one
  instance = this;
  DebugLog::SwitchOn();
  The<CrashReports>().Send("Initialize", {{"channel", engine::Format("chan-{0}", Client::ChannelToLocateGroup)},
                                          {"version", The<engine::Device>().version},
                                          {"user", "unknown"},
                                          {"delay", 0}});
  SDKManager::Instance().Init();
}

/// A package that wasn't here before has other files than the one that the downloads belong to.
static bool CheckIsNewSetup() {
  auto& preferences = The<engine::Preferences>();
  const std::string known = preferences.GetText(AppConst::NewSetupCheckStringKeyStr);
  const std::string package = ReadPackageText(AppConst::FilesMD5Name);
  DebugLog::LogFormat("[CheckIsNewSetup] CheckNewSetupCheckStringKeyStr:{0},SavedNewSetupCheckStringKeyStr:{1}",
                      package, known);
  // Without a saved text the package counts as new. The text is saved below, so the same package
  // isn't taken for new at the next start.
  if (!known.empty() && known == package) return false;
  preferences.SetText(AppConst::NewSetupCheckStringKeyStr, package);
  return true;
}

void ResourceUpdateModule::OnStart() {
  The<engine::Quality>().stays_awake = true;
  if (CheckIsNewSetup()) DeleteLocalCache();
  object().SurviveSceneChanges();
  ReConnectServerAndDownload();
}

void ResourceUpdateModule::ReConnectServerAndDownload() {
  // Two launches at once would both drive the panel and the loading.
  StopLaunch();
  NoticeManager::Instance().CloseNoticeUI();  // the servers may be open again
  launch_ = StartRoutine(Launch());
}

engine::Routine ResourceUpdateModule::Launch() {
  while (The<AboveUpdate>().go_to_login) {
    panel_.Show();
    LastPicture::End();
    bool is_broken = false;
    try {
      co_await The<AboveUpdate>().go_to_login();
    } catch (...) {
      The<engine::Log>().Exception("The way to the login");
      // C++ allows no co_await in a catch block, so the flag carries the failure out to where the
      // player can be asked.
      is_broken = true;
    }
    if (!is_broken) co_return;
    // What is broken may be mended by now, also on the servers: so all of it begins anew.
    co_await AskToTryAgain(StringConst::GetText(108));
    co_await Reset();
    BundleFolders::DoubtDownloads();  // or else one of them is damaged, and would be for ever
  }
}

engine::Routine ResourceUpdateModule::Prepare() {
  constexpr const char* kScene = "Scenes_Login";
  if (!The<engine::Scenes>().IsLoaded(kScene)) {
    const auto scene = The<engine::SceneFiles>().LoadLater(kScene);
    co_await *scene;
  }
  co_await content.InitClientVersion();
  Client::ChannelToLocateGroup = Client::ChannelToGetGoodsId();
}

engine::Routine ResourceUpdateModule::StartCheckABFile() {
  // A second call after a complete load has nothing to do. Reset clears the flag, which makes the
  // check run again.
  if (ResourceManager::GetInst().ResourceLoadOk) co_return;
  co_await content.BringUpToDate();
  ResourceManager::GetInst().LoadResource({});
  // LoadResource reports its end through this flag, and Finish has to wait for it.
  co_await engine::Until([] { return ResourceManager::GetInst().ResourceLoadOk; });
  content.Finish();
}

void ResourceUpdateModule::ReleaseModule() { object().Destroy(); }

// ---- The panel.

void ResourceUpdateModule::ChangeUIState(UIResUpdateStateEnum state) {
  if (Panel()) Panel()->ChangeState(state);
}
void ResourceUpdateModule::SetUIText(const std::string& text, const std::string& second) {
  if (Panel()) Panel()->SetText(text, second);
}
void ResourceUpdateModule::PausePlayLoadingImage() {
  if (Panel()) Panel()->PausePlayLoadingImage();
}
void ResourceUpdateModule::StartPlayLoadingImage(bool keepTimer) {
  if (Panel()) Panel()->StartPlayLoadingImage(keepTimer);
}

// ---- The wipe.

void ResourceUpdateModule::DeleteLocalCache() {
  DebugLog::LogWarningFormat("DeleteLocalCache:{0}", BundleFolders::Downloads());
  ContentFolder::DeleteAll();
  NoticeManager::ClearNoticeVersion();
  for (const char* key : {AppConst::VersionCodeOrBuildNumber, AppConst::IsMiniClient, AppConst::DecryptKey}) {
    The<engine::Preferences>().Delete(key);
  }
}

void ResourceUpdateModule::DeleteLocalCacheDialog() {
  // A further request is ignored while the question is open or the wipe is under way. The routine
  // has a handle of its own, so StopLaunch doesn't end it.
  if (reset_.IsDone()) reset_ = StartRoutine(AskToDeleteLocalCache());
}

engine::Routine ResourceUpdateModule::AskToDeleteLocalCache() {
  {
    // Lives until the end of this block, thus while the question is open and no longer.
    const StillPictures still;
    UI_MessageBox_Info question;
    question.ContentText = StringConst::GetText(110);
    const Answer answer = co_await Ask(std::move(question));
    if (answer != Answer::Ok) co_return;
  }
  StopLaunch();
  UI_MessageBox_Manager::GetInst().ClearAll();
  SetUIText(StringConst::GetText(104));
  // The bundles are unloaded before the files that they came from are deleted.
  co_await Reset();
  DeleteLocalCache();
  ReConnectServerAndDownload();
}

/// Unloads everything that was loaded.
engine::Routine ResourceUpdateModule::Reset() {
  LastPicture::Keep();
  if (The<AboveUpdate>().reset_game) co_await The<AboveUpdate>().reset_game();
  if (AssetBundleModule* bundles = AssetBundleModule::GetInst()) {  // there may be bundles without a game
    while (bundles->IsLoadingAB()) co_await engine::NextFrame();
    bundles->AssetBundleModuleReset();
    ResourceManager::Reset();
  }
  // If ResourceLoadOk stayed true, StartCheckABFile would return at once and load nothing.
  ResourceManager::GetInst().ResourceLoadOk = ResourceManager::GetInst().ResourceLoading = false;
}

}  // namespace pelm

/*
 * Builds the table of functions that scripts can call on LuaHelper. Describe names the type for
 * scripts and then lets four helpers add managers, timers, texts and platform services, before it
 * adds the rest itself. Most entries are small lambdas that look up their subsystem when a script
 * calls them, not when the table is built, so a manager may come into being later. The helpers at
 * the top do the work that is too long for a lambda.
 */
#include "actor/panel/show_character_model.h"
#include "actor/panel/show_ui_model.h"
#include "assets/resource_manager.h"
#include "battle/dialogue/dialogue_mgr.h"
#include "config/log/log_view.h"
#include "config/servers/debug_config.h"
#include "config/servers/package_config.h"
#include "config/servers/server_list_config.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/object/scenes.h"
#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "login/login_manager.h"
#include "render/audio_manager.h"
#include "render/game_town_shader_control.h"
#include "scene/guild/game_guild_scene_control.h"
#include "scene/home/game_home_scene_control.h"
#include "scene/town/game_town_scene_control.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "script/host/lua_manager.h"
#include "script/panels/panel_manager.h"
#include "script/timers/script_timer.h"
#include "script/touch/input_manager.h"
#include "script/transitions/ui_fade_in_out_manager.h"
#include "sdk/brix_sdk_mgr.h"
#include "sdk/sdk_manager.h"
#include "sdk/sdk_push_xg.h"
#include "sdk/talking_data_mgr.h"
#include "sdk/thinking_data.h"
#include "state/guild.h"
#include "state/lua_guild.h"
#include "state/lua_player.h"
#include "state/player.h"
#include "text/word_filter_manager.h"
#include "update/download_manager.h"

/// What scripts find in LuaHelper. A subsystem that comes adds its own here.
namespace pelm {

using engine::Callable;
using engine::The;
using engine::Value;

// The name is the key under which the manager was added to the facade, and T has to be the class
// that was added there. Neither follows from the other: AudioManager goes by "AudioMgr",
// InputManager by "UserInput".
template <class T>
static T* Manager(const char* name) {
  return AppFacade::Instance().GetManager<T>(name);
}

static GameManager& Game() {
  // Asked anew at each call, since the manager may not exist yet. The exception tells a script
  // what is wrong, where a null pointer would crash.
  if (GameManager* game = LuaHelper::GetGameManager()) return *game;
  throw std::logic_error("the game hasn't started, so it has no time points yet");
}

/// A logic frame that lies so many frames ahead. The script timers call when it comes.
template <class Timer>
static double RegisterTimePoint(int current, int frames) {
  // With the current frame 100 and 30 frames to go, the point is frame 130. As a logic frame is
  // three ticks of 1/60 s by default, that is 1.5 s ahead. A double holds whole numbers exactly up
  // to 2^53.
  return static_cast<double>(Module<Timer>().Register(current + frames));
}

/// What scripts ask for by name.
static void CallByName(std::string name, std::vector<Value> arguments) {
  // A new name needs exactly one argument; with another number of them the call does nothing, like
  // a call by an unknown name.
  if (name == "OnPlayerNameChange" && arguments.size() == 1) {
    SDKManager::Instance().OnPlayerNameChange(arguments[0].As<std::string>());
  } else if (name == "UploadGameInfo") {
    BrixBaseData record;
    // Here a missing argument throws std::out_of_range, because at() checks the index.
    record.StringToData(arguments.at(0).As<std::string>());
    BrixSDKMgr::Inst().UploadGameInfo(record);
  }
}

/// Puts the client's log on the screen.
static void ShowLog() {
  auto& scenes = The<engine::Scenes>();
  // A view that is there already is used again, so repeated calls don't pile up several. A new one
  // goes into the active scene.
  auto* view = scenes.FindFirst<LogView>();
  if (!view) view = &scenes.Active().Create("LogView").Add<LogView>();
  view->SetShowMsgOnScreen(true);
}

static void DescribeManagers(engine::TypeOf<LuaHelper>& type) {
  // Singletons are returned by address, so that scripts share the one object instead of getting a
  // copy. The names in quotes are what scripts call; changing one here breaks its callers.
  type.Static<&LuaHelper::GetGameManager>()
      .Static("GetDialogueMgr", [] { return &DialogueMgr::Instance(); })
      .Static("GetAudioManager", [] { return Manager<AudioManager>("AudioMgr"); })
      .Static("GetPushManager", [] { return Manager<SDKPushXG>("PushMgr"); })
      .Static("GetLoginManager", [] { return Manager<LoginManager>("LoginManager"); })
      .Static("GetLuaManager", [] { return Manager<LuaManager>("LuaManager"); })
      .Static("GetDownloadManager", [] { return Manager<DownloadManager>("DownloadManager"); })
      .Static("GetInputManager", [] { return Manager<InputManager>("UserInput"); })
      .Static("GetPanelManager", [] { return &PanelManager::GetInst(); })
      .Static("GetResManager", [] { return &ResourceManager::GetInst(); })
      .Static("GetFadeInOutControl", [] { return &UI_FadeInOut_Manager::GetInst(); })
      .Static("GetShowUIModel", &ShowUIModel::GetInst)
      .Static("GetShowCharacterModel", &ShowCharacterModel::GetInst)
      .Static("GetGameTownShaderControl", &GameTownShaderControl::GetInst)
      .Static("GetGameTownSceneControl", &GameTownSceneControl::GetInst)
      .Static("GetHomeSceneControl", &GameHomeSceneControl::GetInst)
      .Static("GetGuildSceneControl", &GameGuildSceneControl::GetInst)
      .Static("GetMe", [] { return &Player::Self().GetLua(); })
      .Static("GetMyGuild", [] { return &Guild::Self().GetLua(); });
}

static void DescribeTimers(engine::TypeOf<LuaHelper>& type) {
  // These three give the server's time. The time points below count logic frames instead and don't
  // depend on it.
  type.Static<&LuaHelper::GetTickCount>()
      .Static<&LuaHelper::GetCurTime>()
      .Static<&LuaHelper::GetCurLocalTime>()
      .Static("RegisterNormalTimePoint",
              [](int frames) {
                // The timer and the frame count have to belong together. This pair ignores the
                // time scale.
                return RegisterTimePoint<NormalScriptTimer>(Game().GetLogicFrame(), frames);
              })
      .Static("RegisterScalableTimePoint",
              [](int frames) {
                // This pair follows the time scale, so a point comes later in real time when the
                // battle is slowed down. Its count differs from the normal one, and mixing the two
                // would give a point in the wrong row.
                return RegisterTimePoint<ScalableScriptTimer>(Game().GetBattleLogicFrame(), frames);
              })
      .Static("RegesiterTimerCallBack", &ScriptTimer::RegisterOnTimeCallback);
}

static void DescribeTexts(engine::TypeOf<LuaHelper>& type) {
  // The filter is filled by GameManager::StartScripts, before the first script file runs, so
  // scripts can ask it from their start.
  type.Static("HasFilterWord", [](std::string text) { return WordFilterManager::Instance().HasFilterWord(text); })
      .Static("FilterWord",
              [](std::string text, std::string mask) { return WordFilterManager::Instance().Filter(text, mask); })
      .Static("IsValidName",
              [](std::string name) {
                const auto& filter = WordFilterManager::Instance();
                // Both tests must find nothing: a name is refused for characters that aren't text
                // as well as for a filtered word.
                return !filter.HasNontext(name) && !filter.HasFilterWord(name);
              })
      .Static("GetCSLangTypeList", [] { return Value(); });  // scripts have their own list
}

static void DescribePlatform(engine::TypeOf<LuaHelper>& type) {
  // Some entries here have empty bodies, such as PaySuccess and SwitchAccBySDK. Scripts may call
  // them like the others, and nothing happens. The rest hand their arguments to the SDK classes.
  type.Static("GetPlatformFlag", [] { return 2; })
      .Static("IsSupporThirdPay", [] { return SDKManager::SupportThirdPay; })
      .Static("IsSupportWebActivity", [] { return SDKManager::SupportWebActivity; })
      .Static("GetSystemLanguageName", [] { return The<engine::Device>().language; })
      .Static("SetGameData", &TalkingDataMgr::SetMission)
      .Static("SetEconomy", &TalkingDataMgr::Purchase)
      .Static("SetAutoDefineEvent", &TalkingDataMgr::SetEvent)
      .Static("SetGroupIDFromLua", &ThinkingData::SetGroupID)
      .Static("ThinkingDataCallPlugin", &ThinkingData::CallTrack)
      .Static("PayItem", [](std::string order, Callable paid) { SDKManager::Instance().Pay(order, paid); })
      .Static("PaySuccess", [](std::string) {})
      .Static("CompleteTutorial", [] { SDKManager::Instance().OnTutorialComplete(); })
      .Static("ChangeLanguage", [](std::string language) { SDKManager::Instance().OnChangeLanguage(language); })
      .Static("SwitchAccBySDK", [](int) {})
      .Static("ShowPersonalCenter", [] {})
      .Static("ShowCustomService", [] {})
      .Static("ShowLogForGM", &ShowLog)
      .Static("Lua2CSCustomFunc", &CallByName);
}

void LuaHelper::Describe(engine::TypeOf<LuaHelper>& type) {
  // Gives the type its script namespace before the members are added.
  type.ForScripts("LuaFramework");
  DescribeManagers(type);
  DescribeTimers(type);
  DescribeTexts(type);
  DescribePlatform(type);

  // Two names for the same question; both read Client::IsReviewBuild, so their answers can't
  // differ.
  type.Static<&IsReviewMode>()
      .Static("IsIOSSPMode", &IsReviewMode)
      .Static("GetNetConnectingControl", [] { return &UI_Waiting_Panel_Manager::GetInstance(); })
      .Static("SetReconnectSilentModel",
              [](bool silent) {
                // The plain silent mode and the forced one are separate switches of the panel.
                // GameManager::StartScripts turns on the forced one in a review build.
                UI_Waiting_Panel_Manager::GetInstance().SetSilentMode(silent);
                The<engine::Log>().Info(engine::Format("设置重连静默模式{0}", silent));
              })
      .Static("SetReconnectForceSilentModel",
              [](bool silent) { UI_Waiting_Panel_Manager::GetInstance().SetForceSilentMode(silent); })
      .Static("GetServerNameByID", [](int id) { return ServerListConfig::Instance().GetServerNameByID(id); })
      .Static("GetServerDebugFileContent", [] { return DebugConfig::Instance().ConfigStr(); })
      .Static("GetServerPackageConfigContent", [] { return EnhancedPackageConfig::Instance().ConfigStr(); })
      .Static("GetType", [](std::string name) { return engine::Type::Find(name); })
      .Static("OnJsonCallFunc", [](std::string text, Callable function) { function(text); })
      .Static("OnCallLuaFunc", [](std::string bytes, Callable function) {
        // The bytes go to the function as they are, zeros included, since a std::string carries
        // its length. The size is logged afterwards, so a call that throws leaves no such entry.
        function(bytes);
        The<engine::Log>().Warning(engine::Format("OnCallLuaFunc length:>>{0}", bytes.size()));
      });
}

}  // namespace pelm

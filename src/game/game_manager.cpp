/*
 * Owns the game's main loop and the start of the scripts. OnCreate registers the modules; Init
 * loads the resources, after which TryToStartScripts runs the start-up scripts and sets
 * initialize. Each Update turns the frame's time into ticks for the modules, then gives them their
 * ordinary update and looks at the platform's account. Tell carries every such beat to all
 * modules. Pausing, quitting and resetting are handled here too.
 */
#include "game/game_manager.h"

#include <stdexcept>

#include "actor/camera/camera_module.h"
#include "assets/pools/pool_module.h"
#include "assets/resource_manager.h"
#include "battle/timeline/timeline_module.h"
#include "config/client/client.h"
#include "config/device/device_tool.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/object/scenes.h"
#include "framework/game_clock.h"
#include "game/reset_sequence.h"
#include "launch/launch_manager.h"
#include "login/login_manager.h"
#include "login/role_controller.h"
#include "net/message_manager.h"
#include "script/boxes/ui_waiting_panel_manager.h"
#include "script/host/call_method.h"
#include "script/host/lua_manager.h"
#include "script/timers/script_timer.h"
#include "sdk/sdk_manager.h"
#include "sdk/talking_data_mgr.h"
#include "text/word_filter_manager.h"

namespace pelm {

using engine::Clock;
using engine::The;

// Shared by both rows of ticks, and changed by SetExecuteFrameTime.
static float tick_length = 1 / 60.0f;

void GameManager::OnCreate() {
  The<engine::Log>().Info("===========> GameManager Awake");
  CreateModules();
}

void GameManager::CreateModules() {
  auto& modules = The<GameModules>();
  // These singletons belong to shared pointers already. The registry has to share that ownership,
  // as a second, separate owner would delete them twice.
  const auto shared = [](GameModule& module) {
    return std::static_pointer_cast<GameModule>(module.shared_from_this());
  };
  // Drops what an earlier GameManager has registered, so that its modules don't stay beside the
  // new ones.
  modules.Clear();
  modules.RegisterModule("PoolModule", std::make_shared<PoolModule>());
  modules.RegisterModule("MessageManager", shared(MessageManager::Instance()));
  modules.RegisterModule("RoleController", shared(RoleController::Instance()));
  modules.RegisterModule("CameraModule", std::make_shared<CameraModule>());
  modules.RegisterModule("TimelineModule", std::make_shared<TimelineModule>());
  modules.RegisterModule("ScalableScriptTimer", std::make_shared<ScalableScriptTimer>());
  modules.RegisterModule("NormalScriptTimer", std::make_shared<NormalScriptTimer>());
}

/// What one throws is logged, and the others are told all the same.
template <class... Arguments>
void GameManager::Tell(void (GameModule::*beat)(Arguments...), Arguments... arguments) {
  // The arguments are passed on without a move, because the next module needs them as well.
  for (const auto& [name, module] : AllModules())
    engine::Guard(name.c_str(), [&] { (module.get()->*beat)(arguments...); });
}

void GameManager::OnStart() {
  // The resources may be there already. Otherwise the callback given in Init makes the attempt.
  if (ResourceManager::GetInst().ResourceLoadOk) TryToStartScripts();
  Tell(&GameModule::OnStart);
  // The frame loop may keep this function longer than the manager lives, so it holds a Ref and
  // tests it first.
  The<engine::FrameLoop>().At(engine::FrameLoop::Phase::LateTick, [self = engine::Ref(this)] {
    if (self && self->IsActive()) self->Tell(&GameModule::OnLateUpdate);
  });
}

void GameManager::Init() {
  // A failure blocks further attempts, so a new Init has to lift it.
  has_failed = false;
  object().SurviveSceneChanges();
  // The start is put off by CallAfter instead of running inside the loader's callback. Its handle
  // stays in start_, by which Reset can still stop it.
  ResourceManager::GetInst().LoadResource([self = engine::Ref(this)] {
    if (self) self->start_ = self->CallAfter(0, [self] { self->TryToStartScripts(); });
  });
  The<engine::Quality>().stays_awake = true;
  TalkingDataMgr::Init();
}

void GameManager::TryToStartScripts() {
  // OnStart and the loading may both get here; the scripts start once, and a failed start isn't
  // repeated until Init.
  if (initialize || has_failed) return;
  has_failed = !engine::Guard("Starting the scripts", [this] { StartScripts(); });
}

void GameManager::StartScripts() {
  auto& waiting_panel = UI_Waiting_Panel_Manager::GetInstance();
  if (Client::IsReviewBuild) waiting_panel.SetForceSilentMode(true);

  LuaManager* scripts = LuaManagerRef();
  // Caught by the Guard in TryToStartScripts, which then sets has_failed.
  if (!scripts) throw std::logic_error("the scripts can't start without the LuaManager");
  scripts->InitStart();
  WordFilterManager::Instance().Initialize();
  scripts->DoFile("PreLoad");
  scripts->DoFile("Base/Game_C");
  // Asks first whether the function exists, so scripts without it start as well.
  scripts->DoString("if Game and Game.OnInitOK then Game.OnInitOK() end");
  scripts->DoFile("Base/EventManager");
  // Stands last: if a step above throws, the scripts don't count as running.
  initialize = true;
}

void GameManager::Update() {
  const Clock& clock = The<Clock>();
  // Ticks come before OnUpdate, so modules see the frame's update with its ticks already done.
  Run(unscaled_, clock.UnscaledFrameTime(), &GameModule::OnUnscaledFixedUpdate);
  Run(scaled_, clock.FrameTime(), &GameModule::OnScaledFixedUpdate);
  Tell(&GameModule::OnUpdate);
  // While paused, the SDK's flags stay as they are and are dealt with after the return.
  if (!is_paused_) FollowAccount();
}

void GameManager::Run(Ticks& ticks, float seconds, void (GameModule::*beat)(uint64_t)) {
  // What is left over waits for the next frame. With ticks of 1/60 s a frame of 0.04 s gives two
  // ticks and keeps about 0.007 s; a frame of 0.01 s may give none.
  ticks.time += seconds;
  while (ticks.time >= tick_length) {  // which a module may change
    ++ticks.count;
    ticks.time -= tick_length;
    Tell(beat, ticks.count);
  }
}

/// A player who logs out of the platform, or becomes somebody else there, leaves the game, also on the way into it.
void GameManager::FollowAccount() {
  const auto leave = [] {
    LoginManager* login = LoginManager::Instance();
    // On the login screen with no login under way there is nothing to leave.
    if (login && (login->IsInGame() || login->IsLoggingIn())) login->Logout();
  };
  if (SDKManager::isLogoutSucc) {
    SDKManager::Instance().Initialize();
    leave();
  }
  if (SDKManager::isSwitchAcc) {
    // Cleared first, so that one switch leads to one logout.
    SDKManager::isSwitchAcc = false;
    leave();
  }
}

void GameManager::OnPause(bool paused) {
  auto& log = The<engine::Log>();
  log.Info(engine::Format("==========> OnApplicationPause {0}", paused));
  is_paused_ = paused;
  if (paused) {
    pause_time_ = The<Clock>().Now();
    return;
  }
  DeviceTool::KeepResolution();
  const double seconds = std::chrono::duration<double>(The<Clock>().Now() - pause_time_).count();
  const std::string scene = The<engine::Scenes>().Active().Name();
  // Ten minutes away or more send the player back to the check for updates: 599 s don't, 600 s do.
  // In the launcher's scene nobody is sent back.
  if (LoginManager* login = LoginManager::Instance(); login && scene != "Scenes_Launcher" && seconds >= 600) {
    login->JumpToCheckUpdate();
    log.Info("==========> LoginManager.Instance.JumpToCheckUpdate()");
  }
  log.Info(engine::Format("==========> delta {0}, scene.name {1}", seconds, scene));
}

void GameManager::OnQuit() { Tell(&GameModule::Close); }

void GameManager::OnDestroy() {
  // The scripts' host may be gone before this object, hence the test.
  if (LuaManager* scripts = LuaManagerRef()) scripts->Close();
  The<engine::Log>().Info("~GameManager was destroyed");
}

engine::Routine GameManager::Reset() {
  // A start that is still pending would otherwise run scripts in the middle of the reset.
  start_.Stop();
  return ResetSequence();
}

// The game's own scale, not the clock's, which may differ for a while.
float GameManager::GetTimeScale() const { return OfVisit<GameClock>().time_scale; }

void GameManager::SetTimeScale(float scale) {
  The<Clock>().SetTimeScale(scale);
  if (The<Clock>().TimeScale() == scale) OfVisit<GameClock>().time_scale = scale;  // else it was refused
}

float GameManager::ExecuteFrameTime() { return tick_length; }

void GameManager::SetExecuteFrameTime(float seconds) {
  // A smaller value, or NaN, is dropped silently and the old length stays.
  if (seconds >= 0.001f) tick_length = seconds;
}

int GameManager::GetLogicFrame() const { return Module<NormalScriptTimer>().GetLogicFrame(); }

int GameManager::GetBattleLogicFrame() const { return Module<ScalableScriptTimer>().GetBattleLogicFrame(); }

void GameManager::CheckIAPConn(engine::Callable callback) {
  // With no one to tell the answer to, the servers aren't asked.
  if (callback) StartRoutine(LaunchManager::Instance().CheckAppState([callback] { callback(); }));
}

void GameManager::CheckFunctionState(std::string name, engine::Callable callback) {
  if (!callback) return;
  StartRoutine(
      LaunchManager::Instance().CheckFunctionState(std::move(name), [callback](bool is_on) { callback(is_on); }));
}

void GameManager::Describe(engine::TypeOf<GameManager>& type) {
  // GetGameModule hands out a pointer, so scripts work on the registered module itself.
  type.Base<Manager>()
      .ForScripts("LuaFramework")
      .Method<&GameManager::Init>()
      .Method("GetGameModule", [](GameManager&, std::string name) { return &GetGameModule(name); })
      .Method<&GameManager::GetLogicFrame>()
      .Method<&GameManager::GetBattleLogicFrame>()
      .Method<&GameManager::SetTimeScale>()
      .Method<&GameManager::GetTimeScale>()
      .Method<&GameManager::CheckIAPConn>()
      .Method<&GameManager::CheckFunctionState>()
      .StaticField<&GameManager::LoicFrameTime>()
      .StaticProperty("ExecuteFrameTime", &GameManager::ExecuteFrameTime, &GameManager::SetExecuteFrameTime)
      .StaticField<&GameManager::IsPrivacyOk>();
}

}  // namespace pelm

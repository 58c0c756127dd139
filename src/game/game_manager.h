#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/clock.h"
#include "engine/type/callable.h"
#include "framework/facade/manager.h"
#include "framework/game_modules.h"

namespace pelm {

/// Drives the game: it cuts time into ticks of 1/60 s, tells its modules of each, and starts the scripts.
///
/// There are two rows of ticks, both counted from 1. One follows the time scale, the other doesn't.
class GameManager : public Manager {
 public:
  /// Prepares the game. The scripts start when the resources are loaded, also if they have failed to start before.
  void Init();
  static inline bool initialize = false;  // the scripts run
  static inline bool has_failed = false;  // they didn't start

  /// Takes the client back to where no script had run. The caller runs this routine, and waits for it.
  engine::Routine Reset();

  // Whoever knows the class of a module writes Module<PoolModule>().
  static const auto& AllModules() { return engine::The<GameModules>().All(); }
  static GameModule& GetGameModule(std::string_view name) { return engine::The<GameModules>().Find(name); }

  /// How fast the game goes. A battle may change the clock's own time scale for a while, and comes back to this one.
  float GetTimeScale() const;
  void SetTimeScale(float scale);

  // A tick's length in seconds. Less than a thousandth is refused: such a frame would never end.
  static float ExecuteFrameTime();
  static void SetExecuteFrameTime(float seconds);

  // Logic frames are three ticks long. The battle's follow the time scale.
  int GetLogicFrame() const;
  int GetBattleLogicFrame() const;
  static inline float LoicFrameTime = 0.05f;

  // These ask the servers, and call a script function when the answer is there.
  void CheckIAPConn(engine::Callable callback);                          // Client::OnlineState holds it
  void CheckFunctionState(std::string name, engine::Callable callback);  // is told whether that function is on

  static inline bool IsPrivacyOk = false;  // the scripts say so; the update waits for it

  static void Describe(engine::TypeOf<GameManager>& type);

 private:
  struct Ticks {
    uint64_t count = 0;
    float time = 0;  // that isn't a tick yet
  };

  void OnCreate() override;
  void OnStart() override;
  void Update() override;
  void OnPause(bool paused) override;
  void OnQuit() override;
  void OnDestroy() override;

  void CreateModules();
  template <class... Arguments>
  void Tell(void (GameModule::*beat)(Arguments...), Arguments... arguments);
  void Run(Ticks& ticks, float seconds, void (GameModule::*beat)(uint64_t));
  void TryToStartScripts();
  void StartScripts();
  void FollowAccount();

  engine::RoutineHandle start_;  // of the scripts
  Ticks unscaled_, scaled_;
  bool is_paused_ = false;
  engine::Clock::Moment pause_time_ = engine::The<engine::Clock>().Now();
};

}  // namespace pelm

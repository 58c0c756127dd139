#pragma once

#include <set>
#include <string>
#include <vector>

#include "actor/figure/figure_timeline.h"
#include "battle/timeline/ormun_cmt_base.h"
#include "engine/event/event.h"
#include "engine/type/callable.h"

namespace pelm {

enum class PlayTimeLineMode { DEFAULT_MODE, DUNGEON_MODE };  // the latter begins a frame later, and mirrors no camera
void Describe(engine::TypeOf<PlayTimeLineMode>& type);
enum class CameraAnimMode { PLAY, RANDOM, SKIP };  // whether the camera flies along: always, now and then, never
void Describe(engine::TypeOf<CameraAnimMode>& type);

/// Plays an attack, a skill or a walk: the steps that stand in its template, each at its time. docs/battle.md shows how
/// one is written.
///
///     OrmunBattleEngine::PlayTimeLine("Skill_Anchor", &fighter, &enemy);
class OrmunCmtTimeLineCtrl : public FigureTimeline {
 public:
  static inline float FRAME_RATE = 30;  // frames in a second

  // ---- What stands in its template. All times are frames.
  int Length = 30;
  bool IsCanPause = true;  // it pauses with the battle
  bool IsLoop = false;     // it repeats what is between LoopStart and LoopEnd, until StopLoop
  int LoopStart = 0, LoopEnd = 0;
  bool CtrlBgmVolume = false;                        // the music is lower meanwhile
  std::vector<engine::Ref<OrmunCmtBase>> TimeLines;  // the steps; if empty, all on this object and below
  float PersistTime() const { return static_cast<float>(Length) / FRAME_RATE; }  // seconds

  // ---- A run.
  /// With `loop` it begins where its loop does, and unseen.
  void Initialize(engine::SceneObject* owner, engine::SceneObject* target, PlayTimeLineMode mode, bool loop,
                  CameraAnimMode camera_mode);
  void UpdateFrame();  // the clock of all timelines calls it
  void StopLoop() { keeps_looping_ = false; }
  bool IsStopLoop() const { return !keeps_looping_; }
  void Stop(bool force) override;  // and back to its pool
  void Stop() { Stop(false); }
  engine::Callable CompleteCallFunc;  // it has stopped, and may be played again

  void Show(bool show);
  void OnTimelinePause(bool pause);

  engine::Ref<engine::SceneObject> OwnerActor, TargetActor;  // the fighter, and the target, which may be null
  double TimeStartedPlaying = 0;                             // kept for scripts
  bool IsPlaying() const { return is_playing_; }
  int GetCurrentFrame() const { return frame_; }
  CameraAnimMode CameraMode() const { return camera_mode_; }  // chance has decided by now: RANDOM plays
  PlayTimeLineMode PlayMode() const { return mode_; }

  // ---- Its effects.
  void PreloadSync() override;
  std::vector<std::string> GetTimelineSubPrefabList();

  static void Describe(engine::TypeOf<OrmunCmtTimeLineCtrl>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { clock_.End(); }
  void OnDestroy() override;
  bool OnTick(float frameTime) override;

  const std::vector<engine::Ref<OrmunCmtBase>>& Steps();
  template <class Call>
  void ForEachStep(const Call& call, const char* doing = "");
  void StopSteps(bool force);

  std::set<const OrmunCmtBase*> failed_;  // in this run
  int frame_ = 0;
  int run_ = 0;  // counts, so that nobody goes on with a run that is over
  bool is_playing_ = false, is_paused_ = false, keeps_looping_ = true;
  PlayTimeLineMode mode_ = PlayTimeLineMode::DEFAULT_MODE;
  CameraAnimMode camera_mode_ = CameraAnimMode::PLAY;
  engine::Subscription clock_, pause_, stop_;
};

}  // namespace pelm

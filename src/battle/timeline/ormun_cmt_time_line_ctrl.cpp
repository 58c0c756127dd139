/*
 * Plays a timeline by counting frames and telling its steps when to begin, go on and end.
 * Initialize starts a run, UpdateFrame moves it one frame at a time, OnTick passes real seconds to
 * the playing steps, and Stop ends the run and returns the object to its pool. Any step may stop
 * or restart the timeline from inside a call, so run_ changes at such moments and loops compare it
 * to know when to quit. Step times are in seconds, while Length and the loop bounds are in frames.
 */
#include "battle/timeline/ormun_cmt_time_line_ctrl.h"

#include "battle/timeline/battle_signals.h"
#include "battle/timeline/timeline_module.h"
#include "config/visit.h"
#include "engine/base/random.h"
#include "engine/data/format.h"
#include "framework/game_modules.h"
#include "render/audio_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

// ---- A run.

static int FrameAt(float seconds) {
  // At 30 frames a second, a step that starts at 0.5 begins on frame 15.
  return static_cast<int>(engine::RoundEven(seconds * OrmunCmtTimeLineCtrl::FRAME_RATE));
}

static void FadeMusicTo(float part) {
  if (auto* audio = AudioManager::Find()) audio->FadeBGMTo(part, true, {});
}

// Chance is drawn once per run, so that all camera steps of the run agree. A RANDOM that isn't
// skipped stays RANDOM, and the clip step tests only for SKIP.
static CameraAnimMode Decide(CameraAnimMode mode) {
  constexpr int kChance = 20;  // in 99
  const bool skips = mode == CameraAnimMode::RANDOM && The<engine::Random>().Whole(1, 100) > kChance;
  return skips ? CameraAnimMode::SKIP : mode;
}

void OrmunCmtTimeLineCtrl::Initialize(SceneObject* owner, SceneObject* target, PlayTimeLineMode mode, bool loop,
                                      CameraAnimMode camera_mode) {
  // Before owner and target change, since the old steps may still need them to put things back. It
  // also has to precede failed_.clear(), so that failed steps aren't called again for the old run.
  StopSteps(true);  // of a run that is still under way
  failed_.clear();
  PoolCtrl::Initialize(false);
  OwnerActor = owner;
  TargetActor = target;
  mode_ = mode;
  camera_mode_ = Decide(camera_mode);
  frame_ = loop && IsLoop ? LoopStart : 0;
  is_playing_ = keeps_looping_ = true;
  is_paused_ = false;

  auto& battle = OfVisit<BattleSignals>();
  if (IsCanPause) pause_ = battle.on_pause.Subscribe([this](bool pause) { OnTimelinePause(pause); });
  stop_ = battle.on_stop.Subscribe([this] { Stop(); });
  if (CtrlBgmVolume) FadeMusicTo(0.5f);

  // A step may end or restart this run while it begins. The number kept here stops Show from
  // hiding a run that isn't ours.
  const int run = run_;
  ForEachStep([this](OrmunCmtBase& step) { step.Init(*this); }, ".Initialize");
  if (mode != PlayTimeLineMode::DUNGEON_MODE) UpdateFrame();
  if (loop && run == run_) Show(false);
}

// A step plays from its Start frame up to, but not including, its End frame: 0.5 to 1 means frames
// 15 to 29, with the stop on frame 30. If both round to the same frame, it doesn't play.
void OrmunCmtTimeLineCtrl::UpdateFrame() {
  if (!IsInitialized() || !is_playing_ || is_paused_) return;
  const int run = run_, frame = frame_;
  // Endings come before beginnings, so a step that ends on this frame has returned the camera or
  // anything else it took before the next one takes it.
  ForEachStep([&](OrmunCmtBase& step) {
    if (FrameAt(step.End) == frame) step.Stop(false);
  });
  if (run != run_) return;
  // Any frame within the span will do, not just the first. So a run that begins at LoopStart picks
  // up steps that started earlier, and a step whose CanBegin said no is tried again on the next
  // frame.
  ForEachStep([&](OrmunCmtBase& step) {
    if (FrameAt(step.Start) <= frame && frame < FrameAt(step.End) && !step.IsPlaying()) step.Play();
  });
  if (run != run_) return;
  if (frame >= Length) return Stop();
  // With LoopStart 10 and LoopEnd 20, frame 20 is followed by 10, or by 21 after StopLoop. A
  // LoopEnd at or beyond Length has no effect, because the run has stopped by then.
  frame_ = std::min(Length, IsLoop && keeps_looping_ && frame >= LoopEnd ? LoopStart : frame + 1);
}

bool OrmunCmtTimeLineCtrl::OnTick(float frameTime) {
  if (!PoolCtrl::OnTick(frameTime)) return false;
  if (!is_playing_ || is_paused_) return true;
  ForEachStep([&](OrmunCmtBase& step) {
    if (step.IsPlaying()) step.Go(frameTime);
  });
  return true;
}

// Only the first call in a run gets through. The signals are dropped before the steps end, and the
// object is released before the callback runs, so the callback may start it again. A copy of the
// callback is called, because it may replace CompleteCallFunc meanwhile.
void OrmunCmtTimeLineCtrl::Stop(bool force) {
  if (!std::exchange(is_playing_, false)) return;
  pause_.End();
  stop_.End();
  StopSteps(force);
  if (CtrlBgmVolume) FadeMusicTo(1);
  PoolCtrl::Release();
  if (const auto complete = CompleteCallFunc) complete();
}

void OrmunCmtTimeLineCtrl::StopSteps(bool force) {
  // Changed first, so that a ForEachStep further up the call stack ends after its present step.
  ++run_;
  ForEachStep([&](OrmunCmtBase& step) {
    if (step.IsPlaying()) step.Stop(force);
  });
}

void OrmunCmtTimeLineCtrl::Show(bool show) {
  ForEachStep([&](OrmunCmtBase& step) {
    if (step.IsPlaying()) step.Show(show);
  });
}

void OrmunCmtTimeLineCtrl::OnTimelinePause(bool pause) {
  // A repeated signal is ignored. While paused, neither UpdateFrame nor OnTick gets to the steps.
  if (std::exchange(is_paused_, pause) == pause) return;
  ForEachStep([&](OrmunCmtBase& step) {
    if (step.IsPlaying()) step.Pause(pause);
  });
}

// ---- Its steps.

const std::vector<engine::Ref<OrmunCmtBase>>& OrmunCmtTimeLineCtrl::Steps() {
  // Looked up on first use and then kept, so steps added below the object later aren't found.
  if (TimeLines.empty()) {
    for (OrmunCmtBase* step : object().AllBelow<OrmunCmtBase>(true)) TimeLines.emplace_back(step);
  }
  return TimeLines;
}

/// Calls for one after the other, until the run is over. One that fails is logged, and left out from then on.
template <class Call>
void OrmunCmtTimeLineCtrl::ForEachStep(const Call& call, const char* doing) {
  const int run = run_;
  for (size_t i = 0; i < Steps().size() && run == run_; ++i) {
    OrmunCmtBase* step = TimeLines[i].Get();
    if (!step || failed_.contains(step)) continue;
    try {
      call(*step);
    } catch (...) {
      The<engine::Log>().Exception(engine::Format("[OrmunCmtTimeLineCtrl{0}]{1} error", doing, object().name).c_str());
      failed_.insert(step);
      // Ended right here, because StopSteps will pass over a failed step. The guard keeps a second
      // exception from breaking off the loop.
      if (step->IsPlaying()) engine::Guard("Ending a step", [&] { step->Stop(true); });
    }
  }
}

void OrmunCmtTimeLineCtrl::PreloadSync() {
  ForEachStep([](OrmunCmtBase& step) { step.PreloadSync(); });
}

std::vector<std::string> OrmunCmtTimeLineCtrl::GetTimelineSubPrefabList() {
  std::vector<std::string> names;
  ForEachStep([&](const OrmunCmtBase& step) {
    if (std::string name = step.GetPrefabName(); !name.empty()) names.push_back(std::move(name));
  });
  return names;
}

// ---- Its life in the pool.

void OrmunCmtTimeLineCtrl::OnEnable() {
  if (auto* module = The<GameModules>().Get<TimelineModule>())
    clock_ = module->on_frame.Subscribe([this] { UpdateFrame(); });
}

void OrmunCmtTimeLineCtrl::OnDestroy() {
  // Must come before Stop, which calls PoolCtrl::Release. CompleteCallFunc is still called for a
  // run that is cut short this way.
  SetReleaseFunc([](SceneObject&) {});  // there is no way back
  Stop(true);
}

// ---- Scripts.

void Describe(engine::TypeOf<PlayTimeLineMode>& type) { type.ForScripts().AllConstants(); }

void Describe(engine::TypeOf<CameraAnimMode>& type) { type.ForScripts().AllConstants(); }

void OrmunCmtTimeLineCtrl::Describe(engine::TypeOf<OrmunCmtTimeLineCtrl>& type) {
  using Self = OrmunCmtTimeLineCtrl;
  type.Base<PoolCtrl>()
      .ForScripts()
      .StaticField<&Self::FRAME_RATE>()
      .Field<&Self::Length>()
      .Field<&Self::IsCanPause>()
      .Field<&Self::IsLoop>()
      .Field<&Self::LoopStart>()
      .Field<&Self::LoopEnd>()
      .Field<&Self::CtrlBgmVolume>()
      .Field<&Self::TimeLines>()
      .Computed("PersistTime", &Self::PersistTime);

  // Stop is entered twice, so that scripts may leave out the argument.
  type.Method<&Self::Initialize>()
      .Method<&Self::UpdateFrame>()
      .Method<&Self::StopLoop>()
      .Method<&Self::IsStopLoop>()
      .Method("Stop", [](Self& self) { self.Stop(); })
      .Method("Stop", [](Self& self, bool force) { self.Stop(force); })
      .Field<&Self::CompleteCallFunc>()
      .Method<&Self::Show>()
      .Field<&Self::OwnerActor>()
      .Field<&Self::TargetActor>()
      .Field<&Self::TimeStartedPlaying>()
      .Method<&Self::IsPlaying>()
      .Method<&Self::GetCurrentFrame>()
      .Computed("CameraMode", &Self::CameraMode)
      .Computed("PlayMode", &Self::PlayMode);
}

}  // namespace pelm

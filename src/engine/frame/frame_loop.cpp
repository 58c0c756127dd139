#include "engine/frame/frame_loop.h"

#include "engine/animation/animated.h"
#include "engine/audio/sounds.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/frame/main_thread.h"
#include "engine/input/gestures.h"
#include "engine/input/input.h"
#include "engine/input/pointers.h"
#include "engine/navigation/navigation.h"
#include "engine/object/life_cycle.h"
#include "engine/physics/physics.h"
#include "engine/scene/scenes.h"
#include "engine/tween/tween.h"

namespace engine {

void FrameLoop::Step(float seconds) {
  auto& life = The<LifeCycle>();
  auto& routines = The<Routines>();

  The<Clock>().Advance(seconds);
  ReportEvents();
  The<MainThread>().RunPosted();
  Call(Phase::Input);  // windows and tools report what the person did
  The<Input>().Update();
  The<Gestures>().FollowFingers();
  The<Pointers>().Update();
  The<Gestures>().Tell();
  life.Start();
  The<Navigation>().Walk(The<Clock>().FrameTime());
  RunFixedSteps();
  The<Tweens>().Advance();
  life.Update();
  routines.Resume();
  The<Animations>().Advance(The<Clock>().FrameTime());
  life.LateUpdate();
  Call(Phase::LateTick);
  The<Sounds>().Advance(The<Clock>().UnscaledFrameTime());
  Call(Phase::Layout);
  Call(Phase::Draw);
  routines.ResumeEndOfFrame();
  life.DestroyDoomed();
  The<Scenes>().LoadRequested();
  if (has_quit_) The<MainThread>().RunPosted();  // there is no next frame
}

void FrameLoop::Call(Phase phase) {
  for (size_t i = 0; i < calls_.size(); ++i) {
    if (calls_[i].first == phase) Guard("A part of the frame", calls_[i].second);
  }
}

void FrameLoop::RunFixedSteps() {
  constexpr int kMost = 20;  // a long frame isn't made longer by the steps that it missed
  const Clock& clock = The<Clock>();
  for (int steps = 0; fixed_time_ + clock.FixedStep() <= clock.Time(); ++steps) {
    if (steps == kMost) {
      fixed_time_ = clock.Time();
      break;
    }
    fixed_time_ += clock.FixedStep();
    The<LifeCycle>().FixedUpdate();
    The<Physics>().TellTriggers();
    Call(Phase::FixedStep);
  }
}

void FrameLoop::ReportEvents() {
  for (Event event : std::exchange(events_, {})) {
    std::vector<Ref<Behaviour>> all;
    for (Behaviour* behaviour : The<Scenes>().FindAll<Behaviour>()) all.emplace_back(behaviour);
    for (const Ref<Behaviour>& behaviour : all) {
      if (!behaviour) continue;
      Guard("An application event", [&] {
        if (event == Event::Quit)
          behaviour->OnQuit();
        else
          behaviour->OnPause(event == Event::Pause);
      });
    }
    has_quit_ |= event == Event::Quit;
  }
}

}  // namespace engine

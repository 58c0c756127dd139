/*
 * Runs one frame as a fixed order of steps across the engine's services, with room in between for
 * calls that others hook into a phase. Input is gathered before components are updated, updates
 * come before drawing, and destroying objects and loading scenes wait until after it. Step drives
 * it all; RunFixedSteps and ReportEvents are steps of it, and the latter sets has_quit_, which
 * Step reads at its end.
 */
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

/// Every step is guarded: one that fails costs a line in the log, and the others are made all the same.
template <class Service, class... Parameters>
static void Do(const char* step, void (Service::*call)(Parameters...), std::type_identity_t<Parameters>... arguments) {
  // Parameters come from the method alone, for type_identity_t keeps the arguments out of
  // deduction; they convert as in a plain call.
  Guard(step, [&] { (The<Service>().*call)(arguments...); });
}

void FrameLoop::Step(float seconds) {
  const Clock& clock = The<Clock>();
  Do("The clock", &Clock::Advance, seconds);
  Do("Telling of a pause or the end", &FrameLoop::ReportEvents);
  Do("Results of other threads", &MainThread::RunPosted);
  Call(Phase::Input);  // windows and tools report what the person did
  Do("Input", &Input::Update);
  Do("Gestures", &Gestures::FollowFingers);
  Do("Pointers", &Pointers::Update);
  Do("Gestures", &Gestures::Tell);
  Do("Starting components", &LifeCycle::Start);
  Do("Walking", &Navigation::Walk, clock.FrameTime());
  Do("Fixed steps", &FrameLoop::RunFixedSteps);
  Do("Tweens", &Tweens::Advance);
  Do("Updates", &LifeCycle::Update);
  Do("Routines", &Routines::Resume);
  Do("Animations", &Animations::Advance, clock.FrameTime());
  Do("Late updates", &LifeCycle::LateUpdate);
  Call(Phase::LateTick);
  Do("Sounds", &Sounds::Advance, clock.UnscaledFrameTime());
  Call(Phase::Layout);
  Call(Phase::Draw);
  Do("Routines at the end of a frame", &Routines::ResumeEndOfFrame);
  Do("Destroying objects", &LifeCycle::DestroyDoomed);
  Do("Loading scenes", &Scenes::LoadRequested);
  if (has_quit_) Do("Results of other threads", &MainThread::RunPosted);  // there is no next frame
}

void FrameLoop::Call(Phase phase) {
  // By index with the size read anew, so calls appended during the pass are reached in it too.
  for (size_t i = 0; i < calls_.size(); ++i) {
    if (calls_[i].first == phase) Guard("A part of the frame", calls_[i].second);
  }
}

void FrameLoop::RunFixedSteps() {
  constexpr int kMost = 20;  // a long frame isn't made longer by the steps that it missed
  for (int steps = 0; steps < kMost; ++steps) {
    if (!The<Clock>().BeginFixedStep()) return;
    The<LifeCycle>().FixedUpdate();
    The<Physics>().TellTriggers();
    Call(Phase::FixedStep);
  }
  // Reached after 20 steps even if no more are due. With 50 due, 20 are made and the other 30 are
  // given up.
  The<Clock>().SkipFixedSteps();
}

void FrameLoop::ReportEvents() {
  // The list is emptied first, so an event that a handler adds waits for the next frame.
  for (Event event : std::exchange(events_, {})) {
    // Held as Ref because a handler may destroy behaviours that are still to be told; those then
    // test false and are passed over.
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

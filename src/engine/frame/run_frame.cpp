/*
 * Takes the engine through one frame by calling its services in a fixed order. The clock moves on
 * first, so that the later steps read the times of this frame. Results of other threads and input
 * come next, and gestures and pointers pass the input on before components start, walk and update.
 * Sound, layout and drawing follow the late updates; destroying objects and loading scenes wait
 * until the end.
 */
#include "engine/frame/run_frame.h"

#include "engine/animation/animated.h"
#include "engine/audio/sounds.h"
#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/base/main_thread.h"
#include "engine/input/gestures.h"
#include "engine/input/input.h"
#include "engine/input/pointers.h"
#include "engine/navigation/navigation.h"
#include "engine/object/life_cycle.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_files.h"
#include "engine/tween/tween.h"

namespace engine {

/// Every step is guarded: one that fails costs a line in the log, and the others are made all the same.
template <class Service, class... Parameters>
static void Do(const char* step, void (Service::*call)(Parameters...), std::type_identity_t<Parameters>... arguments) {
  Guard(step, [&] { (The<Service>().*call)(arguments...); });
}

static void ReportEvents() {
  The<FrameLoop>().ReportEvents([](FrameLoop::Event event) {
    if (event == FrameLoop::Event::Quit)
      The<LifeCycle>().TellQuit();
    else
      The<LifeCycle>().TellPaused(event == FrameLoop::Event::Pause);
  });
}

static void RunFixedSteps() {
  constexpr int kMost = 20;  // a long frame isn't made longer by the steps that it missed
  // With 3 steps due, the fourth BeginFixedStep says no and the function returns. With 25 due, 20
  // are made and the clock is told to skip the rest.
  for (int steps = 0; steps < kMost; ++steps) {
    if (!The<Clock>().BeginFixedStep()) return;
    The<LifeCycle>().FixedUpdate();
    The<Physics>().TellTriggers();
    The<FrameLoop>().Call(FrameLoop::Phase::FixedStep);
  }
  The<Clock>().SkipFixedSteps();
}

void RunFrame(float seconds) {
  using Phase = FrameLoop::Phase;
  FrameLoop& loop = The<FrameLoop>();
  const Clock& clock = The<Clock>();
  Do("The clock", &Clock::Advance, seconds, loop.IsPaused());
  Guard("Telling of a pause or the end", ReportEvents);
  Do("Results of other threads", &MainThread::RunPosted);
  loop.Call(Phase::Input);  // windows and tools report what the person did
  // The Input phase has just queued its reports, and this turns them into the state of the frame.
  // Made before that phase, it would leave them waiting for another frame.
  Do("Input", &Input::Update);
  Do("Gestures", &Gestures::FollowFingers);
  Do("Pointers", &Pointers::Update);
  Do("Gestures", &Gestures::Tell);
  Do("Starting components", &LifeCycle::Start);
  Do("Walking", &Navigation::Walk, clock.FrameTime());
  Guard("Fixed steps", RunFixedSteps);
  Do("Tweens", &Tweens::Advance);
  Do("Updates", &LifeCycle::Update);
  Do("Routines", &Routines::Resume);
  Do("Animations", &Animations::Advance, clock.FrameTime());
  Do("Late updates", &LifeCycle::LateUpdate);
  loop.Call(Phase::LateTick);
  if (!loop.IsPaused()) Do("Sounds", &Sounds::Advance, clock.UnscaledFrameTime());
  loop.Call(Phase::Sound);
  // A paused frame is neither laid out nor drawn, while the steps around this are still made.
  if (!loop.IsPaused()) {
    loop.Call(Phase::Layout);
    loop.Call(Phase::Draw);
  }
  Do("Routines at the end of a frame", &Routines::ResumeEndOfFrame);
  Do("Destroying objects", &LifeCycle::EndFrame);
  Do("Loading scenes", &SceneFiles::LoadRequested);
  if (loop.HasQuit()) Do("Results of other threads", &MainThread::RunPosted);  // there is no next frame
}

}  // namespace engine

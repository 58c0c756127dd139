// What it costs to go from one scene to another, against a frame in which all is painted anew.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "bench/all_cores.h"
#include "bench/bound.h"
#include "bench/sample.h"

#include "actor/camera/camera_module.h"
#include "config/client/app_const.h"
#include "engine/draw/painter.h"
#include "engine/frame/run_frame.h"
#include "framework/game_modules.h"
#include "scene/scheduler/scene_scheduler_native.h"

namespace {

using engine::The;

enum Place { kNowhere = 0, kTown = 1, kBeach = 2 };
Place here = kNowhere;

pelm::SceneSchedulerCore& Scheduler() { return pelm::SceneSchedulerNative::Instance()->Core(); }

void Frame() {
  engine::RunFrame(1 / 60.0f);
  The<engine::Painter>().PaintScreen();
}

void Go(Place place) {
  if (here == place) return;
  Scheduler().Goto(here = place);
  while (Scheduler().IsBusy()) Frame();
}

void ForgetPlaces() {
  Scheduler().Clear();
  here = kNowhere;
  Scheduler().NeedLoading = false;
  Scheduler().AddScene(kTown, "Town");
  Scheduler().AddScene(kBeach, "Beach");
}

void Start() {
  [[maybe_unused]] static const bool once = [] {
    bench::StartSample("scenes");
    pelm::AppFacade::Instance().AddManager<pelm::SceneSchedulerNative>("SceneScheduler");
    ForgetPlaces();
    return true;
  }();
  Go(kBeach);
  Go(kTown);
}

/// In the town, whose camera goes to and fro.
void AFrameInWhichAllMoves(benchmark::State& state) {
  Start();
  float step = 0.05f;
  bench::OnAllCores(state, [&] {
    auto& camera = pelm::Module<pelm::CameraModule>();
    camera.SetPos(camera.Pos() + engine::Vector3(step = -step, 0, 0));
    Frame();
  });
}
BENCHMARK(AFrameInWhichAllMoves)->Unit(benchmark::kMillisecond)->UseManualTime();

/// Both are loaded.
void ThereAndBackAgain(benchmark::State& state) {
  Start();
  bench::OnAllCores(state, [] {
    for (const Place place : {kBeach, kTown}) {
      Go(place);
      Frame();
    }
  });
}
BENCHMARK(ThereAndBackAgain)->Unit(benchmark::kMillisecond)->UseManualTime();

/// Of the frame's own thread, which the player waits for. Without painting.
double SecondsOfAFrame() {
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
  };
  const double start = now();
  engine::RunFrame(1 / 60.0f);
  return now() - start;
}

/// Neither the town nor the people in it have been loaded.
void TheLongestFrameOnTheWayToANewPlace(benchmark::State& state) {
  Start();
  auto& bundles = *pelm::AssetBundleModule::GetInst();
  const std::string people[] = {"mira", "bram", "pip"};
  for (auto _ : state) {
    ForgetPlaces();
    Go(kBeach);
    double longest = 0;
    for (const std::string& name : people) bundles.LoadPrefabAsync(name, {});
    for (Scheduler().Goto(here = kTown); Scheduler().IsBusy();) longest = std::max(longest, SecondsOfAFrame());
    for (const std::string& name : people) bundles.RemoveAssetBundle(name + pelm::AppConst::ExtName);
    state.SetIterationTime(longest);
  }
}
BENCHMARK(TheLongestFrameOnTheWayToANewPlace)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

// Each way takes less than two frames.
const bench::Bound kThereAndBackAgain("ThereAndBackAgain", 4, "AFrameInWhichAllMoves");
// A player who sees no hitch on a walk sees none on arriving either.
const bench::Bound kNewPlace("TheLongestFrameOnTheWayToANewPlace", 0.6, "AFrameInWhichAllMoves");

}  // namespace

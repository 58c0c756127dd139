// What it costs to go from one scene to another when both are loaded, against a frame in which all is painted anew.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "bench/sample.h"

#include "actor/camera/camera_module.h"
#include "engine/draw/painter.h"
#include "engine/frame/run_frame.h"
#include "framework/game_modules.h"
#include "scene/scheduler/scene_scheduler_native.h"

namespace {

using engine::The;

enum Place { kTown = 1, kBeach = 2 };

void Frame() {
  engine::RunFrame(1 / 60.0f);
  The<engine::Painter>().PaintScreen();
}

void Go(Place place) {
  static Place now{};
  pelm::SceneSchedulerCore& core = pelm::SceneSchedulerNative::Instance()->Core();
  if (now == place) return;
  core.Goto(now = place);
  while (core.IsBusy()) Frame();
}

void Start() {
  static const bool once = [] {
    bench::StartSample("scenes");
    pelm::AppFacade::Instance().AddManager<pelm::SceneSchedulerNative>("SceneScheduler");
    pelm::SceneSchedulerCore& core = pelm::SceneSchedulerNative::Instance()->Core();
    core.NeedLoading = false;
    core.AddScene(kTown, "Town");
    core.AddScene(kBeach, "Beach");
    Go(kBeach);
    Go(kTown);
    return true;
  }();
  benchmark::DoNotOptimize(once);
}

/// In the town, whose camera goes to and fro.
void AFrameInWhichAllMoves(benchmark::State& state) {
  Start();
  Go(kTown);
  float step = 0.05f;
  for (auto _ : state) {
    auto& camera = pelm::Module<pelm::CameraModule>();
    camera.SetPos(camera.Pos() + engine::Vector3(step = -step, 0, 0));
    Frame();
  }
}
BENCHMARK(AFrameInWhichAllMoves)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

void ThereAndBackAgain(benchmark::State& state) {
  Start();
  for (auto _ : state) {
    Go(kBeach);
    Frame();
    Go(kTown);
    Frame();
  }
}
BENCHMARK(ThereAndBackAgain)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

// Each way takes less than two frames.
const bench::Bound kThereAndBackAgain("ThereAndBackAgain", 4, "AFrameInWhichAllMoves");

}  // namespace

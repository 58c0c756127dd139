// What the object layer costs, as ratios against doing the same by hand.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/frame/run_frame.h"
#include "engine/object/life_cycle.h"
#include "engine/object/scenes.h"

namespace {

using engine::SceneObject;
using engine::The;

struct Counter : engine::Behaviour {
  int count = 0;
  void Update() override { ++count; }
};
struct OtherCounter : Counter {  // so that every call is a virtual one for the plain loop too
  void Update() override { count += 2; }
};

std::vector<Counter*> MakeCounters() {
  engine::Scene& scene = The<engine::Scenes>().Active();
  std::vector<Counter*> all;
  // The two classes alternate, which gives 10,000 components whose Update differs from one to the
  // next.
  for (int i = 0; i < 5'000; ++i) {
    all.push_back(&scene.Create("counter").Add<Counter>());
    all.push_back(&scene.Create("counter").Add<OtherCounter>());
  }
  // A frame in which no time passes, so that whatever new components need in their first one is
  // not measured.
  engine::RunFrame(0);
  return all;
}

std::vector<Counter*>& Counters() {
  // Made once and kept: the library may call a benchmark several times, and each further set in
  // the scene would add to the work of LifeCycle::Update.
  static std::vector<Counter*> counters = MakeCounters();
  return counters;
}

void PlainVirtualCalls(benchmark::State& state) {
  const std::vector<Counter*>& all = Counters();
  for (auto _ : state) {
    for (Counter* one : all) one->Update();
  }
}
BENCHMARK(PlainVirtualCalls);

void UpdatesOfActiveComponents(benchmark::State& state) {  // at most 3 times the plain calls
  // The result is not needed here, as the life cycle finds the components by itself. The call
  // makes sure that they exist before the clock starts.
  Counters();
  for (auto _ : state) The<engine::LifeCycle>().Update();
}
BENCHMARK(UpdatesOfActiveComponents);

void FollowingPointers(benchmark::State& state) {
  const std::vector<Counter*>& all = Counters();
  for (auto _ : state) {
    int sum = 0;
    for (Counter* one : all) sum += one->count;
    // Without this the compiler could drop the whole loop, since nobody reads the sum.
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(FollowingPointers);

void FollowingRefs(benchmark::State& state) {  // at most twice the pointers
  // The refs are made from the same counters before the timed loop, so that just following them is
  // compared.
  std::vector<engine::Ref<Counter>> all(Counters().begin(), Counters().end());
  for (auto _ : state) {
    int sum = 0;
    for (const auto& one : all) sum += one->count;
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(FollowingRefs);

/// An event handler of a panel empties its list.
void ClearingAList(benchmark::State& state) {
  SceneObject& list = The<engine::Scenes>().Active().Create("list");
  for (auto _ : state) {
    state.PauseTiming();
    for (int i = 0; i < state.range(0); ++i) list.AddChild("row");
    state.ResumeTiming();
    for (SceneObject* row : list.Children()) row->Destroy();
    // Belongs to the measured time, because the cost of Destroy may fall due at the end of the
    // frame.
    The<engine::LifeCycle>().EndFrame();
  }
  list.DestroyNow();
}
BENCHMARK(ClearingAList)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

// Ten times the rows may take up to 20 times as long. Work that grows with the square of the rows
// would take about 100 times as long and miss this.
const bench::Bound kClearingAList10000("ClearingAList/10000", 20, "ClearingAList/1000");
const bench::Bound kUpdatesOfActiveComponents("UpdatesOfActiveComponents", 3, "PlainVirtualCalls");
const bench::Bound kFollowingRefs("FollowingRefs", 2, "FollowingPointers");

}  // namespace

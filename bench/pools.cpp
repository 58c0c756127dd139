// What a pool takes to get its copies back: for each of them the same, however many there are.

#include <benchmark/benchmark.h>

#include "assets/pools/game_object_pool.h"
#include "bench/bound.h"
#include "engine/object/scenes.h"

namespace {

using engine::kNoRotation;
using engine::kZero;
using engine::SceneObject;

void GiveBack(benchmark::State& state, int count) {
  auto& scene = engine::The<engine::Scenes>().Active();
  SceneObject &arrow = scene.Create("arrow"), &quiver = scene.Create("quiver");
  const auto pool = std::make_shared<pelm::GameObjectPool>("arrows", &arrow, 0, nullptr, false, &quiver);
  // A pass counts as one iteration per copy, so the time is that of a single return, whatever the
  // count.
  while (state.KeepRunningBatch(count)) {
    state.PauseTiming();
    for (int i = 0; i < count; ++i) pool->Spawn(kZero, kNoRotation);
    // Taken while the clock stands. The loop below goes through this variable and not through the
    // pool, which changes with each UnSpawn.
    const auto arrows = pool->GetAllObjects();
    state.ResumeTiming();
    for (const auto& copy : arrows) pool->UnSpawn(*copy);
  }
  // Removes the original and the parent, so that the next call starts without leftovers in the
  // scene.
  arrow.DestroyNow();
  quiver.DestroyNow();
}

void GivingBackAThousand(benchmark::State& state) { GiveBack(state, 1000); }
BENCHMARK(GivingBackAThousand);
void GivingBackEightThousand(benchmark::State& state) { GiveBack(state, 8000); }
BENCHMARK(GivingBackEightThousand);

// Equal cost per copy would give about 1. A search through all copies at each return would give
// about 8, so 3 leaves room for noise and colder caches.
const bench::Bound kGivingBack("GivingBackEightThousand", 3, "GivingBackAThousand");

}  // namespace

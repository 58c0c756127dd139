// What a thousand tweens cost in a frame: at most twice as much as a thousand plain interpolations behind a virtual
// call.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/base/clock.h"
#include "engine/object/life_cycle.h"
#include "engine/object/scenes.h"
#include "ui/tween/transform_tweens.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector3;

constexpr int kCount = 1000;

/// Knows when it began, and nothing else.
struct Interpolation {
  virtual ~Interpolation() = default;
  virtual void Apply(float part) = 0;
  // With a start of 0 and a duration of 1, a `now` of 0.25 gives 0.25, and 1.5 is held at 1.
  void Advance(double now) { Apply(std::clamp(static_cast<float>((now - start) / duration), 0.0f, 1.0f)); }
  double start = 0, duration = 1;
};

// Holds a plain reference, so the object has to outlive it. PlainInterpolations declares its
// movements after the objects, and they are destroyed first.
struct Movement : Interpolation {
  explicit Movement(SceneObject& object) : object(object) {}
  void Apply(float part) override { object.SetLocalPosition(from + (to - from) * part); }
  SceneObject& object;
  Vector3 from{0, 0, 0}, to{1, 2, 3};
};

struct Objects {
  Objects() {
    for (int i = 0; i < kCount; ++i) all.push_back(&The<engine::Scenes>().Active().Create("object"));
  }
  // Without this, each further run of a benchmark would leave another thousand objects in the
  // active scene.
  ~Objects() {
    for (SceneObject* object : all) object->DestroyNow();
    The<engine::LifeCycle>().EndFrame();
  }
  void LookAt() const {
    for (const SceneObject* object : all) benchmark::DoNotOptimize(object->Position());
  }
  std::vector<SceneObject*> all;
};

void PlainInterpolations(benchmark::State& state) {
  Objects objects;
  std::vector<std::unique_ptr<Interpolation>> movements;
  for (SceneObject* object : objects.all) movements.push_back(std::make_unique<Movement>(*object));
  double now = 0;
  for (auto _ : state) {
    // Runs from 0 to a little over 1 and begins again, so the movements don't come to rest at
    // their ends.
    now = now > 1 ? 0 : now + 0.01;
    for (const auto& movement : movements) movement->Advance(now);
    objects.LookAt();
  }
}
BENCHMARK(PlainInterpolations);

void Tweens(benchmark::State& state) {
  Objects objects;
  for (SceneObject* object : objects.all) {
    // Loops for the same reason, between the same two points as Movement.
    pelm::uTweenLocalPosition::Begin(*object, {0, 0, 0}, {1, 2, 3}).style = pelm::uTweener::Style::Loop;
  }
  The<engine::LifeCycle>().Start();
  for (auto _ : state) {
    // Advances the clock by the step that the plain version takes. Only the life cycle is updated,
    // not a whole frame, and both versions read all positions afterwards.
    The<engine::Clock>().Advance(0.01f);
    The<engine::LifeCycle>().Update();
    objects.LookAt();
  }
}
BENCHMARK(Tweens);

const bench::Bound kTweens("Tweens", 2, "PlainInterpolations");

}  // namespace

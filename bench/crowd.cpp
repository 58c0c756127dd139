// What 500 people behind the camera cost while they stand and breathe, compared with asking each where its hand is.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "bench/sample.h"

#include "actor/doll/doll_control.h"
#include "engine/draw/painter.h"
#include "engine/render/camera.h"

namespace {

using engine::SceneObject;
using engine::The;

// Sets up the scene that all three benchmarks share. The people stand in 20 rows of 25, with x
// from -12 to 12 and z from 0 to 19. The camera at z = -10 is turned by 180 degrees, which puts
// them at its back.
struct Crowd {
  Crowd() {
    bench::StartSample("crowd");
    camera = The<engine::Scenes>().Active().Create("Camera");
    camera->Add<engine::Camera>();
    camera->SetPosition({0, 2, -10});
    camera->SetEuler({0, 180, 0});
    for (int i = 0; i < 500; ++i) {
      // Creation is asynchronous, so frames of no duration are run afterwards until the bundles
      // are loaded. The 60 frames after that take up a second of game time before anything is
      // measured.
      dolls.emplace_back(pelm::DollControl::CreateDollAsync({.model = i % 2 ? "Mira" : "Bram",
                                                             .position = {i % 25 - 12, 0, i / 25},
                                                             .type = pelm::DollTypeEnum::OtherPlayer}));
    }
    while (pelm::AssetBundleModule::GetInst()->IsLoadingAB()) engine::RunFrame(0);
    for (int i = 0; i < 60; ++i) Frame();
  }
  static void Frame() {
    // The step is fixed, so a frame advances the game equally far however long it takes to
    // compute.
    engine::RunFrame(1 / 60.0f);
    The<engine::Painter>().PaintScreen();
  }
  engine::Ref<SceneObject> camera;
  std::vector<engine::Ref<pelm::DollControl>> dolls;

  static Crowd& Get() {
    // Each benchmark calls this before its loop, so building the crowd isn't timed, whichever of
    // them runs first.
    static Crowd crowd;
    return crowd;
  }
};

void ACrowdBehindTheCamera(benchmark::State& state) {
  Crowd::Get();
  for (auto _ : state) Crowd::Frame();
}
BENCHMARK(ACrowdBehindTheCamera)->Unit(benchmark::kMicrosecond);

void ACrowdBehindATurningCamera(benchmark::State& state) {
  SceneObject& camera = *Crowd::Get().camera;
  float angle = 0;
  for (auto _ : state) {
    // The camera swings between 170 and 190 degrees. At 0.1 radians a frame, a full swing takes
    // about 63 frames.
    camera.SetEuler({0, 180 + 10 * std::sin(angle += 0.1f), 0});
    Crowd::Frame();
  }
  // The crowd is shared, so the camera is put back for the benchmarks that run later.
  camera.SetEuler({0, 180, 0});
}
BENCHMARK(ACrowdBehindATurningCamera)->Unit(benchmark::kMicrosecond);

void AskingWhereTheirHandsAre(benchmark::State& state) {
  std::vector<SceneObject*> hands;
  // The search by name is done once beforehand, so the loop pays only for the positions.
  for (const auto& doll : Crowd::Get().dolls) hands.push_back(doll->ModelObj()->FindBelow("HandR"));
  for (auto _ : state) {
    // The same frame as in the other benchmarks is part of the time here, so the bounds below
    // compare a frame with that frame plus 500 questions.
    Crowd::Frame();
    for (const SceneObject* hand : hands) benchmark::DoNotOptimize(hand->Position());
  }
}
BENCHMARK(AskingWhereTheirHandsAre)->Unit(benchmark::kMicrosecond);

// If a frame with the questions takes 1,000 microseconds, one without them may take 150.
const bench::Bound kBehindTheCamera("ACrowdBehindTheCamera", 0.15, "AskingWhereTheirHandsAre");
const bench::Bound kBehindATurningCamera("ACrowdBehindATurningCamera", 0.8, "AskingWhereTheirHandsAre");

}  // namespace

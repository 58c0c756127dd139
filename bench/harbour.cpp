// What the sample's harbour costs all cores, as the player sees it: on the way through it, and at rest.

#include <benchmark/benchmark.h>

#include "actor/doll/player_move_controller.h"
#include "assets/resource_manager.h"
#include "bench/all_cores.h"
#include "bench/bound.h"
#include "bench/cairo_canvas.h"
#include "bench/sample.h"
#include "engine/device/device.h"
#include "engine/draw/painter.h"
#include "game/main.h"
#include "scene/town/game_town_scene_control.h"
#include "script/host/lua_manager.h"

namespace {

using engine::The;

void Pass() { engine::RunFrame(1 / 60.0f); }

void PassSeconds(int seconds) {
  for (int i = 0; i < 60 * seconds; ++i) Pass();
}

void Run(const std::string& script) {
  pelm::AppFacade::Instance().GetManager<pelm::LuaManager>("LuaManager")->DoString(script);
}

pelm::GameTownSceneControl& Enter() {
  using Town = pelm::GameTownSceneControl;
  [[maybe_unused]] static const bool once = [] {
    bench::UseSample("harbour");
    pelm::ResourceManager::GetInst().LoadResource(pelm::Main::CreateGameManagerObj);
    while (!pelm::ResourceManager::GetInst().ResourceLoadOk) Pass();
    PassSeconds(1);
    Run("EnterGame.Enter(true)");
    while (!Town::GetInst() || !Town::GetInst()->OwnPlayerObj()) Pass();
    PassSeconds(5);
    return true;
  }();
  return *Town::GetInst();
}

void Frame() {
  Pass();
  The<engine::Painter>().PaintScreen();
}

void WalkingThroughTheHarbour(benchmark::State& state) {  // below 18 ms on an idle machine
  engine::SceneObject& player = *Enter().OwnPlayerObj();
  auto& walker = *player.Get<pelm::PlayerMoveController>();
  float goal = 0;
  bench::OnAllCores(state, [&] {
    if (goal == 0 || std::abs(player.Position().x - goal) < 2) {
      goal = goal > 0 ? -6 : 6;
      bool is_there = false;
      walker.GotoTarget({goal, 0, -2}, true, is_there);
    }
    Frame();
  });
  walker.StopMove();
}
BENCHMARK(WalkingThroughTheHarbour)->Unit(benchmark::kMillisecond)->UseManualTime();

void StandingInTheHarbour(benchmark::State& state) {  // below 3 ms
  Enter();
  PassSeconds(10);  // until the camera rests
  Frame();
  bench::OnAllCores(state, Frame);
}
BENCHMARK(StandingInTheHarbour)->Unit(benchmark::kMillisecond)->UseManualTime();

/// Paints the same view anew each time, since another number of samples changes all that is in it.
void PaintAnew(benchmark::State& state, int samples, int others) {
  Enter();
  int& current = The<engine::Quality>().samples;
  const int usual = current;
  for (auto _ : state) {
    current = others;
    The<engine::Painter>().PaintScreen();
    current = samples;
    const std::clock_t start = std::clock();
    The<engine::Painter>().PaintScreen();
    state.SetIterationTime(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
  }
  current = usual;
}
void PaintingSmoothEdges(benchmark::State& state) { PaintAnew(state, 2, 0); }
BENCHMARK(PaintingSmoothEdges)->Unit(benchmark::kMillisecond)->UseManualTime();
void PaintingJaggedEdges(benchmark::State& state) { PaintAnew(state, 0, 2); }
BENCHMARK(PaintingJaggedEdges)->Unit(benchmark::kMillisecond)->UseManualTime();

/// One picture is stretched over the screen.
void OneFullPictureInCairo(benchmark::State& state) {
  bench::OnCairo(state, 667, 375, [](cairo_t* canvas, cairo_surface_t* picture) {
    cairo_scale(canvas, 2, 2);
    cairo_set_source_surface(canvas, picture, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(canvas), CAIRO_FILTER_BILINEAR);
    cairo_paint(canvas);
  });
}
BENCHMARK(OneFullPictureInCairo)->Unit(benchmark::kMillisecond)->UseManualTime();

constexpr double kSmoothEdges = 1.25;  // what they may cost, as a multiple of the same picture without them
const bench::Bound kPainting("PaintingSmoothEdges", kSmoothEdges, "PaintingJaggedEdges");
const bench::Bound kWalking("WalkingThroughTheHarbour", 9 * kSmoothEdges, "OneFullPictureInCairo");
const bench::Bound kStanding("StandingInTheHarbour", 2, "OneFullPictureInCairo");

}  // namespace

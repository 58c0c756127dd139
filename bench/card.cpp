// What 200,000 moving triangles in 1,000 meshes cost the main thread if a graphics card paints them, and what they cost
// if the CPU does. The driver here throws its work away, so that only the client's own is measured.

#include <benchmark/benchmark.h>

#include <cstdlib>

#include "bench/all_cores.h"
#include "bench/bound.h"
#include "engine/draw/cpu/pixel_painter.h"
#include "engine/draw/gl/gl_painter.h"
#include "engine/draw/live_picture.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "tests/support/gl_context.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector3;

/// 1,000 balls of 200 triangles, which all move in every frame.
class Balls {
 public:
  Balls() {
    SceneObject& eye = The<engine::Scenes>().Active().Create("camera");
    eye.SetPosition({0, 0, -30});
    cameras_.push_back(&eye.Add<engine::Camera>());
    // All the balls share this one mesh. Its 11 rows run from pole to pole in steps of 18 degrees
    // and its 11 columns go once around in steps of 36, so the last column lies on the first: 121
    // corners in all.
    auto ball = std::make_shared<engine::Mesh>();
    for (int row = 0; row <= 10; ++row) {
      for (int column = 0; column <= 10; ++column) {
        Vector3 direction = engine::FromEuler({90.0f - 18 * row, 36.0f * column, 0}) * engine::kForward;
        // The direction has length 1, so it serves as the normal as it is, and half of it gives a
        // ball of radius 0.5.
        ball->vertices.push_back(direction * 0.5f);
        ball->normals.push_back(direction);
      }
    }
    std::vector<int>& triangles = ball->parts.emplace_back();
    // `here` is the corner at row `here / 11` and column `here % 11`. The last column has no
    // neighbour to its right and is skipped, which leaves 10 x 10 squares of two triangles each.
    // The first square gives 0, 11, 12 and 0, 12, 1; the last starts at 108 and reaches corner
    // 120, the final one.
    for (int here = 0; here < 109; ++here) {
      if (here % 11 < 10) triangles.insert(triangles.end(), {here, here + 11, here + 12, here, here + 12, here + 1});
    }
    for (int i = 0; i < 1000; ++i) {
      SceneObject& object = all_.AddChild("ball");
      // Whole-number division makes 25 rows of 40: x runs from -20 to 19 and y from -12 to 12.
      object.SetPosition(Vector3(i % 40 - 20, i / 40 - 12, 0));
      object.Add<engine::MeshRenderer>().mesh = ball;
    }
  }

  const engine::Picture& Move() {
    // The shift alternates between 1 and 0. Moving the parent moves all its children, so no frame
    // finds the balls where the last one left them.
    shift_ = 1 - shift_;
    all_.SetPosition({shift_, 0, 0});
    return *picture_.Look(cameras_, kSize);
  }

  static constexpr engine::Vector2 kSize{1334, 750};

 private:
  SceneObject& all_ = The<engine::Scenes>().Active().Create("balls");
  std::vector<engine::Camera*> cameras_;
  engine::LivePicture picture_{{0, 0, 0, 1}, false};
  float shift_ = 0;
};

Balls& AllBalls() {
  // Built at the first call and then shared by both benchmarks, so the scene holds one set of
  // balls.
  static Balls balls;
  return balls;
}

void ByTheCard(benchmark::State& state) {
  // Mesa looks at this variable when it sets up its driver, so it must be set before the context
  // is made.
  setenv("GALLIUM_NOOP", "true", 1);
  tests::GlContext context;
  if (!context.IsThere()) return state.SkipWithError("there is no OpenGL driver here");
  // Declared after the context, and therefore destroyed before it, while OpenGL can still be
  // called.
  engine::GlPainter card;
  engine::Regions all;
  all.Add({0, 0, 1334, 750});
  for (auto _ : state) card.Paint(AllBalls().Move(), all, nullptr, Balls::kSize);
}
BENCHMARK(ByTheCard)->Unit(benchmark::kMillisecond);

void ByTheCpu(benchmark::State& state) {
  engine::Texture target(1334, 750);
  // The clock in `OnAllCores` counts the CPU time of the whole process, so the work of helping
  // threads is included. It reports its own times, which is why `UseManualTime()` is needed below.
  bench::OnAllCores(state, [&] { engine::PaintPixels(AllBalls().Move(), target); });
}
BENCHMARK(ByTheCpu)->Unit(benchmark::kMillisecond)->UseManualTime();

const bench::Bound kByTheCard("ByTheCard", 0.1, "ByTheCpu");

}  // namespace

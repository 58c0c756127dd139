// What 50 figures cost that run or stand about, and what it costs to bend their surfaces, against the sums alone.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "bench/sample.h"

#include "actor/doll/doll_control.h"
#include "actor/doll/player_move_controller.h"
#include "engine/base/random.h"
#include "engine/draw/painter.h"
#include "engine/frame/run_frame.h"
#include "engine/navigation/ground.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::DollControl;

SceneObject& AddBox(SceneObject& parent, Vector3 position, Vector3 size) {
  SceneObject& box = parent.AddChild("box");
  box.SetPosition(position);
  // The scale alone gives the box its measures; mesh and collider are added without any size of
  // their own.
  box.SetLocalScale(size);
  box.Add<engine::MeshRenderer>().mesh = engine::Mesh::Cube();
  box.Add<engine::BoxCollider>();
  return box;
}

/// A square with some houses around it, and people who run from one corner to the other.
struct Town {
  Town() {
    bench::StartSample("figures");
    engine::Scene& scene = The<engine::Scenes>().Active();
    SceneObject& camera = scene.Create("Camera");
    camera.tag = "MainCamera";
    camera.Add<engine::Camera>().field_of_view = 45;
    camera.SetPosition({0, 9, -20});
    camera.SetEuler({24, 0, 0});
    SceneObject& ground = scene.Create("Ground");
    ground.Add<engine::Ground>();
    // With its middle at -0.5 and a height of 1, the top of the ground lies at y = 0, the height
    // at which `Anywhere()` puts people.
    AddBox(ground, {0, -0.5f, 0}, {40, 1, 40});
    // Six houses stand in a row from x = -17.5 to 17.5, with gaps of 2 between them. Their fronts
    // are at z = 13.5, beyond the 12 that `Anywhere()` can reach, so nobody is placed inside one.
    for (int i = 0; i < 6; ++i) AddBox(ground, {i * 7 - 17.5f, 2.5f, 16}, {5, 5, 5});
    for (int i = 0; i < 50; ++i) {
      dolls.emplace_back(DollControl::CreateDollAsync(
          {.model = i % 2 ? "Mira" : "Bram", .type = pelm::DollTypeEnum::OtherPlayer, .walks = true}));
    }
    while (pelm::AssetBundleModule::GetInst()->IsLoadingAB()) engine::RunFrame(0);
    // This waits for the loading above. Each figure gets a random place before it is sent off, so
    // they start scattered and not in one heap.
    for (const auto& doll : dolls) {
      doll->SetBornPos(Anywhere(), 0);
      auto& walker = doll->object().Add<pelm::PlayerMoveController>();
      // Whoever stops is sent on to another place, which keeps the figures running for as long as
      // the benchmarks need them. The handler holds `this`, which is fine for the one static
      // `Town`.
      walker.StopMoveFunc = [this](auto& self, Vector3, SceneObject*) { Send(self); };
      walker.Init();
      Send(walker);
    }
    for (int i = 0; i < 60; ++i) engine::RunFrame(1 / 60.0f);
  }
  static Vector3 Anywhere() { return {The<engine::Random>().Real(-14, 14), 0, The<engine::Random>().Real(-12, 12)}; }
  void Send(pelm::PlayerMoveController& walker) {
    bool is_there = false;
    // Draws another place for as long as the walker refuses and reports through `is_there` that it
    // is there already. A refusal without that report ends the loop too, so a target that can't be
    // reached doesn't hang it.
    while (!walker.GotoTarget(Anywhere(), true, is_there) && is_there) {
    }
  }
  std::vector<engine::Ref<DollControl>> dolls;

  static Town& Get() {
    // One town serves all the benchmarks here, so each finds the figures as the one before it left
    // them.
    static Town town;
    return town;
  }
};

void AFrameWith50Figures(benchmark::State& state) {  // under 16 ms on 8 idle cores
  Town::Get();
  for (auto _ : state) {
    engine::RunFrame(1 / 60.0f);
    The<engine::Painter>().PaintScreen();
  }
}
// The CPU time is taken for all threads of the process, while real time decides how many
// iterations are run.
BENCHMARK(AFrameWith50Figures)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

void ItsMovementAlone(benchmark::State& state) {
  Town::Get();
  // The same step as in the full frame, without painting. The CPU time reported here is that of
  // the main thread alone, so the two figures can't simply be subtracted.
  for (auto _ : state) engine::RunFrame(1 / 60.0f);
}
BENCHMARK(ItsMovementAlone)->Unit(benchmark::kMillisecond);

engine::SkinnedMeshRenderer& Body() {
  // An odd index, hence a figure made from the model "Mira". Both benchmarks of the surface use
  // it, so they work on the same mesh.
  return *Town::Get().dolls[1]->ModelObj()->GetBelow<engine::SkinnedMeshRenderer>();
}

/// Where the corners of a surface come to, by the way on which each is carried.
template <class WayOf>
void Carry(const engine::Mesh& mesh, const WayOf& way_of) {
  // Static, so that the memory is kept from one call to the next and allocation drops out of the
  // measurement after the first.
  static std::vector<Vector3> vertices, normals;
  vertices.resize(mesh.vertices.size());
  normals.resize(mesh.vertices.size());
  for (size_t i = 0; i < vertices.size(); ++i) {
    const engine::Matrix4 way = way_of(i);
    // The 1 as fourth component lets the shift in the matrix take effect on a position. For the
    // normal, the 3 x 3 part leaves the shift out, since a direction has no place.
    vertices[i] = Vector3(way * engine::Vector4(mesh.vertices[i], 1));
    normals[i] = glm::mat3(way) * mesh.normals[i];
  }
  // Makes the results count as used; otherwise the compiler could drop the sums.
  benchmark::DoNotOptimize(vertices.data());
  benchmark::DoNotOptimize(normals.data());
}

void BendingASurface(benchmark::State& state) {  // as it is done for every frame
  engine::SkinnedMeshRenderer& body = Body();
  for (auto _ : state) {
    // Asked for anew in each pass, so the cost of preparing the bones is part of this benchmark
    // and not of `TheSumsAlone`.
    const auto seen = body.SeenFrom(*engine::Camera::Main());
    Carry(*seen.mesh, [&](size_t i) { return seen.mesh->WayOf(i, seen.bones); });
  }
}
BENCHMARK(BendingASurface);

void TheSumsAlone(benchmark::State& state) {
  const engine::Mesh& mesh = **Body().mesh;
  // Unit matrices will do, because the multiplications and additions are the same whatever the
  // bones hold.
  const std::vector<engine::Matrix4> bones(mesh.bones.size(), engine::Matrix4(1));
  for (auto _ : state) {
    Carry(mesh, [&](size_t i) {
      engine::Matrix4 way(0);
      // A corner hangs on four bones at most, and the first share of 0 ends the sum, so the shares
      // in use must come first. With 0.75, 0.25, 0, 0 two matrices are added up and the third is
      // not looked at.
      for (size_t j = 0; j < 4 && mesh.holds[i].parts[j] > 0; ++j) {
        way += bones[mesh.holds[i].bones[j]] * mesh.holds[i].parts[j];
      }
      return way;
    });
  }
}
BENCHMARK(TheSumsAlone);

/// They still breathe. The last one, for nobody sets out again.
void AFrameWithThemAtRest(benchmark::State& state) {
  for (const auto& doll : Town::Get().dolls) {
    auto* walker = doll->object().Get<pelm::PlayerMoveController>();
    // The handler has to go before the stop. If it were still set, stopping could send the figure
    // off again.
    walker->StopMoveFunc = {};
    walker->StopMove();
  }
  // Half a second of game time for coming to rest, outside the measurement.
  for (int i = 0; i < 30; ++i) engine::RunFrame(1 / 60.0f);
  for (auto _ : state) {
    engine::RunFrame(1 / 60.0f);
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(AFrameWithThemAtRest)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

// The margin of one half covers what `SeenFrom` and `WayOf` need beyond the bare sums.
const bench::Bound kBendingASurface("BendingASurface", 1.5, "TheSumsAlone");

}  // namespace

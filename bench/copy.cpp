// What copying a panel's template costs, as a ratio against building the same by hand: 25 buttons with their labels.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"

namespace {

using engine::SceneObject;

std::unique_ptr<SceneObject> Build() {
  // The tree belongs to the caller and has no parent.
  auto panel = std::make_unique<SceneObject>("Panel");
  engine::Area::On(*panel).SetSize({600, 800});
  for (int i = 0; i < 25; ++i) {
    SceneObject& object = panel->AddChild("Button");
    object.layer = 5;
    auto& image = object.Add<engine::Image>();
    image.SetColor({1, 0.5f, 0, 1});
    image.SetKind(engine::Image::Kind::Sliced);
    image.area().SetAnchors({0, 1}, {1, 1});
    // Each button is a strip 30 high, hung from the upper edge and 10 in from both sides. For `i`
    // = 2 it reaches from -60 to -90; all 25 take 750 of the panel's 800.
    image.area().SetOffsets({10, -30.0f * static_cast<float>(i + 1)}, {-10, -30.0f * static_cast<float>(i)});
    object.Add<engine::Button>().SetTarget(image);
    auto& label = object.AddChild("Label").Add<engine::Text>();
    label.SetText("Set sail");
    // Anchored to opposite corners without any offset, the label fills its button.
    label.area().SetAnchors({0, 0}, {1, 1});
    label.area().SetOffsets({0, 0}, {0, 0});
  }
  return panel;
}

/// Only the making is measured, not the end of what was made.
template <class Make>
void Measure(benchmark::State& state, Make make) {
  constexpr int kBatch = 100;
  std::vector<std::unique_ptr<SceneObject>> made(kBatch);
  // Stopping and starting the clock costs time itself, so it is done once for 100 trees. The
  // library counts each pass as 100 iterations, so the loop below must make exactly `kBatch`
  // trees.
  while (state.KeepRunningBatch(kBatch)) {
    for (auto& tree : made) tree = make();
    state.PauseTiming();
    // Emptying the slots while the clock stands also means that the next assignment has no old
    // tree to destroy within the measured time.
    for (auto& tree : made) tree.reset();
    state.ResumeTiming();
  }
}

void BuildingByHand(benchmark::State& state) { Measure(state, Build); }
BENCHMARK(BuildingByHand);

void CopyingATemplate(benchmark::State& state) {
  auto original = Build();
  // The original is built once, before the clock starts, and has to outlive all the copies that
  // are made of it here.
  Measure(state, [&] { return CopyOf(*original); });
}
BENCHMARK(CopyingATemplate);

const bench::Bound kCopyingATemplate("CopyingATemplate", 3, "BuildingByHand");

}  // namespace

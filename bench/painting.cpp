// What a frame with a panel of 1,000 pictures costs to look at.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/draw/painter.h"
#include "engine/object/scene_object.h"
#include "engine/scene/scenes.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"

namespace {

using engine::Area;
using engine::Image;
using engine::SceneObject;
using engine::The;
using engine::Vector2;

std::shared_ptr<engine::Sprite> MakeSprite(int size) {
  auto texture = std::make_shared<engine::Texture>(size, size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      // The outer two pixels on each side are half transparent: at size 64 these are 0, 1, 62 and
      // 63. Thus a picture needs both blending and plain copying.
      bool is_edge = std::min({x, y, size - 1 - x, size - 1 - y}) < 2;
      texture->Set(x, y, {static_cast<uint8_t>(x * 4), 90, static_cast<uint8_t>(y * 4), uint8_t(is_edge ? 128 : 255)});
    }
  }
  return std::make_shared<engine::Sprite>(texture);
}

SceneObject& AddImage(SceneObject& parent, std::shared_ptr<engine::Sprite> sprite, Vector2 place, Vector2 size) {
  SceneObject& object = parent.AddChild("image");
  object.Add<Image>().SetSprite(std::move(sprite));
  Area::Of(object)->SetAnchoredPosition(place);
  Area::Of(object)->SetSize(size);
  return object;
}

SceneObject& Panel() {
  // Built at the first call and then shared by all three benchmarks, so repeated calls don't pile
  // up more canvases.
  static SceneObject& panel = [&]() -> SceneObject& {
    SceneObject& canvas = The<engine::Scenes>().Active().Create("canvas");
    canvas.Add<engine::Canvas>();
    SceneObject& background = AddImage(canvas, MakeSprite(64), {0, 0}, {1334, 750});
    auto icon = MakeSprite(48);
    // 40 columns and 25 rows around the centre: x runs from -624 to 624 and y from -336 to 336.
    // With steps of 32 by 28 and a size of 30 by 26, a gap of 2 stays between neighbours, so no
    // icon covers another.
    for (int i = 0; i < 1000; ++i) AddImage(background, icon, {i % 40 * 32 - 624, i / 40 * 28 - 336}, {30, 26});
    return background;
  }();
  return panel;
}

void ALookAtWhatIsUnchanged(benchmark::State& state) {  // at most a tenth of the last one
  Panel();
  for (auto _ : state) The<engine::Painter>().PaintScreen();
}
BENCHMARK(ALookAtWhatIsUnchanged)->Unit(benchmark::kMillisecond);

void OneIconChanges(benchmark::State& state) {
  // Child 500 is in column 20 and row 12, at (16, 0), near the middle of the panel.
  Image& icon = *Panel().Child(500).Get<Image>();
  for (float red = 0; auto _ : state) {
    // Red goes 1, 0, 1 and so on, so that the colour differs from the last frame each time.
    // Setting the same one again might count as no change.
    icon.SetColor({red = 1 - red, 1, 1, 1});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(OneIconChanges)->Unit(benchmark::kMillisecond);

void EverythingMoves(benchmark::State& state) {  // well under 16 ms
  for (float shift = 0; auto _ : state) {
    // Moving the background takes its thousand icons along, one unit there and back, so the panel
    // doesn't drift away.
    Panel().SetLocalPosition({shift = 1 - shift, 0, 0});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMillisecond);

const bench::Bound kALookAtWhatIsUnchanged("ALookAtWhatIsUnchanged", 0.1, "EverythingMoves");

}  // namespace

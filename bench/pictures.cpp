// What the screen costs: at rest, when little changes, when much moves, and beside what a library for drawing needs.

#include <benchmark/benchmark.h>

#include "bench/all_cores.h"
#include "bench/bound.h"
#include "bench/cairo_canvas.h"
#include "engine/draw/painter.h"
#include "engine/input/pointers.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/mask.h"
#include "engine/ui/graphics/text.h"

namespace {

using engine::Area;
using engine::Image;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;

/// A scene of its own for each benchmark: what another one left would be painted too.
SceneObject& Fresh(const char* name) {
  static engine::Ref<SceneObject> last;
  // The ref is empty at first, and also when the object has gone in the meantime. The old scene
  // goes before the new one is made, so the two are never painted together.
  if (last) last->DestroyNow();
  SceneObject& object = The<engine::Scenes>().Active().Create(name);
  last = object;
  return object;
}

SceneObject& FreshCanvas() {
  SceneObject& canvas = Fresh("canvas");
  canvas.Add<engine::Canvas>();
  return canvas;
}

std::shared_ptr<engine::Sprite> MakeSprite(int width, int height, uint8_t alpha) {
  auto texture = std::make_shared<engine::Texture>(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      // The cast lets the colour wrap: x = 64 gives 256, which becomes 0, so wide pictures repeat
      // their gradient every 64 pixels.
      texture->Set(x, y, {static_cast<uint8_t>(x * 4), 90, static_cast<uint8_t>(y * 4), alpha});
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

// ---- A list with many rows, of which ten are in view

SceneObject& MakeList(int rows) {
  // The mask cuts off what lies outside of these 600 units, which is the height of ten rows of 60.
  SceneObject& window = AddImage(FreshCanvas(), nullptr, {0, 0}, {500, 600});
  window.Add<engine::Mask>();
  SceneObject& content = window.AddChild("content");
  Area::On(content).SetSize({500, 60.0f * rows});
  auto sprite = MakeSprite(40, 40, 255);
  for (int i = 0; i < rows; ++i) {
    // Row 0 has its centre at 270 and reaches up to 298, just below the upper edge at 300. Row 9
    // is at -270, and row 10 at -330 is already out of view.
    SceneObject& row = AddImage(content, nullptr, {0, 270.0f - 60.0f * i}, {480, 56});
    row.Get<Image>()->SetColor({0.9f, 0.9f, 1, 1});
    AddImage(row, sprite, {-200, 0}, {40, 40});
    auto& text = row.AddChild("name").Add<engine::Text>();
    text.SetText("Row " + std::to_string(i));
    text.area().SetSize({300, 30});
  }
  // Paints once ahead of the measurement, so that the loops start from a finished screen and not
  // with the first look at all rows.
  The<engine::Painter>().PaintScreen();
  return content;
}

void RestingList(benchmark::State& state) {
  MakeList(static_cast<int>(state.range(0)));
  for (auto _ : state) The<engine::Painter>().PaintScreen();
}
BENCHMARK(RestingList)->Arg(1000)->Arg(10000);

void OneRowBlinks(benchmark::State& state) {
  // Row 3 lies at 270 - 180 = 90, within the window, so its change has to be painted. A row out of
  // view would measure something else.
  Image& row = *MakeList(static_cast<int>(state.range(0))).Child(3).Get<Image>();
  for (float red = 0; auto _ : state) {
    row.SetColor({red = 1 - red, 1, 1, 1});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(OneRowBlinks)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

void ScrollingList(benchmark::State& state) {
  SceneObject& content = MakeList(static_cast<int>(state.range(0)));
  for (float shift = 0; auto _ : state) {
    // The shift alternates between 7 and 0. Moving the content moves all rows below it, though ten
    // or eleven of them are in view.
    Area::Of(content)->SetAnchoredPosition({0, shift = 7 - shift});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(ScrollingList)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// The least that it takes: each of them moves and is asked where it is now.
void MovingThePlaces(benchmark::State& state) {
  SceneObject& content = MakeList(static_cast<int>(state.range(0)));
  // The row, its picture and its name are three objects, so 10,000 rows give 30,000. They are
  // collected before the loop, to keep walking through the children out of the time.
  std::vector<SceneObject*> all;
  for (SceneObject* row : content.Children()) {
    all.push_back(row);
    for (SceneObject* part : row->Children()) all.push_back(part);
  }
  for (float shift = 0; auto _ : state) {
    Area::Of(content)->SetAnchoredPosition({0, shift = 7 - shift});
    // Asking for the matrix is part of the work, because a place might be computed just when
    // somebody wants it.
    for (const SceneObject* object : all) benchmark::DoNotOptimize(&object->WorldMatrix());
  }
}
BENCHMARK(MovingThePlaces)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

void RestingPointer(benchmark::State& state) {
  MakeList(static_cast<int>(state.range(0)));
  // 667 is half of the 1334 that a full panel is wide here, so the pointer rests over the middle
  // of the list.
  for (auto _ : state) benchmark::DoNotOptimize(The<engine::Pointers>().Under({667, 300}));
}
BENCHMARK(RestingPointer)->Arg(1000)->Arg(10000);

// ---- A panel with a thousand icons

SceneObject& MakePanel() {
  SceneObject& background = AddImage(FreshCanvas(), MakeSprite(64, 64, 255), {0, 0}, {1334, 750});
  // With alpha 128 the background shows through each icon, so both have to be painted there.
  auto icon = MakeSprite(48, 48, 128);
  // Icon 41 is in column 1 and row 1, at (-592, -308). The steps exceed the size by 2, so the
  // icons don't overlap.
  for (int i = 0; i < 1000; ++i) AddImage(background, icon, {i % 40 * 32 - 624, i / 40 * 28 - 336}, {30, 26});
  return background;
}

void ALookAtWhatIsUnchanged(benchmark::State& state) {
  MakePanel();
  for (auto _ : state) The<engine::Painter>().PaintScreen();
}
BENCHMARK(ALookAtWhatIsUnchanged)->Unit(benchmark::kMicrosecond);

void EverythingMoves(benchmark::State& state) {  // well under 16 ms
  SceneObject& panel = MakePanel();
  for (float shift = 0; auto _ : state) {
    panel.SetLocalPosition({shift = 1 - shift, 0, 0});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);

// ---- Parts

void BlinkSquares(benchmark::State& state, int count) {
  SceneObject& canvas = FreshCanvas();
  AddImage(canvas, MakeSprite(64, 64, 255), {0, 0}, {1334, 750});
  std::vector<Image*> squares;
  for (int i = 0; i < count; ++i) {
    // The first square is at (600, 300), the second at (-600, -300), in opposite corners. This has
    // room for two: a third would be at (-1800, -900), outside of the panel.
    squares.push_back(AddImage(canvas, nullptr, {600.0f - 1200 * i, 300.0f - 600 * i}, {20, 20}).Get<Image>());
  }
  for (float red = 0; auto _ : state) {
    // Flipped once for each frame, not for each square, so that all squares change together in
    // every frame.
    red = 1 - red;
    for (Image* square : squares) square->SetColor({red, 1, 1, 1});
    The<engine::Painter>().PaintScreen();
  }
}
void OneSquare(benchmark::State& state) { BlinkSquares(state, 1); }
void TwoSquaresFarApart(benchmark::State& state) { BlinkSquares(state, 2); }
BENCHMARK(OneSquare)->Unit(benchmark::kMicrosecond);
BENCHMARK(TwoSquaresFarApart)->Unit(benchmark::kMicrosecond);

void Repaint(benchmark::State& state) {
  // The painter hands out its screen as const. The reference is kept over all repetitions, so it
  // relies on the painter going on with the same texture.
  engine::Texture& screen = const_cast<engine::Texture&>(The<engine::Painter>().PaintScreen());
  bench::OnAllCores(state, [&] {
    screen.Edit();  // so that all of it is painted anew
    The<engine::Painter>().PaintScreen();
  });
}

void ShowPanels(benchmark::State& state, int count) {
  SceneObject& canvas = FreshCanvas();
  // The pictures are opaque and enlarged twice, from 667 by 375 to 1334 by 750. Each covers the
  // ones before it completely, so the last one alone is seen.
  for (int i = 0; i < count; ++i) AddImage(canvas, MakeSprite(667, 375, 255), {0, 0}, {1334, 750});
  Repaint(state);
}
void OneFullPanel(benchmark::State& state) { ShowPanels(state, 1); }
void SixFullPanels(benchmark::State& state) { ShowPanels(state, 6); }
// With manual time the library takes what is reported through SetIterationTime instead of
// measuring the loop by itself.
BENCHMARK(OneFullPanel)->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK(SixFullPanels)->Unit(benchmark::kMicrosecond)->UseManualTime();

// Shared by both sides, so that the engine and Cairo blend the same number of layers.
constexpr int kPictures = 10;

void SeeThroughPictures(benchmark::State& state) {
  SceneObject& canvas = FreshCanvas();
  auto sprite = MakeSprite(500, 300, 128);
  for (int i = 0; i < kPictures; ++i) AddImage(canvas, sprite, {0, 0}, {1000, 600});
  Repaint(state);
}
BENCHMARK(SeeThroughPictures)->Unit(benchmark::kMicrosecond)->UseManualTime();

void SeeThroughPicturesInCairo(benchmark::State& state) {
  bench::OnCairo(state, 500, 300, [](cairo_t* canvas, cairo_surface_t* picture) {
    cairo_set_source_rgb(canvas, 0, 0, 0);
    cairo_paint(canvas);
    // Centres the picture as the engine does: (1334 - 1000) / 2 = 167 and (750 - 600) / 2 = 75. It
    // comes before the scaling, which would double the offset otherwise.
    cairo_translate(canvas, 167, 75);
    cairo_scale(canvas, 2, 2);
    for (int i = 0; i < kPictures; ++i) {
      cairo_set_source_surface(canvas, picture, 0, 0);
      // Setting a surface as the source makes a new pattern, which forgets the filter of the last
      // one, so this has to be repeated in each round.
      cairo_pattern_set_filter(cairo_get_source(canvas), CAIRO_FILTER_BILINEAR);
      cairo_rectangle(canvas, 0, 0, 500, 300);
      cairo_fill(canvas);
    }
  });
}
BENCHMARK(SeeThroughPicturesInCairo)->Unit(benchmark::kMicrosecond)->UseManualTime();

// ---- A world of balls

SceneObject& MakeWorld(int balls) {
  SceneObject& world = Fresh("world");
  SceneObject& camera = world.AddChild("camera");
  camera.Add<engine::Camera>();
  // The balls begin at z = 0 and further layers lie behind, so the camera looks at the first layer
  // from 30 units away.
  camera.SetPosition({0, 0, -30});
  auto material = std::make_shared<engine::Material>();
  for (int i = 0; i < balls; ++i) {
    SceneObject& ball = world.AddChild("ball");
    // Whole-number divisions make layers of 40 by 25 balls: ball 999 is at (19, 12, 0) and ball
    // 1000 at (-20, -12, 1). With 10,000 there are ten layers, one behind the other.
    ball.SetPosition(Vector3(i % 40 - 20, i / 40 % 25 - 12, i / 1000));
    auto& renderer = ball.Add<engine::MeshRenderer>();
    renderer.mesh = engine::Mesh::Sphere();
    // One material and one mesh serve all balls, so the scenes differ in the number of objects and
    // not in resources.
    renderer.SetSharedMaterial(material);
  }
  The<engine::Painter>().PaintScreen();
  return world;
}

void RestingWorld(benchmark::State& state) {
  MakeWorld(static_cast<int>(state.range(0)));
  for (auto _ : state) The<engine::Painter>().PaintScreen();
}
BENCHMARK(RestingWorld)->Arg(1000)->Arg(10000);

void OneBallMoves(benchmark::State& state) {  // over all others, where nothing else has to be painted again
  // The camera is child 0, so child 500 is the ball with i = 499. It starts in the first layer.
  SceneObject& ball = MakeWorld(static_cast<int>(state.range(0))).Child(500);
  for (float shift = 0; auto _ : state) {
    // The highest row is at y = 12, so at 15 the ball is above the others. The first pass brings
    // it there, and later ones move it by one unit sideways.
    ball.SetPosition({shift = 1 - shift, 15, 0});
    The<engine::Painter>().PaintScreen();
  }
}
BENCHMARK(OneBallMoves)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

// Rest costs nothing, however much there is, and what changes costs the same among more others.
const bench::Bound kALookAtWhatIsUnchanged("ALookAtWhatIsUnchanged", 0.1, "EverythingMoves");
// Names have to be the function and its argument exactly as registered. A bound whose name matches
// no run is skipped without a word.
const bench::Bound kRestingList10000("RestingList/10000", 2, "RestingList/1000");
const bench::Bound kRestingWorld10000("RestingWorld/10000", 2, "RestingWorld/1000");
const bench::Bound kRestingPointer10000("RestingPointer/10000", 2, "RestingPointer/1000");
const bench::Bound kOneRowBlinks10000("OneRowBlinks/10000", 2, "OneRowBlinks/1000");
const bench::Bound kOneBallMoves10000("OneBallMoves/10000", 10, "OneBallMoves/1000");  // their order is found anew
const bench::Bound kScrollingList10000("ScrollingList/10000", 3.8, "MovingThePlaces/10000");  // 3.6 on some machines
// One rectangle around both squares would be about 1220 by 620, against 20 by 20 for each of them.
// This bound notices if such a rectangle is painted anew.
const bench::Bound kTwoSquaresFarApart("TwoSquaresFarApart", 4, "OneSquare");
// Six panels may cost half as much again as one, which fails if the five hidden ones are painted
// in full.
const bench::Bound kSixFullPanels("SixFullPanels", 1.5, "OneFullPanel");
const bench::Bound kSeeThroughPictures("SeeThroughPictures", 2.1, "SeeThroughPicturesInCairo");  // 1.9 on some machines

}  // namespace

// What a frame costs with a panel of 1,000 buttons, when nothing changed and when all of it is laid out anew.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/draw/painter.h"
#include "engine/frame/run_frame.h"
#include "engine/object/scenes.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/layout/line_layout.h"

namespace {

using engine::Area;
using engine::SceneObject;
using engine::The;

/// Spreads its children over all the room that it has.
template <class Line>
SceneObject& AddLine(SceneObject& parent) {
  SceneObject& object = parent.AddChild("line");
  auto& line = object.Add<Line>();
  line.SetSizesWidth(true);
  line.SetSizesHeight(true);
  line.SetFillsWidth(true);
  line.SetFillsHeight(true);
  return object;
}

// Nests a column of 100 rows with 10 buttons each, and every button has a label as its child. A
// change of the panel's size can therefore reach through three levels, down to 1,000 texts.
Area& MakePanel() {
  SceneObject& canvas = The<engine::Scenes>().Active().Create("canvas");
  canvas.Add<engine::Canvas>();
  SceneObject& panel = AddLine<engine::VerticalLayout>(canvas);
  for (int i = 0; i < 100; ++i) {
    SceneObject& row = AddLine<engine::HorizontalLayout>(panel);
    for (int j = 0; j < 10; ++j) {
      SceneObject& button = row.AddChild("button");
      button.Add<engine::Image>();
      button.Add<engine::Button>();
      auto& label = button.AddChild("label").Add<engine::Text>();
      // Anchors at the corners and offsets of zero make the label as large as its button, whatever
      // size the row gives that.
      label.area().SetAnchors({0, 0}, {1, 1});
      label.area().SetOffsets({0, 0}, {0, 0});
      label.SetText("Ok");
    }
  }
  return *panel.Get<Area>();
}

Area& Panel() {
  // Built at the first call and then shared by the four frame benchmarks, so the cost of building
  // it falls outside their loops.
  static Area& panel = MakePanel();
  return panel;
}

void Frame(benchmark::State& state, bool is_changed) {
  Area& panel = Panel();
  float width = 1000;
  for (auto _ : state) {
    // Goes to and fro between two widths: 2001 - 1000 = 1001, then 2001 - 1001 = 1000. So each
    // step sets a size that differs from the last one.
    if (is_changed) panel.SetSize({width = 2001 - width, 700});
    engine::RunFrame(0);
  }
}
void FrameLaidOutAnew(benchmark::State& state) { Frame(state, true); }
void FrameWithoutChange(benchmark::State& state) { Frame(state, false); }  // at most a tenth of the one before
BENCHMARK(FrameLaidOutAnew);
BENCHMARK(FrameWithoutChange);

// The steps of Frame with painting added, so the difference between the two is what painting
// costs.
void PaintedFrame(benchmark::State& state, bool is_changed) {
  Area& panel = Panel();
  float width = 1000;
  for (auto _ : state) {
    if (is_changed) panel.SetSize({width = 2001 - width, 700});
    engine::RunFrame(0);
    benchmark::DoNotOptimize(&The<engine::Painter>().PaintScreen());
  }
}
void PaintedFrameLaidOutAnew(benchmark::State& state) { PaintedFrame(state, true); }
void PaintedFrameWithoutChange(benchmark::State& state) { PaintedFrame(state, false); }
BENCHMARK(PaintedFrameLaidOutAnew);
BENCHMARK(PaintedFrameWithoutChange);

/// A label in a line, which asks for its width and height and then shows it: three boxes, one shaping.
void TextInALineChanges(benchmark::State& state) {
  SceneObject& canvas = The<engine::Scenes>().Active().Create("canvas");
  canvas.Add<engine::Canvas>();
  SceneObject& line = AddLine<engine::VerticalLayout>(canvas);
  auto& label = line.AddChild("label").Add<engine::Text>();
  // The number runs from 1 to 99 and then to 0, so two steps in a row never have the same text,
  // though it comes back after 100 steps.
  for (int i = 0; auto _ : state) {
    label.SetText("There are " + std::to_string(++i % 100) + " ships in the harbour, and more are expected");
    The<engine::Layout>().Run();
    benchmark::DoNotOptimize(&label.Shapes());
  }
  // Takes the canvas away again, so that repeated runs don't add one each to the scene.
  canvas.DestroyNow();
}
BENCHMARK(TextInALineChanges)->Unit(benchmark::kMicrosecond);

// Puts together the same sentence as TextInALineChanges, so that the cost of building the string
// is on both sides of the comparison.
void TextIsShapedOnce(benchmark::State& state) {
  for (int i = 0; auto _ : state) {
    std::string text = "There are " + std::to_string(++i % 100) + " ships in the harbour, and more are expected";
    benchmark::DoNotOptimize(engine::ReadyText(text));
  }
}
BENCHMARK(TextIsShapedOnce)->Unit(benchmark::kMicrosecond);

// If each of the three boxes shaped the text for itself, that alone would cost about 3 times the
// base, which is over the bound of 2.
const bench::Bound kTextInALineChanges("TextInALineChanges", 2, "TextIsShapedOnce");
const bench::Bound kFrameWithoutChange("FrameWithoutChange", 0.1, "FrameLaidOutAnew");
const bench::Bound kPaintedFrameWithoutChange("PaintedFrameWithoutChange", 0.1, "PaintedFrameLaidOutAnew");

}  // namespace

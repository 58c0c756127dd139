/*
 * Draws an image with a gradient on a screen of 100 by 100 and reads back pixels of its middle
 * column, first for red above blue, then after a change to plain green.
 */
#include "render/gradient.h"

#include "engine/draw/painter.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "tests/support/world.h"

namespace {

using engine::Pixel;
using engine::The;

class Gradients : public tests::World {};

TEST_F(Gradients, ColourAnImageFromTopToBottomAndAnewWhenTheyChange) {
  The<engine::Screen>().Resize(100, 100);
  engine::SceneObject& canvas = Make("canvas");
  canvas.Add<engine::Canvas>();
  auto& image = Make("image", &canvas).Add<engine::Image>();
  image.area().SetSize({100, 100});
  auto& gradient = image.object().Add<pelm::Gradient>();
  const auto at = [](int y) { return The<engine::Painter>().PaintScreen().Get(50, y); };
  gradient.SetColors({1, 0, 0, 1}, {0, 0, 1, 1});
  // Rows count from the bottom, so 99 is the top one.
  EXPECT_GT(at(99).r, 250);
  EXPECT_GT(at(0).b, 250);
  gradient.SetColors({0, 1, 0, 1}, {0, 1, 0, 1});
  EXPECT_EQ(at(50), (Pixel{0, 255, 0, 255}));
}

}  // namespace

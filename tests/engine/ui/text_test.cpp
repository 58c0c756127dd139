/*
 * Checks the shapes a text builds: their size, colours, place on the pixel grid, shared textures
 * and added effects. Most tests make a label, ask for its shapes and look at the vertices of all
 * of them in one list. That list keeps the order of drawing, so what lies behind comes first.
 */
#include "engine/ui/graphics/text.h"

#include <set>

#include "engine/material/texture.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/shadow.h"
#include "engine/ui/layout/content_fit.h"
#include "tests/support/world.h"

namespace {

using engine::Color;
using engine::Shape;
using engine::Text;
using engine::Texture;
using engine::Vertex;

class Texts : public tests::World {
 protected:
  Text& MakeText(std::string text) {
    Text& made = Make("label").Add<Text>();
    made.area().SetSize({200, 50});
    made.SetText(std::move(text));
    return made;
  }
  // The scale is the number of screen pixels per unit; positions stay in units.
  static std::vector<Vertex> Vertices(Text& text, float pixels_per_unit = 1) {
    std::vector<Vertex> all;
    for (const Shape& shape : text.Shapes(pixels_per_unit)) {
      all.insert(all.end(), shape.vertices.begin(), shape.vertices.end());
    }
    return all;
  }
};

TEST_F(Texts, AreAsLargeAsTheirContentWhereTheyFitIt) {
  Text& text = MakeText("short");
  auto& fit = text.object().Add<engine::ContentFit>();
  fit.SetWidth(true);
  fit.SetHeight(true);
  Frames();
  float width = text.area().Width(), height = text.area().Height();
  EXPECT_NEAR(width, text.PreferredWidth(), 0.01f);
  text.SetText("short and\nlonger");
  Frames();
  EXPECT_GT(text.area().Width(), width);
  // Two lines are exactly twice as high as one, and the fit follows the new text in the next
  // frame.
  EXPECT_FLOAT_EQ(text.area().Height(), 2 * height);
  EXPECT_EQ(text.LaidOut().Lines().size(), 2u);
}

// Multiplied by the scale, every corner must fall on a whole pixel, or characters would look
// blurred. Rounding may not add up along the line, though: at any scale the width stays within 5
// units of the preferred one.
TEST_F(Texts, StandOnWholePixelsOfAnyScreen) {
  Text& text = MakeText("Sharp 清晰");
  for (float scale : {1.0f, 1.4395f, 0.77f}) {
    float least = INFINITY, most = -INFINITY;
    for (const Vertex& vertex : Vertices(text, scale)) {
      for (float pixel : {vertex.position.x * scale, vertex.position.y * scale}) {
        EXPECT_NEAR(pixel, std::round(pixel), 0.001f) << scale;
      }
      least = std::min(least, vertex.position.x);
      most = std::max(most, vertex.position.x);
    }
    EXPECT_NEAR(most - least, text.PreferredWidth(), 5) << scale;
  }
}

TEST_F(Texts, KeepTheirOwnColorsAndFadeAsAWhole) {
  Text& text = MakeText("a<color=red>b</color>");
  text.SetColor({0, 1, 0, 0.5f});
  std::vector<Vertex> vertices = Vertices(text);
  // Four vertices for each of the two characters; the tags add none. The red of the tag replaces
  // the text's green but keeps its alpha of 0.5.
  ASSERT_EQ(vertices.size(), 8u);
  EXPECT_EQ(vertices.front().color, Color(0, 1, 0, 0.5f));
  EXPECT_EQ(vertices.back().color, Color(1, 0, 0, 0.5f));
}

// After all ten digits have been drawn once, other numbers must use the same textures in the same
// versions. Otherwise a counter that changes in every frame would cause new texture work each
// time.
TEST_F(Texts, ShareThePicturesOfTheirCharacters) {
  Text& text = MakeText("0123456789");
  std::set<std::pair<const Texture*, uint32_t>> versions;
  for (const Shape& shape : text.Shapes()) versions.emplace(shape.texture.get(), shape.texture->Version());
  for (int number : {5, 1234, 987650}) {
    text.SetText(std::to_string(number));
    ASSERT_FALSE(text.Shapes().empty());
    for (const Shape& shape : text.Shapes()) {
      EXPECT_TRUE(versions.contains({shape.texture.get(), shape.texture->Version()})) << number;
    }
  }
}

TEST_F(Texts, HaveOutlinesAndShadowsBehindThem) {
  Text& text = MakeText("x");
  size_t plain = Vertices(text).size();
  auto& shadow = text.object().Add<engine::Shadow>();
  shadow.SetColor({0, 0, 1, 1});
  shadow.SetDistance({3, -2});
  std::vector<Vertex> vertices = Vertices(text);
  // The shadow is a copy of all vertices, put in front of the originals in the list and moved by
  // the distance. The outline then copies the shadow as well, hence more than four times the plain
  // count. Disabled effects add nothing.
  ASSERT_EQ(vertices.size(), 2 * plain);
  EXPECT_EQ(vertices.front().color, Color(0, 0, 1, 1));
  EXPECT_EQ(vertices.front().position - vertices[plain].position, engine::Vector2(3, -2));
  text.object().Add<engine::Outline>();
  EXPECT_GT(Vertices(text).size(), 4 * plain);
  text.object().Get<engine::Outline>()->SetEnabled(false);
  shadow.SetEnabled(false);
  EXPECT_EQ(Vertices(text).size(), plain);
}

TEST_F(Texts, AreCopiedWithTheirStyle) {
  Text& text = MakeText("copy");
  // Values that differ from one another and are set on purpose, so that a field forgotten in
  // copying shows up in the comparison.
  text.EditStyle() = {.size = 31, .bold = true, .align = {1, 0}, .line_spacing = 2, .wrap = false, .best_fit = true};
  Text& copy = *text.object().Copy().Get<Text>();
  EXPECT_EQ(copy.GetText(), "copy");
  EXPECT_EQ(copy.Style(), text.Style());
}

TEST_F(Texts, SayOnceWhatIsBroken) {
  // A lone byte e9 is not valid UTF-8. The warning names the object and must not be repeated when
  // the shapes are built, and the text keeps its bytes unchanged.
  Text& text = MakeText("caf\xe9");
  ExpectLogged("\"label\"");
  Vertices(text);
  EXPECT_TRUE(warnings.empty());
  EXPECT_EQ(text.GetText(), "caf\xe9");
}

}  // namespace

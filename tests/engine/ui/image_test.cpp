/*
 * Checks the triangles that an image builds for its sliced, tiled and filled kinds and for a kept
 * aspect. The sprite is a square of 30 within a texture of 100 x 100, and the area starts at its
 * own origin with 100 x 60, so positions and texture coordinates can be worked out by hand. For
 * filled images, the shape is judged by its covered part and center instead of by single vertices.
 */
#include "engine/ui/graphics/image.h"

#include "engine/ui/area.h"
#include "tests/support/world.h"

namespace {

using engine::Image;
using engine::Shape;
using engine::Vector2;

class Images : public tests::World {
 protected:
  Images() {
    sprite->rect = {10, 20, 30, 30};
    image.SetSprite(sprite);
    image.area().SetPivot({0, 0});
    image.area().SetSize({100, 60});
  }

  /// How much of the area is covered, and where the middle of that lies (0 to 1).
  struct Covered {
    float part = 0;
    Vector2 middle{0, 0};
  };
  // Sums the triangles, weighting the middle of each by its share of the area. Clockwise triangles
  // count as positive and others as negative, so a wrong winding shows as a wrong part. The size
  // of 100 x 60 is fixed here and has to match the constructor.
  Covered Cover() {
    Covered covered;
    for (const Shape& shape : image.Shapes()) {
      for (size_t i = 0; i < shape.indices.size(); i += 3) {
        Vector2 a = shape.vertices[shape.indices[i]].position;
        Vector2 b = shape.vertices[shape.indices[i + 1]].position;
        Vector2 c = shape.vertices[shape.indices[i + 2]].position;
        float part = ((c.x - a.x) * (b.y - a.y) - (b.x - a.x) * (c.y - a.y)) / 2 / (100 * 60);
        covered.part += part;
        covered.middle += part * (a + b + c) / 3.0f / Vector2(100, 60);
      }
    }
    if (covered.part > 0) covered.middle /= covered.part;
    return covered;
  }

  Image& image = Make("image").Add<Image>();
  std::shared_ptr<engine::Sprite> sprite =
      std::make_shared<engine::Sprite>(std::make_shared<engine::Texture>(100, 100));
};

TEST_F(Images, KeepTheBorderOfASlicedSprite) {
  sprite->border = {10, 5, 8, 5};
  image.SetKind(Image::Kind::Sliced);
  const Shape& shape = image.Shapes()[0];
  ASSERT_EQ(shape.vertices.size(), 9 * 4u);
  // Each of the nine pieces has four vertices, and the fifth piece is the middle one.
  const auto& middle = &shape.vertices[4 * 4];
  EXPECT_EQ(middle[0].position, Vector2(10, 5));
  EXPECT_EQ(middle[2].position, Vector2(92, 55));
  // The sprite starts at (10, 20) in the texture, and the border adds 10 and 5: 20 / 100 = 0.2 and
  // 25 / 100 = 0.25.
  EXPECT_EQ(middle[0].uv, Vector2(0.2f, 0.25f));
  EXPECT_LT(glm::distance(middle[2].uv, Vector2(0.32f, 0.45f)), 1e-6f);
  image.area().SetSize({9, 60});  // the ends no longer fit beside each other, so all of them are halved
  // The ends need 10 + 8 = 18 but get 9, so the factor is 0.5, which also turns the lower border
  // of 5 into 2.5.
  EXPECT_EQ(image.Shapes()[0].vertices[2].position, Vector2(5, 2.5f));
}

TEST_F(Images, RepeatATiledSprite) {
  image.SetKind(Image::Kind::Tiled);
  const Shape& shape = image.Shapes()[0];
  // A width of 100 takes three whole tiles and one of 10, and a height of 60 takes two rows.
  ASSERT_EQ(shape.vertices.size(), 4 * 2 * 4u);
  EXPECT_EQ(shape.vertices.back().position, Vector2(100, 30));
  EXPECT_LT(glm::distance(shape.vertices.back().uv, Vector2(0.2f, 0.2f)), 1e-6f) << "a third of the last one";
  image.area().SetSize({1e6f, 1e6f});
  // More than a billion tiles would be needed here, so their number has to be limited.
  EXPECT_LE(image.Shapes()[0].vertices.size(), 300000u);
}

TEST_F(Images, ShowAFilledSpriteInPart) {
  using Fill = Image::Fill;
  // Each row gives the expected center of the covered part. For a quarter turn at half the amount,
  // the area is split along its diagonal, and the center of a triangle lies at thirds.
  struct {
    Fill method;
    int origin;
    bool clockwise;
    float amount;
    Vector2 middle;
  } rows[] = {
      {Fill::Horizontal, 0, true, 0.5f, {0.25f, 0.5f}},     {Fill::Horizontal, 1, true, 0.5f, {0.75f, 0.5f}},
      {Fill::Vertical, 0, true, 0.2f, {0.5f, 0.1f}},        {Fill::Vertical, 1, true, 0.2f, {0.5f, 0.9f}},
      {Fill::Radial360, 2, true, 0.5f, {0.75f, 0.5f}},      {Fill::Radial360, 2, false, 0.5f, {0.25f, 0.5f}},
      {Fill::Radial360, 0, true, 0.25f, {0.25f, 0.25f}},    {Fill::Radial360, 1, true, 1, {0.5f, 0.5f}},
      {Fill::Radial180, 0, true, 0.5f, {0.25f, 0.5f}},      {Fill::Radial180, 1, false, 0.5f, {0.5f, 0.25f}},
      {Fill::Radial90, 0, true, 0.5f, {1 / 3.f, 2 / 3.f}},  {Fill::Radial90, 2, true, 0.5f, {2 / 3.f, 1 / 3.f}},
      {Fill::Radial90, 3, false, 0.5f, {2 / 3.f, 2 / 3.f}},
  };
  image.SetKind(Image::Kind::Filled);
  for (const auto& row : rows) {
    image.SetFillMethod(row.method);
    image.SetFillOrigin(row.origin);
    image.SetFillsClockwise(row.clockwise);
    image.SetFillAmount(row.amount);
    Covered covered = Cover();
    EXPECT_NEAR(covered.part, row.amount, 1e-5f) << &row - rows;
    EXPECT_LT(glm::distance(covered.middle, row.middle), 1e-5f)
        << &row - rows << ": " << covered.middle.x << ", " << covered.middle.y;
  }
  image.SetFillAmount(0);
  // An empty fill gives no shape at all, rather than one without area.
  EXPECT_TRUE(image.Shapes().empty());
}

TEST_F(Images, KeepTheirAspect) {
  image.SetKeepsAspect(true);
  image.area().SetPivot({0.5f, 0});
  const auto& vertices = image.Shapes()[0].vertices;
  // The square sprite is limited by the height of 60, so it is 60 wide and reaches 30 to each side
  // of the pivot.
  EXPECT_EQ(vertices[0].position, Vector2(-30, 0));
  EXPECT_EQ(vertices[2].position, Vector2(30, 60));
  image.TakeSpriteSize();
  EXPECT_EQ(image.area().Size(), Vector2(30, 30));
}

}  // namespace

#include "engine/draw/picture.h"

#include <gtest/gtest.h>

namespace {

using engine::Color;
using engine::Look;
using engine::Matrix4;
using engine::Picture;
using engine::Pixel;
using engine::Region;
using engine::Shape;
using engine::Texture;
using engine::Vector2;
using engine::Vector4;

constexpr Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};
constexpr Pixel kRedPixel{255, 0, 0, 255}, kBluePixel{0, 0, 255, 255}, kBlack{0, 0, 0, 255}, kClear{0, 0, 0, 0};

Shape Quad(float left, float bottom, float width, float height, Color color, std::shared_ptr<Texture> texture = {}) {
  Shape shape;
  shape.texture = std::move(texture);
  float right = left + width, top = bottom + height;
  shape.AddQuad({{left, bottom}, color, {0, 0}}, {{left, top}, color, {0, 1}}, {{right, top}, color, {1, 1}},
                {{right, bottom}, color, {1, 0}});
  return shape;
}

int Count(const Texture& texture, Pixel pixel) { return static_cast<int>(std::ranges::count(texture.Pixels(), pixel)); }

TEST(Picture, NeighboursShareNoPixelAndLeaveNone) {
  // Half-transparent triangles around a point: where two overlap it's darker, and a gap stays black.
  Texture target(100, 100, kBlack);
  Picture picture;
  Shape fan;
  fan.vertices.push_back({{47.3f, 51.9f}, {1, 0, 0, 0.5f}});
  for (int i = 0; i < 13; ++i) {
    float angle = static_cast<float>(i) * 0.483321947f;  // 13 in a full turn
    fan.vertices.push_back({Vector2(50 + 200 * std::cos(angle), 50 + 200 * std::sin(angle)), {1, 0, 0, 0.5f}});
    fan.indices.insert(fan.indices.end(), {0, i + 1, (i + 1) % 13 + 1});
  }
  picture.Add(fan, Matrix4(1));
  picture.Paint(target);
  EXPECT_EQ(Count(target, {128, 0, 0, 255}), 100 * 100);
}

TEST(Picture, ATextureInItsOwnSizeIsCopiedSharply) {
  auto texture = std::make_shared<Texture>(5, 3, Pixel{9, 8, 7, 255});
  texture->Set(0, 0, kRedPixel);
  texture->Set(4, 2, kBluePixel);
  for (float shift : {0.0f, 0.3f, 0.5f, 0.7f}) {
    Texture target(12, 12, kBlack);
    Picture picture;
    picture.Add(Quad(4 + shift, 5 - shift, 5, 3, {}, texture), Matrix4(1));
    picture.Paint(target);
    EXPECT_EQ(Count(target, {9, 8, 7, 255}), 13) << shift;
    EXPECT_EQ(Count(target, kRedPixel), 1) << shift;
    EXPECT_EQ(Count(target, kBluePixel), 1) << shift;
  }
}

TEST(Picture, ScalesSmoothlyAndOnlyWithinTheTexture) {
  auto texture = std::make_shared<Texture>(2, 1, kRedPixel);
  texture->Set(1, 0, {0, 0, 0, 0});  // what is transparent has no say in the colour
  Texture target(8, 1, {255, 0, 0, 255});
  Picture picture;
  picture.Add(Quad(0, 0, 8, 1, {}, texture), Matrix4(1));
  picture.Paint(target);
  EXPECT_EQ(Count(target, kRedPixel), 8);

  picture = {};
  texture->Set(1, 0, kBluePixel);
  picture.Add(Quad(0, 0, 8, 1, {}, texture), Matrix4(1));
  picture.Paint(target);
  EXPECT_EQ(target.Get(0, 0), kRedPixel);
  EXPECT_NEAR(target.Get(3, 0).r, 160, 2);
  EXPECT_NEAR(target.Get(7, 0).b, 255, 2);
}

TEST(Picture, PaintsOnTransparentTargetsWithoutDarkEdges) {
  Texture target(2, 1, kClear);
  Picture picture;
  picture.Add(Quad(0, 0, 1, 1, {1, 0.5f, 0, 0.5f}), Matrix4(1));
  picture.Paint(target);
  EXPECT_EQ(target.Get(0, 0), (Pixel{255, 128, 0, 128}));
  EXPECT_EQ(target.Get(1, 0), kClear);
}

TEST(Picture, ClipsAndMasks) {
  auto mask = std::make_shared<Picture>();
  mask->Add(Quad(0, 0, 3, 10, {1, 1, 1, 1}), Matrix4(1));
  mask->Add(Quad(3, 0, 1, 10, {1, 1, 1, 0.5f}), Matrix4(1));
  Picture picture;
  picture.Clip({2, 0, 10, 5});
  picture.Mask(mask);
  picture.Add(Quad(0, 0, 10, 10, kRed), Matrix4(1));
  Texture target(10, 10, kBlack);
  picture.Paint(target);
  EXPECT_EQ(Count(target, kRedPixel), 5);
  EXPECT_EQ(Count(target, {128, 0, 0, 255}), 5);
  EXPECT_EQ(target.Get(2, 0), kRedPixel);
  EXPECT_EQ(target.Get(2, 5), kBlack);
}

/// A rectangle that leans through depth, from `left` to `right`.
void AddLeaning(Picture& picture, Color color, float left, float right) {
  const Picture::Corner corners[] = {{Vector4(0, 0, left, 1), color, {}},
                                     {Vector4(0, 10, left, 1), color, {}},
                                     {Vector4(10, 10, right, 1), color, {}},
                                     {Vector4(10, 0, right, 1), color, {}}};
  const int indices[] = {0, 1, 2, 0, 2, 3};
  picture.Add(corners, indices, nullptr, {.depth = Look::Depth::TestAndWrite});
}

TEST(Picture, TheNearerPixelWinsWhereSurfacesCross) {
  Picture picture;
  AddLeaning(picture, kRed, 0, 0.5f);
  AddLeaning(picture, kBlue, 0.5f, 0);
  Texture target(10, 10, kBlack);
  picture.Paint(target);
  EXPECT_EQ(Count(target, kRedPixel), 50);
  EXPECT_EQ(target.Get(0, 5), kRedPixel);
  EXPECT_EQ(target.Get(9, 5), kBluePixel);

  picture.ForgetDepth();
  AddLeaning(picture, kRed, 0.9f, 0.9f);
  picture.Paint(target);
  EXPECT_EQ(Count(target, kRedPixel), 100);
}

TEST(Picture, CutsOffWhatIsBehindTheEye) {
  // A floor that runs from far ahead to behind the eye: its near part would turn inside out.
  auto corner = [](float x, float z) {
    return Picture::Corner{Vector4(50 * z + x, 50 * z - 20, z - 0.2f, z), kRed, {}};
  };
  const Picture::Corner corners[] = {corner(-1000, -10), corner(0, 100), corner(1000, -10)};
  const int indices[] = {0, 1, 2};
  Picture picture;
  picture.Add(corners, indices, nullptr, {});
  Texture target(100, 100, kBlack);
  picture.Paint(target);
  EXPECT_EQ(target.Get(50, 0), kRedPixel);
  EXPECT_EQ(target.Get(50, 51), kBlack);  // above the horizon
}

TEST(Picture, FindsThePartThatChanged) {
  auto texture = std::make_shared<Texture>(4, 4, kRedPixel);
  auto draw = [&](float x, Color last) {
    Picture picture;
    picture.Fill({0, 0, 0, 1});
    picture.Add(Quad(x, 10, 4, 4, {}, texture), Matrix4(1));
    picture.Add(Quad(50, 50, 10, 10, last), Matrix4(1));
    return picture;
  };
  Picture before = draw(10, kRed);
  EXPECT_TRUE(draw(10, kRed) == before);
  EXPECT_EQ(draw(10, kBlue).DifferenceTo(before), (Region{50, 50, 60, 60}));
  EXPECT_EQ(draw(20, kRed).DifferenceTo(before), (Region{10, 10, 24, 14}));
  texture->Set(0, 0, kBluePixel);
  Region changed = draw(10, kRed).DifferenceTo(before);
  EXPECT_EQ(changed, (Region{10, 10, 14, 14}));

  // Painting that part alone gives the same as painting all of it.
  Texture whole(64, 64), part(64, 64);
  before.Paint(part);
  draw(10, kRed).Paint(part, changed);
  draw(10, kRed).Paint(whole);
  EXPECT_TRUE(std::ranges::equal(whole.Pixels(), part.Pixels()));
}

}  // namespace

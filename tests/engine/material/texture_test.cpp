#include "engine/material/texture.h"

#include "engine/material/mipmaps.h"
#include "tests/support/world.h"

namespace {

using engine::Pixel;
using engine::RenderTexture;
using engine::Texture;

constexpr Pixel kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255}, kClear{0, 0, 0, 0};

TEST(Texture, GivesTheNearestPixelOutsideAndIgnoresWritesThere) {
  Texture texture(3, 2, kBlue);
  uint32_t version = texture.Version();
  texture.Set(3, 0, kRed);
  EXPECT_EQ(texture.Version(), version);
  texture.Set(2, 1, kRed);
  EXPECT_NE(texture.Version(), version);
  EXPECT_EQ(texture.Get(9, 9), kRed);
  EXPECT_EQ(texture.Get(-1, 9), kBlue);
  EXPECT_THROW(Texture(1 << 20, 1), std::invalid_argument);
}

TEST(Texture, CutsAPartAlsoAcrossItsEdge) {
  Texture texture(4, 4, kBlue);
  texture.Set(3, 3, kRed);
  auto cut = texture.Cut({3, 3, 2, 2});
  EXPECT_EQ(cut->Get(0, 0), kRed);
  EXPECT_EQ(cut->Get(1, 0), kClear);
  cut = texture.Cut({-1, -1, 2, 2});
  EXPECT_EQ(cut->Get(0, 0), kClear);
  EXPECT_EQ(cut->Get(1, 1), kBlue);
  EXPECT_EQ(texture.Cut({9, 0, 2, 2})->Get(0, 0), kClear);
}

TEST(Texture, IsOpaqueInNoPartThatIsNoPlace) {
  Texture texture(20, 20, kBlue);
  texture.Set(0, 0, kClear);
  const float nowhere = std::nanf("");
  EXPECT_TRUE(texture.Levels().IsOpaque({10, 10, 5, 5}));
  for (engine::Rect part : {engine::Rect{nowhere, 10, 5, 5}, {10, nowhere, 5, 5}, {10, 10, nowhere, nowhere}}) {
    EXPECT_FALSE(texture.Levels().IsOpaque(part));
  }
}

class PaintedTexture : public tests::World {};

TEST_F(PaintedTexture, IsThereWhenSomebodyWantsItsPixels) {
  auto paint = [](std::span<Pixel> pixels) { std::ranges::fill(pixels, kRed); };
  Texture texture(4, 2, paint);
  EXPECT_EQ(texture.Size(), engine::Vector2(4, 2));
  texture.Set(1, 1, kBlue);  // over what is painted
  EXPECT_EQ(texture.Get(0, 0), kRed);
  EXPECT_EQ(texture.Levels().At(0).pixels[5], kBlue);
  Texture resized(4, 2, paint);
  resized.Resize(1, 1, kBlue);
  EXPECT_EQ(resized.Get(0, 0), kBlue);
}

TEST_F(PaintedTexture, IsClearIfThatFails) {
  Texture texture(2, 2, [](std::span<Pixel>) { throw std::runtime_error("no paint left"); });
  texture.name = "sky";
  EXPECT_EQ(texture.Get(1, 1), kClear);
  ExpectLogged("The picture sky: no paint left");
}

TEST(RenderTexture, ComesBackFromThePool) {
  auto first = RenderTexture::Take(20, 10);
  auto second = RenderTexture::Take(20, 10);
  EXPECT_NE(first, second);
  RenderTexture::GiveBack(first);
  RenderTexture::GiveBack(first);
  EXPECT_NE(RenderTexture::Take(20, 11), first);
  EXPECT_EQ(RenderTexture::Take(20, 10), first);
  EXPECT_NE(RenderTexture::Take(20, 10), first);
}

}  // namespace

/*
 * Hands lists of items straight to PaintPixels, without a scene, and checks the pixels of the
 * target. A Picture holds items in the order of painting; an item brings a flat shape or a mesh,
 * and its look decides how it treats depth, mixing and edges. Painting may be limited to regions,
 * and DifferenceTo finds the regions in which two pictures differ. Several tests rest on one rule:
 * painting in parts, or solid surfaces in another order, gives the same pixels as painting the
 * whole.
 */
#include "engine/draw/cpu/pixel_painter.h"

#include <gmock/gmock.h>

#include <random>

#include "tests/engine/draw/colors.h"

namespace {

using engine::Color;
using engine::Item;
using engine::Look;
using engine::Matrix4;
using engine::PaintPixels;
using engine::Picture;
using engine::Pixel;
using engine::Region;
using engine::Regions;
using engine::Shape;
using engine::Texture;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// The version is read before the texture is moved into the item, since the pointer is empty
// afterwards. It records the state of the texture at this moment, so a later edit can be told from
// it.
Item Quad(float left, float bottom, float width, float height, Color color, std::shared_ptr<Texture> texture = {}) {
  auto shape = std::make_shared<Shape>();
  shape->AddQuad({left, bottom, width, height}, color);
  uint32_t version = texture ? texture->Version() : 0;
  return {.shape = shape, .texture = std::move(texture), .texture_version = version};
}

int Count(const Texture& texture, Pixel pixel) { return static_cast<int>(std::ranges::count(texture.Pixels(), pixel)); }

TEST(Picture, NeighboursShareNoPixelAndLeaveNone) {
  // Half-transparent triangles around a point: where two overlap it's darker, and a gap stays black.
  Texture target(100, 100, kBlack);
  Picture picture;
  auto fan = std::make_shared<Shape>();
  fan->vertices.push_back({{47.3f, 51.9f}, {1, 0, 0, 0.5f}});
  for (int i = 0; i < 13; ++i) {
    // The rim lies 200 from the middle of a target 100 wide, so the fan covers it to the corners.
    float angle = static_cast<float>(i) * 0.483321947f;  // 13 in a full turn
    fan->vertices.push_back({Vector2(50 + 200 * std::cos(angle), 50 + 200 * std::sin(angle)), {1, 0, 0, 0.5f}});
    // Corner 0 is the centre and the rim has corners 1 to 13. The remainder closes the fan: for i
    // = 12 the triangle is 0, 13, 1.
    fan->indices.insert(fan->indices.end(), {0, i + 1, (i + 1) % 13 + 1});
  }
  picture.Add({.shape = fan});
  PaintPixels(picture, target);
  // One layer of half red over black gives 128. A pixel painted twice would have about 191 and one
  // left out 0, so the full count of 10,000 rules out both.
  EXPECT_EQ(Count(target, {128, 0, 0, 255}), 100 * 100);
}

TEST(Picture, ATextureInItsOwnSizeIsCopiedSharply) {
  auto texture = std::make_shared<Texture>(5, 3, Pixel{9, 8, 7, 255});
  texture->Set(0, 0, kRedPixel);
  texture->Set(4, 2, kBluePixel);
  // Whatever the fraction, the 15 pixels of the texture must land on 15 whole pixels: 13 plain
  // ones and the two marked corners. Any smoothing would mix the colours and lower these counts.
  for (float shift : {0.0f, 0.3f, 0.5f, 0.7f}) {
    Texture target(12, 12, kBlack);
    Picture picture;
    picture.Add(Quad(4 + shift, 5 - shift, 5, 3, {}, texture));
    PaintPixels(picture, target);
    EXPECT_EQ(Count(target, {9, 8, 7, 255}), 13) << shift;
    EXPECT_EQ(Count(target, kRedPixel), 1) << shift;
    EXPECT_EQ(Count(target, kBluePixel), 1) << shift;
  }
}

TEST(Picture, ScalesSmoothlyAndOnlyWithinTheTexture) {
  auto texture = std::make_shared<Texture>(2, 1, kRedPixel);
  texture->Set(1, 0, {0, 0, 0, 0});  // what is transparent has no say in the colour
  // The target is red already. If the black behind the transparent half were mixed in, some of the
  // eight pixels would turn darker.
  Texture target(8, 1, {255, 0, 0, 255});
  Picture picture;
  picture.Add(Quad(0, 0, 8, 1, {}, texture));
  PaintPixels(picture, target);
  EXPECT_EQ(Count(target, kRedPixel), 8);

  picture = {};
  texture->Set(1, 0, kBluePixel);
  picture.Add(Quad(0, 0, 8, 1, {}, texture));
  PaintPixels(picture, target);
  EXPECT_EQ(target.Get(0, 0), kRedPixel);
  // Pixel 3 has its centre at 3.5 / 4 = 0.875 in the texture, between the centres at 0.5 and 1.5.
  // That is 0.375 of the way to blue, so red is 0.625 * 255, about 160. Pixels 0 and 7 lie outside
  // the two centres and keep the pure colours.
  EXPECT_NEAR(target.Get(3, 0).r, 160, 2);
  EXPECT_NEAR(target.Get(7, 0).b, 255, 2);
}

TEST(Picture, PaintsOnTransparentTargetsWithoutDarkEdges) {
  Texture target(2, 1, kClear);
  Picture picture;
  picture.Add(Quad(0, 0, 1, 1, {1, 0.5f, 0, 0.5f}));
  PaintPixels(picture, target);
  // The colour stays at full strength and the half goes into the alpha. Mixing it with the empty
  // target as if that were black would give a red of 128.
  EXPECT_EQ(target.Get(0, 0), (Pixel{255, 128, 0, 128}));
  EXPECT_EQ(target.Get(1, 0), kClear);
}

TEST(Picture, ClipsAndMasks) {
  auto mask = std::make_shared<Picture>();
  mask->Add(Quad(0, 0, 3, 10, {1, 1, 1, 1}));
  mask->Add(Quad(3, 0, 1, 10, {1, 1, 1, 0.5f}));
  Picture picture;
  Item quad = Quad(0, 0, 10, 10, kRed);
  // The clip leaves x from 2 and y below 5; the mask is full up to x = 3 and half up to 4. So
  // column 2 has five red pixels, column 3 five at half strength, and nothing is left beyond.
  quad.clip = {2, 0, 10, 5};
  quad.mask = {mask};
  picture.Add(quad);
  Texture target(10, 10, kBlack);
  PaintPixels(picture, target);
  EXPECT_EQ(Count(target, kRedPixel), 5);
  EXPECT_EQ(Count(target, {128, 0, 0, 255}), 5);
  EXPECT_EQ(target.Get(2, 0), kRedPixel);
  EXPECT_EQ(target.Get(2, 5), kBlack);
}

/// A rectangle that leans through depth, from `left` to `right`.
Item Leaning(Color color, float left, float right) {
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->AddQuad({Vector3(0, 0, left), {0, 10, left}, {10, 10, right}, {10, 0, right}}, {});
  return {.mesh = mesh, .color = color, .look = {.depth = Look::Depth::TestAndWrite}};
}

TEST(Picture, TheNearerPixelWinsWhereSurfacesCross) {
  Picture picture;
  // The lower depth is nearer. Red goes from 0 to 0.5 and blue the other way, so they cross at x =
  // 5 and split the 100 pixels into halves, though blue is painted last.
  picture.Add(Leaning(kRed, 0, 0.5f));
  picture.Add(Leaning(kBlue, 0.5f, 0));
  Texture target(10, 10, kBlack);
  PaintPixels(picture, target);
  EXPECT_EQ(Count(target, kRedPixel), 50);
  EXPECT_EQ(target.Get(0, 5), kRedPixel);
  EXPECT_EQ(target.Get(9, 5), kBluePixel);

  // Once the depths are forgotten, the red surface at 0.9 covers everything, although it is
  // farther away than both others.
  picture.Add({.look = {.depth = Look::Depth::Forget}});
  picture.Add(Leaning(kRed, 0.9f, 0.9f));
  PaintPixels(picture, target);
  EXPECT_EQ(Count(target, kRedPixel), 100);
}

TEST(Picture, SolidSurfacesHideEachOtherInAnyOrder) {
  std::mt19937 chance(1);
  auto random = [&](float most) { return std::uniform_real_distribution<float>(0, most)(chance); };
  auto surface = [&](Color color) {
    auto mesh = std::make_shared<engine::Mesh>();
    for (int i = 0; i < 3; ++i) mesh->vertices.emplace_back(random(300), random(200), random(1));
    mesh->parts = {{0, 1, 2}};
    return Item{.mesh = mesh, .color = color, .look = {.depth = Look::Depth::TestAndWrite}};
  };
  std::vector<Item> solid;
  // An alpha of 1 makes these solid, and depth alone decides between them. The glass mixes with
  // what is already there, so it keeps its place after them when their order is reversed.
  for (int i = 0; i < 50; ++i) solid.push_back(surface({random(1), random(1), random(1), 1}));
  const Item glass = surface({1, 1, 1, 0.3f}), wall = surface(kRed);
  auto paint = [&] {
    Picture picture;
    for (const Item& item : solid) picture.Add(item);
    picture.Add(glass);
    picture.Add(wall);  // may stand behind the glass or before it
    Texture target(300, 200, kBlack);
    PaintPixels(picture, target);
    return std::vector<Pixel>(target.Pixels().begin(), target.Pixels().end());
  };
  const std::vector<Pixel> pixels = paint();
  std::ranges::reverse(solid);
  EXPECT_EQ(pixels, paint());
}

TEST(Picture, SurfacesHaveSmoothEdgesInWholePicturesAndInParts) {
  constexpr float kRadius = 20;
  const Vector2 middle(128.3f, 128.2f);      // where parts meet that different cores paint
  const auto ball = engine::Mesh::Sphere();  // many of its triangles are smaller than a pixel
  Matrix4 to_target(1);
  // Scales the ball by its own extent, so its radius is 20 pixels whatever size the mesh has.
  to_target[0].x = to_target[1].y = kRadius / ball->Extents()[0].high.y;
  to_target[3] = {middle, 0, 1};
  Picture picture;
  // Filling with black and forgetting the depths starts each painting afresh. Without these two
  // items, the repeated paintings into the same two targets would build on earlier ones.
  picture.Add({.color = {0, 0, 0, 1}, .look = {.mix = Look::Mix::Replace}});
  picture.Add({.look = {.depth = Look::Depth::Forget}});
  picture.Add({.mesh = ball, .to_target = to_target, .look = {.depth = Look::Depth::TestAndWrite, .smooth = true}});
  Texture whole(256, 256), pieces(256, 256);
  auto paint_both = [&] {
    PaintPixels(picture, whole);
    // Strips of ten pixels cut through the ball and the boxes at other places than a whole
    // painting does, and no seam may show. The last strip, from 250 to 260, reaches past the
    // target's width of 256.
    for (int x = 0; x < whole.Width(); x += 10) {
      Regions part;
      part.Add({x, 0, x + 10, whole.Height()});
      PaintPixels(picture, pieces, part);
    }
    EXPECT_TRUE(std::ranges::equal(whole.Pixels(), pieces.Pixels()));
  };
  paint_both();
  int wrong = 0;  // some 50 are if each pixel shows either the sphere or what is behind it
  for (int y = 0; y < whole.Height(); ++y) {
    for (int x = 0; x < whole.Width(); ++x) {
      // The distance to the rim gives the share of the pixel that the ball covers: 0.5 with the
      // rim through its centre, 0 or 1 from half a pixel away. Deviations of up to a quarter are
      // allowed.
      const float inside = kRadius - glm::length(Vector2(x + 0.5f, y + 0.5f) - middle);
      wrong += std::abs(whole.Get(x, y).r / 255.0f - std::clamp(inside + 0.5f, 0.0f, 1.0f)) > 0.25f;
    }
  }
  EXPECT_LT(wrong, 5);

  std::minstd_rand dice;  // for boxes that hide each other and pass through each other
  auto number = [&](float least, float most) { return least + (most - least) * (dice() % 1000) / 1000.0f; };
  auto side = [&] { return engine::Vector4(number(-40, 40), number(-40, 40), number(-0.3f, 0.3f), 0); };
  for (int i = 0; i < 200; ++i) {
    const engine::Vector4 place(number(0, 256), number(0, 128), number(-0.3f, 0.3f), 1);
    picture.Add({.mesh = engine::Mesh::Cube(),
                 .to_target = {side(), side(), side(), place},
                 .color = {number(0, 1), number(0, 1), number(0, 1), 1},
                 .look = {.depth = Look::Depth::TestAndWrite, .smooth = true}});
    // Compares after 1, 21, 41 and so on up to 181 boxes, as the picture keeps growing.
    if (i % 20 == 0) paint_both();
  }
}

TEST(Picture, CutsOffWhatIsBehindTheEye) {
  // A floor that runs from far ahead to behind the eye: its near part would turn inside out.
  auto floor = std::make_shared<engine::Mesh>();
  floor->vertices = {{-1000, 0, -10}, {0, 0, 100}, {1000, 0, -10}};
  floor->parts = {{0, 1, 2}};
  Matrix4 to_target(0);  // x + 50 z, 50 z - 20, z - 0.2, z
  to_target[0] = {1, 0, 0, 0};
  // Dividing by the last value, z, puts a point of the floor at height 50 - 20 / z: below 50 for
  // what is ahead, but at 52 for z = -10. Without a cut, the part behind the eye would thus appear
  // above the horizon.
  to_target[2] = {50, 50, 1, 1};
  to_target[3] = {0, -20, -0.2f, 0};
  Picture picture;
  picture.Add({.mesh = floor, .to_target = to_target, .color = kRed});
  Texture target(100, 100, kBlack);
  PaintPixels(picture, target);
  EXPECT_EQ(target.Get(50, 0), kRedPixel);
  EXPECT_EQ(target.Get(50, 51), kBlack);  // above the horizon
}

TEST(Picture, FindsThePartsThatChanged) {
  auto texture = std::make_shared<Texture>(4, 4, kRedPixel);
  const Item ground{.color = {0, 0, 0, 1}, .clip = {0, 0, 300, 300}}, first = Quad(0, 10, 4, 4, {}),
                                                                      second = Quad(250, 250, 10, 10, {});
  // Kept outside the lambda, so that items pass from one drawing to the next and pictures can
  // share them.
  std::shared_ptr<const Item> kept[3];
  auto draw = [&](float x, Color last) {
    Item items[] = {ground, first, second};
    items[1].to_target[3].x = x;
    items[1].texture = texture;
    items[1].texture_version = texture->Version();
    items[2].color = last;
    Picture picture;
    for (int i = 0; i < 3; ++i) {
      // Measuring comes first, because what is kept is const and can't be changed later.
      items[i].Measure();
      Keep(kept[i], items[i]);
      picture.Add(kept[i]);
    }
    return picture;
  };
  auto difference = [](const Picture& a, const Picture& b) {
    Regions all = a.DifferenceTo(b);
    return std::vector<Region>(all.begin(), all.end());
  };
  auto change_to = [&](float x, Color last) {
    Picture before = draw(10, kRed);
    return difference(draw(x, last), before);
  };
  EXPECT_THAT(change_to(10, kRed), IsEmpty());
  EXPECT_THAT(change_to(10, kBlue), ElementsAre(Region{250, 250, 260, 260}));
  // The quad moves from 10..14 to 20..24. Its old place must be cleared and its new one painted,
  // and one region spans both.
  EXPECT_THAT(change_to(20, kRed), ElementsAre(Region{10, 10, 24, 14}));  // two near each other
  EXPECT_THAT(change_to(20, kBlue), SizeIs(2));
  Picture before = draw(10, kRed);
  // The item looks the same but for the version of its texture, and that alone must mark its place
  // as changed.
  texture->Set(0, 0, kBluePixel);
  EXPECT_THAT(difference(draw(10, kRed), before), ElementsAre(Region{10, 10, 14, 14}));

  // What only changes places with another is painted where it lies.
  Picture turned;
  for (int i : {0, 2, 1}) turned.Add(kept[i]);
  EXPECT_THAT(difference(turned, draw(10, kRed)), SizeIs(1));

  // Painting the parts alone gives the same as painting all of it.
  Texture whole(300, 300), part(300, 300);
  PaintPixels(before, part);
  // The regions must hold the old places as well as the new ones. If one were missed, a remnant of
  // the former picture would stay in this target and not in the one painted whole.
  PaintPixels(draw(30, kBlue), part, draw(30, kBlue).DifferenceTo(before));
  PaintPixels(draw(30, kBlue), whole);
  EXPECT_TRUE(std::ranges::equal(whole.Pixels(), part.Pixels()));
}

}  // namespace

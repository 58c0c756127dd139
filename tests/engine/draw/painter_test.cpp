/*
 * Paints small scenes of cameras, cubes, canvases and sprites, and compares pixels of the result
 * with colours worked out by hand. The fixture fixes the geometry behind these numbers: a screen
 * of 200 by 100 pixels whose middle, pixel (100, 50), shows the origin of the world. Many tests
 * change the scene and look again through At(), which paints before it reads, so an expectation
 * shows the scene as it stands at that line. Others count work, by texture versions, painted
 * parts, built graphics or reported moves, and hold that nothing is done without need.
 */
#include "engine/draw/painter.h"

#include <gmock/gmock.h>

#include "engine/animation/clip_player.h"
#include "engine/device/files.h"
#include "engine/material/image_file.h"
#include "engine/object/follower.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/ground_shadows.h"
#include "engine/render/light.h"
#include "engine/render/screen.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/render/sky.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/mask.h"
#include "engine/ui/graphics/raw_image.h"
#include "engine/ui/graphics/text.h"
#include "tests/engine/draw/colors.h"
#include "tests/support/commands.h"
#include "tests/support/world.h"

namespace {

using engine::Area;
using engine::Camera;
using engine::Canvas;
using engine::Color;
using engine::Image;
using engine::Material;
using engine::Painter;
using engine::Pixel;
using engine::RenderTexture;
using engine::SceneObject;
using engine::Texture;
using engine::The;
using engine::Vector2;
using engine::Vector3;

class PainterTest : public tests::World {
 protected:
  PainterTest() {
    The<engine::Screen>().Resize(200, 100);
    The<engine::Environment>().ambient = kWhite;  // so that colours stay as they are
  }

  /// One unit is ten pixels, and the middle of the world is that of the screen.
  Camera& MakeCamera() {
    SceneObject& object = Make("camera");
    // The camera looks along z from -10, so of two cubes the one with the lower z is nearer and
    // hides the other.
    object.SetPosition({0, 0, -10});
    Camera& camera = object.Add<Camera>();
    camera.orthographic = true;
    // The view is 2 * 5 units high and the screen 100 pixels, hence ten pixels to a unit; its 200
    // pixels of width show x from -10 to 10. Tests that set another half_height or turn
    // orthographic off leave this scale.
    camera.half_height = 5;
    camera.background = {0, 0, 0, 0};
    return camera;
  }

  // The edges are one unit long, so at the origin the cube fills pixels 95 to 105 both ways. Its
  // material is made here and shared with no other cube, so a test can recolour one without
  // touching the rest.
  SceneObject& MakeCube(Vector3 position, Color color) {
    SceneObject& object = Make("cube");
    object.SetPosition(position);
    auto& cube = object.Add<engine::MeshRenderer>();
    cube.mesh = engine::Mesh::Cube();
    cube.SetSharedMaterial(std::make_shared<Material>());
    cube.SharedMaterial()->values.Edit().colors["_Color"] = color;
    return object;
  }

  // On a canvas that lies over the screen, position and size count in pixels from the parent's
  // middle: {10, 0} and {20, 10} within an area centred on (100, 50) cover x from 100 to 120 and y
  // from 45 to 55.
  SceneObject& MakeImage(SceneObject& parent, Vector2 position, Vector2 size, Color color) {
    SceneObject& object = Make("image", &parent);
    object.Add<Image>().SetColor(color);
    Area::Of(object)->SetAnchoredPosition(position);
    Area::Of(object)->SetSize(size);
    return object;
  }

  // Paints the screen at each call, so a change to the scene shows without a frame in between.
  // Rows count from the bottom. What moves by the clock, such as a clip, still needs Frames()
  // first.
  Pixel At(int x, int y) { return The<Painter>().PaintScreen().Get(x, y); }
};

TEST_F(PainterTest, CamerasDrawInTheirOrderWhatTheirLayersShow) {
  Camera& world = MakeCamera();
  Camera& overlay = MakeCamera();
  overlay.depth = 1;
  // The overlay keeps the colours that the world camera has painted but drops their depths, so
  // what it draws covers even nearer things of the world.
  overlay.clear = Camera::Clear::Depth;
  overlay.culling_mask = 1 << 5;
  // The two masks complement each other, so a cube is drawn by exactly one of the cameras.
  world.culling_mask = ~overlay.culling_mask;
  SceneObject& near = MakeCube({0, 0, 0}, kRed);
  SceneObject& far = MakeCube({0.5f, 0, 5}, kBlue);
  // Red covers x from 95 to 105, blue from 100 to 110. At 102 they overlap and the nearer red
  // wins, at 107 there is blue alone, and 120 lies beside both.
  EXPECT_EQ(At(102, 50), kRedPixel);
  EXPECT_EQ(At(107, 50), kBluePixel);
  EXPECT_EQ(At(120, 50), kBlack);
  // This hands the far cube from the world camera to the overlay. Were the depths of the world
  // still in force, the red cube would go on hiding it at 102.
  far.layer = 5;
  EXPECT_EQ(At(102, 50), kBluePixel);
  near.SetActive(false);
  far.SetActive(false);
  EXPECT_EQ(At(102, 50), kBlack);
}

TEST_F(PainterTest, ACameraDrawsIntoItsTextureAndThatIsShownInAPicture) {
  Camera& camera = MakeCamera();
  camera.target = std::make_shared<RenderTexture>(20, 20);
  // Twenty pixels for two units keep the scale of ten pixels to a unit, so the cube covers 5 to 15
  // in the texture and leaves its corner clear.
  camera.half_height = 1;
  SceneObject& cube = MakeCube({0, 0, 0}, kRed);
  The<Painter>();
  // Nobody asks for the screen in this test: running frames is enough for an enabled camera to
  // fill its texture.
  Frames();
  EXPECT_EQ(camera.target->Get(10, 10), kRedPixel);
  EXPECT_EQ(camera.target->Get(1, 1), kClear);
  uint32_t version = camera.target->Version();
  Frames();
  EXPECT_EQ(camera.target->Version(), version);  // nothing changed, so nothing was painted
  // The cube now covers 10 to 20, so column 2 is clear. At -0.5, further down, it covers 0 to 10
  // and column 2 turns red.
  cube.SetPosition({0.5f, 0, 0});
  Frames();
  EXPECT_EQ(camera.target->Get(2, 10), kClear);

  camera.SetEnabled(false);
  cube.SetPosition({-0.5f, 0, 0});
  // Render() paints at once and does so for a disabled camera too, which frames would pass over.
  camera.Render();
  EXPECT_EQ(camera.target->Get(2, 10), kRedPixel);
}

/// Cameras draw into textures that panels show, or that cut out what they show.
TEST_F(PainterTest, APhotographShowsTexturesAsTheyAreNow) {
  Camera& camera = MakeCamera();
  camera.target = std::make_shared<RenderTexture>(400, 400);  // large enough to be painted on all cores
  camera.clear = Camera::Clear::Color;
  SceneObject& surface = Make("canvas");
  auto& canvas = surface.Add<Canvas>();
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  const auto make_picture = [&](SceneObject& parent, const std::shared_ptr<Texture>& texture) -> SceneObject& {
    SceneObject& object = Make("picture", &parent);
    object.Add<engine::RawImage>().SetTexture(texture);
    Area::Of(object)->SetSize({300, 300});
    return object;
  };
  const auto shape = std::make_shared<Texture>(300, 300), picture = std::make_shared<Texture>(300, 300);
  SceneObject& window = make_picture(surface, shape);
  window.Add<engine::Mask>().SetByGraphic(true);
  // The shape cuts out what lies within it but isn't drawn itself, so its white can't be mistaken
  // for the picture.
  window.Get<engine::Mask>()->SetShowsGraphic(false);
  make_picture(window, picture);
  // Both textures change before each painting. Even rounds have an empty shape, which hides the
  // picture; rounds 1 and 5 let red through, 3 and 7 blue. A painting that used either texture as
  // it was a round ago would show the wrong colour in one of them.
  for (int i = 0; i < 8; ++i) {
    std::ranges::fill(shape->Edit(), i % 2 ? Pixel{255, 255, 255, 255} : kClear);
    std::ranges::fill(picture->Edit(), i % 4 == 1 ? kRedPixel : kBluePixel);
    camera.Render();
    EXPECT_EQ(camera.target->Get(200, 200), i % 2 == 0 ? kClear : i % 4 == 1 ? kRedPixel : kBluePixel) << i;
  }
}

/// As in a mirror that stands before a mirror. All cores paint at once, and some are ahead of others.
TEST_F(PainterTest, ACameraThatSeesItsOwnPictureSeesTheFormerOne) {
  Camera& camera = MakeCamera();
  camera.target = std::make_shared<RenderTexture>(400, 400);
  camera.clear = Camera::Clear::Color;
  SceneObject& surface = Make("canvas");
  auto& canvas = surface.Add<Canvas>();
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  SceneObject& mirror = Make("mirror", &surface);  // hides the right half
  mirror.Add<engine::RawImage>().SetTexture(camera.target);
  // The mirror covers x from 200 to 400 and squeezes the whole texture into that half, so its
  // pixel 250 shows column (250 - 200) * 2 = 100, which lies in the plain left half.
  Area::Of(mirror)->SetAnchoredPosition({100, 0});
  Area::Of(mirror)->SetSize({200, 400});
  camera.background = kRed;
  // Gives the mirror a former picture, a red one, for round 0 to show beside its blue background.
  camera.Render();
  for (int i = 0; i < 8; ++i) {
    camera.background = i % 2 ? kRed : kBlue;
    camera.Render();
    // The left half has the background of this round, the mirror that of the round before. Were
    // the texture read while it is being painted, the mirror could show the new colour in places,
    // depending on which core was ahead.
    EXPECT_EQ(camera.target->Get(100, 200), i % 2 ? kRedPixel : kBluePixel) << i;
    EXPECT_EQ(camera.target->Get(250, 200), i % 2 ? kBluePixel : kRedPixel) << i;
  }
}

TEST_F(PainterTest, CanvasesLieOverTheWorldWithGroupsAndMasks) {
  MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  SceneObject& canvas = Make("canvas");
  canvas.Add<Canvas>();
  SceneObject& window = MakeImage(canvas, {0, 0}, {20, 20}, kBlue);
  window.Add<engine::Mask>();
  // The content reaches from 100 to 120, but the mask of its parent ends at 110, so 105 is white
  // and 115 is not.
  SceneObject& content = MakeImage(window, {10, 0}, {20, 10}, kWhite);
  EXPECT_EQ(At(95, 50), kBluePixel);
  EXPECT_EQ(At(105, 50), (Pixel{255, 255, 255, 255}));
  EXPECT_EQ(At(115, 50), kBlack);  // cut off
  content.Add<engine::CanvasGroup>().alpha = 0;
  EXPECT_EQ(At(105, 50), kBluePixel);
  // The turned square is a diamond that reaches 14.1 pixels from its middle. (100, 62) is 12 above
  // the middle and now lies inside; (109, 59) lay inside the upright square, but 9 + 9 is more
  // than 14.1, so the mask and the image must both have turned.
  window.SetLocalEuler({0, 0, 45});
  EXPECT_EQ(At(100, 62), kBluePixel);
  EXPECT_EQ(At(109, 59), kBlack);
  MakeImage(window, {0, 0}, {4, 4}, kWhite);
  // The second diamond is centred on 120, beyond the first one, which ends at 114.1. Its white
  // content would be cut off if it were held against the first mask.
  SceneObject& second = MakeImage(canvas, {20, 0}, {20, 20}, kBlue);
  second.Add<engine::Mask>();
  second.SetLocalEuler({0, 0, 45});
  MakeImage(second, {0, 0}, {10, 10}, kWhite);
  EXPECT_EQ(At(120, 50), (Pixel{255, 255, 255, 255})) << "each mask has its own shape";
  canvas.SetActive(false);
  EXPECT_EQ(At(100, 50), kRedPixel);
}

TEST_F(PainterTest, ACanvasBeforeACameraIsSeenByItAlone) {
  Camera& camera = MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  SceneObject& object = Make("canvas");
  auto& canvas = object.Add<Canvas>();
  canvas.mode = Canvas::Mode::Camera;
  canvas.camera = camera;
  // Seen from z = -10, the panel stands at z = -5. The red cube is behind it, and the white figure
  // added below reaches from -5.5 to -4.5, so the panel runs through its middle.
  canvas.plane_distance = 5;
  MakeImage(object, {0, 0}, {4, 4}, kBlue);
  EXPECT_EQ(At(100, 50), kBluePixel);
  EXPECT_EQ(At(104, 50), kRedPixel);
  SceneObject& figure = MakeCube({0, 0, -5}, kWhite);
  EXPECT_EQ(At(100, 50), (Pixel{255, 255, 255, 255})) << "what stands on a panel is seen, its back too";
  SceneObject& box = MakeImage(object, {0, 0}, {4, 4}, kBlue);
  auto& layer = box.Add<Canvas>();
  // With an order of its own the box is drawn after the figure and covers it, although it lies in
  // the same plane as the panel.
  layer.own_order = true;
  layer.order = 1;
  EXPECT_EQ(At(100, 50), kBluePixel) << "a message box hides who stands on a panel";
  figure.Destroy();
  Frames(1);
  // The panel is bound to this camera and goes away with it, instead of staying on the screen as
  // an ordinary canvas would.
  camera.SetEnabled(false);
  EXPECT_EQ(At(100, 50), kBlack);
}

TEST_F(PainterTest, WhatStandsInTheWorldMayBeSeenThroughIt) {
  Camera& camera = MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  SceneObject& object = Make("canvas");
  auto& canvas = object.Add<Canvas>();
  canvas.mode = Canvas::Mode::World;
  canvas.camera = camera;
  // At z = 5 the image is behind the cube. Sizes in a world canvas are units, so its 4 by 4 fill
  // 40 by 40 pixels, and the cube covers just the middle.
  object.SetPosition({0, 0, 5});
  SceneObject& image = MakeImage(object, {0, 0}, {4, 4}, kBlue);
  EXPECT_EQ(At(100, 50), kRedPixel);
  // With this material the image is drawn without regard to the cube's depth, so it shows through.
  image.Get<Image>()->material = std::make_shared<Material>("UI/Overlay");
  EXPECT_EQ(At(100, 50), kBluePixel);
}

TEST_F(PainterTest, TextsInTheWorldAreAsSharpWhereverTheirCanvasStands) {
  Camera& camera = MakeCamera();
  camera.orthographic = false;
  camera.object().SetPosition({0, 0, 40});
  SceneObject& object = Make("canvas");
  auto& canvas = object.Add<Canvas>();
  canvas.mode = Canvas::Mode::World;
  canvas.camera = camera;
  SceneObject& name = Make("name", &object);
  name.Add<engine::Text>().SetText("Ada");
  name.SetLocalScale(Vector3(0.1f));
  std::vector<Pixel> pictures[2];
  for (float place : {0.0f, 50.0f}) {
    // Moving the canvas carries the name along, so the name has to be put back afterwards. It then
    // stands 10 before the camera both times, while the canvas itself is once behind the camera
    // and once at the name's own depth.
    object.SetPosition({0, 0, place});
    name.SetPosition({0, 0, 50});
    const auto pixels = The<Painter>().PaintScreen().Pixels();
    // The pixels are copied, since the next round paints the same screen over. The index is 0 for
    // place 0 and 1 for place 50.
    pictures[place > 0].assign(pixels.begin(), pixels.end());
  }
  // Two blank screens would be equal as well, so first make sure that the text is there.
  EXPECT_NE(pictures[0], std::vector<Pixel>(pictures[0].size(), kBlack));
  EXPECT_TRUE(pictures[0] == pictures[1]);
}

TEST_F(PainterTest, TheScreenCanBeSavedAsAFile) {
  MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  const std::string file = The<engine::Folders>().data + "/screen.png";
  EXPECT_EQ(tests::Tell("picture " + file), "200 x 100 pixels");
  EXPECT_EQ(engine::ReadImage(engine::ReadFile(file).bytes)->Get(100, 50), kRedPixel);
  // No file can be created in /proc, so the command has to answer with an error instead of a size.
  EXPECT_THAT(tests::Tell("picture /proc/screen.png"), ::testing::StartsWith("error: "));
}

TEST_F(PainterTest, FogHidesWhatIsFarAway) {
  MakeCamera().orthographic = false;
  MakeCube({0, 0, 0}, kRed);  // whose front is 9.5 away
  auto& environment = The<engine::Environment>();
  environment.has_fog = true;
  environment.fog = kBlue;
  // The front at 9.5 is halfway to 19, so half of the red gives way to blue: 255 / 2 is 128 in
  // both channels. With a start of 10, set below, the front lies before the fog and keeps its full
  // red.
  environment.fog_end = 19;
  EXPECT_EQ(At(100, 50), (Pixel{128, 0, 128, 255}));
  environment.fog_start = 10;
  EXPECT_EQ(At(100, 50), kRedPixel);
}

TEST_F(PainterTest, MaterialsDecideOverTheLook) {
  MakeCamera();
  auto& cube = *MakeCube({0, 0, 0}, kRed).Get<engine::MeshRenderer>();
  // The override belongs to the renderer and wins over the red of its material. Once the overrides
  // are emptied, the material's own values count again.
  cube.overrides.Edit().colors["_Color"] = kBlue;
  EXPECT_EQ(At(100, 50), kBluePixel);
  cube.overrides = engine::ShaderValues();
  cube.OwnMaterial()->shader = "UI/Gray";
  EXPECT_EQ(At(100, 50).r, At(100, 50).b);

  cube.OwnMaterial()->shader = "BrixGame/Character/Standard_Toon_light";
  EXPECT_EQ(At(100, 50), kRedPixel);
  // A negative scale turns the winding of the triangles around. The side that faces the camera
  // must still count as the front, or the cube would vanish here.
  cube.object().SetLocalScale({-1, 1, 1});
  EXPECT_EQ(At(100, 50), kRedPixel);
  // The camera now sits in the middle of the cube and sees nothing but back faces, which this
  // shader leaves out.
  cube.object().SetPosition({0, 0, -10});
  EXPECT_EQ(At(100, 50), kBlack) << "figures can't be seen from within";
  cube.object().SetPosition({0, 0, 0});

  auto& sprite = Make("sprite").Add<engine::SpriteRenderer>();
  // The alpha of 128 / 255 is a little over a half, so the blue adds 128 and leaves 127 of the
  // red. The sprite is small enough to leave pixel 104 to the cube alone.
  sprite.sprite = std::make_shared<engine::Sprite>(std::make_shared<Texture>(50, 50, Pixel{0, 0, 255, 128}));
  sprite.object().SetPosition({0, 0, -1});
  cube.OwnMaterial()->shader = "";
  EXPECT_EQ(At(100, 50), (Pixel{127, 0, 128, 255}));
  EXPECT_EQ(At(104, 50), kRedPixel);
}

TEST_F(PainterTest, FiguresThrowShadowsOnTheGround) {
  Camera& camera = MakeCamera();
  camera.object().SetPosition({0, 10, 0});
  camera.object().SetEuler({90, 0, 0});  // sees the ground from above
  // The slab is one unit thick and its top lies at y = 0, the height from which the shadow's
  // length counts.
  SceneObject& ground = MakeCube({0, -0.5f, 0}, kWhite);
  ground.SetLocalScale({20, 1, 20});
  SceneObject& figure = Make("figure");
  // The body spans heights 0.5 to 1.5 and x from -0.5 to 0.5. At 45 degrees its shadow runs from
  // -0.5 + 0.5 = 0 to 0.5 + 1.5 = 2, that is from pixel 100 to 120. So 115 is in it, 122 is past
  // it, and at 102 the body itself is seen.
  SceneObject& body = MakeCube({0, 1, 0}, kRed);
  body.SetParent(&figure);
  auto& shadows = Make("projector").Add<engine::GroundShadows>();
  shadows.object().SetEuler({45, 90, 0});  // falls to the right, by as much as something is high
  shadows.color = {0, 0, 0, 0.5f};
  EXPECT_EQ(At(115, 50), (Pixel{255, 255, 255, 255}));
  // Only listed casters throw shadows, and the figure stands for its children too: the mesh hangs
  // on the body below it.
  shadows.casters.Edit().emplace_back(figure);
  EXPECT_EQ(At(115, 50), (Pixel{127, 127, 127, 255}));  // once, although several sides of the cube lie there
  EXPECT_EQ(At(122, 50), (Pixel{255, 255, 255, 255}));
  EXPECT_EQ(At(102, 50), kRedPixel);
  // Seen from above, z runs up the screen, so three units carry the shadow from row 50 to row 80.
  figure.SetPosition({0, 0, 3});
  EXPECT_EQ(At(115, 50), (Pixel{255, 255, 255, 255}));
  EXPECT_EQ(At(115, 80), (Pixel{127, 127, 127, 255}));
}

/// A veil lies over what is behind a figure. What is drawn between them elsewhere has no say in the figure's outline.
TEST_F(PainterTest, OutlinesAreMixedWithWhatIsSeenBesideThem) {
  Camera& camera = MakeCamera();
  camera.target = std::make_shared<RenderTexture>(200, 100);
  camera.target->samples = 4;
  SceneObject& figure = MakeCube({-5, 0, 5}, kRed);
  figure.SetLocalRotation(engine::FromEuler({14, 26, 10}));  // so that two edges meet in a pixel
  figure.SetLocalScale({1.74f, 1, 1});
  SceneObject& veil = MakeCube({-5, 0, 7}, {1, 1, 1, 0.5f});
  veil.SetLocalScale({3, 3, 1});
  // The veil is drawn in the transparent queue, after the solid figure, though it lies behind it.
  // Pixels on the outline therefore need the veil in just that share which the figure leaves open.
  veil.Get<engine::MeshRenderer>()->SharedMaterial()->queue = Material::kTransparent;
  const auto outline = [&] {
    camera.Render();
    const auto part = camera.target->Cut({30, 30, 40, 40});
    return std::vector<Pixel>(part->Pixels().begin(), part->Pixels().end());
  };
  // Sits around pixel (10, 90), outside the part that is compared, but in depth between the veil
  // at 7 and the figure at 5. It is present in both paintings; the two cubes added later share its
  // column and come nearer than the figure.
  MakeCube({-9, 4, 6}, kWhite).SetLocalRotation(engine::FromEuler({0, 0, 20}));
  const std::vector<Pixel> alone = outline();
  MakeCube({-9, -4, 3}, {0, 0, 1, 0.5f});
  MakeCube({-9, 4, 1}, kBlue);
  EXPECT_EQ(outline(), alone);
}

TEST_F(PainterTest, TheSkyLiesAllAround) {
  Camera& camera = MakeCamera();
  camera.orthographic = false;
  auto& sky = Make("sky").Add<engine::Sky>();
  // The middle column of the picture lies straight ahead and its lower half below the horizon. So
  // (120, 20), to the right and below, is red, while (80, 20), to the left, is blue.
  auto picture = std::make_shared<Texture>(400, 200, kBluePixel);
  for (int y = 0; y < 100; ++y) {
    for (int x = 200; x < 400; ++x) picture->Set(x, y, kRedPixel);  // below, from the front to the right and the back
  }
  sky.picture = picture;
  EXPECT_EQ(At(100, 80), kBluePixel);
  EXPECT_EQ(At(120, 20), kRedPixel);
  EXPECT_EQ(At(80, 20), kBluePixel);
  // After a quarter turn to the right, what was on the right is ahead, and the red spreads to both
  // sides of the middle.
  camera.object().SetEuler({0, 90, 0});
  EXPECT_EQ(At(80, 20), kRedPixel);
  camera.clear = Camera::Clear::Color;
  EXPECT_EQ(At(80, 20), kBlack);
}

/// Knows how often pictures were made.
struct Counted : engine::Graphic {
  // One counter for all rows, so the expectations below are running totals.
  static inline int built = 0;
  void Build(std::vector<engine::Shape>& shapes) override {
    ++built;
    shapes.emplace_back().AddQuad(area().GetRect(), GetColor());
  }
  // Tells where the graphic lies without building it, which lets the painter pass over a row
  // outside the mask with no call of Build().
  std::optional<engine::Rect> Reach() const override { return area().GetRect(); }
};

TEST_F(PainterTest, NothingIsMadeThatItsMaskHides) {
  SceneObject& canvas = Make("canvas");
  canvas.Add<Canvas>();
  SceneObject& window = MakeImage(canvas, {0, 0}, {50, 50}, kWhite);
  window.Add<engine::Mask>();
  SceneObject& list = Make("list", &window);
  for (int i = 0; i < 100; ++i) {
    auto& row = Make("row", &list).Add<Counted>();
    row.area().SetSize({50, 10});
    // The window shows y from 25 to 75. Row i is centred on 70 - 10 * i, so rows 0 to 4 fill it
    // exactly and the other 95 needn't be built.
    row.area().SetAnchoredPosition({0, 20.0f - 10 * i});
    row.SetColor({0, 0, i / 100.0f, 1});
  }
  EXPECT_EQ(At(100, 72).b, 0);
  EXPECT_EQ(Counted::built, 5);
  // Row 50 now stands where row 0 was, with a blue of 0.5, which is 128. Rows 50 to 54 are built
  // for the first time, which makes 10.
  list.SetLocalPosition({0, 500, 0});
  EXPECT_EQ(At(100, 72).b, 128);
  EXPECT_EQ(Counted::built, 10);
  // Row 0 has left the window, so its new colour is no reason to build it.
  list.Child(0).Get<Counted>()->SetColor(kRed);
  At(100, 72);
  EXPECT_EQ(Counted::built, 10);
}

TEST_F(PainterTest, WhatComesBackIntoSightStandsWhereItStood) {
  SceneObject& canvas = Make("canvas");
  canvas.Add<Canvas>();
  MakeImage(canvas, {0, 0}, {20, 20}, kWhite);
  SceneObject& middle = MakeImage(canvas, {0, 0}, {20, 20}, kRed);
  MakeImage(canvas, {5, 0}, {10, 20}, kBlue);
  EXPECT_EQ(At(92, 50), kRedPixel);
  Area::Of(middle)->SetAnchoredPosition({500, 0});
  EXPECT_EQ(At(92, 50), (Pixel{255, 255, 255, 255}));
  // The image must return to its place between its siblings. On top of them it would hide the blue
  // at 105, and beneath them the white would hide it at 92.
  Area::Of(middle)->SetAnchoredPosition({0, 0});
  EXPECT_EQ(At(92, 50), kRedPixel);
  EXPECT_EQ(At(105, 50), kBluePixel);
}

/// Counts the moves that an object tells of: one after each time that somebody has asked where it is.
struct Moves : engine::Follower {
  void ObjectMoved() override { ++count; }
  int count = 0;
};

TEST_F(PainterTest, FiguresBesideThePictureMoveOnlyForThoseWhoAskWhereTheyAre) {
  auto make_clip = [](const char* name, std::vector<std::vector<float>> way) {
    auto clip = std::make_shared<engine::Clip>();
    clip->name = name;
    // The points are pairs of time and value. In "stretch" x equals the time of the clip, so the
    // tests can read the arm's place from the clock; "leap" holds it at -30.
    clip->SetCurves({{"arm", {{"position.x", engine::ToValue(way).As<engine::Curve>()}}}});
    return clip;
  };
  MakeCamera();
  for (const bool has_bones : {false, true}) {
    SCOPED_TRACE(has_bones);
    SceneObject& figure = Make("figure");
    SceneObject& arm = Make("arm", &figure);
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->BecomeShape("cube");
    if (has_bones) {
      mesh->bones = {{"arm"}};
      // Ties every corner of the mesh to the single bone, so the body goes where the arm goes, as
      // a mesh on the arm itself does.
      mesh->holds.assign(mesh->vertices.size(), {{0}, {1}});
      Make("body", &figure).Add<engine::SkinnedMeshRenderer>().mesh = mesh;
    } else {
      arm.Add<engine::MeshRenderer>().mesh = mesh;
    }
    auto& player = figure.Add<engine::ClipPlayer>();
    player.SetClips({make_clip("stretch", {{0, 0}, {9, 9}}), make_clip("leap", {{0, -30}, {9, -30}})});
    player.Play();
    auto look = [&](int frames) {
      for (int i = 0; i < frames; ++i) Frames(1, 0.1f), The<Painter>().PaintScreen();
    };
    auto is_at = [&](float x) { return At(std::lround(100 + 10 * x), 50) != kBlack; };

    // x = 30 is pixel 400, far beside the screen, which ends at x = 10.
    figure.SetPosition({30, 0, 0});
    look(3);
    Moves moves;
    arm.AddFollower(moves);
    look(10);
    // Ten frames pass without anybody asking for the arm's place, so at most one move may be told.
    // Position() in the next line does ask, and must give the place for the present time even so.
    EXPECT_LE(moves.count, 1);
    EXPECT_FLOAT_EQ(arm.Position().x, 30 + player.Find("stretch")->time);

    look(10);
    // The figure comes into sight after more unseen frames. The arm has to appear at its present
    // place, at about 2.3 - 5 = -2.7, and not where it stood when it was last worked out.
    figure.SetPosition({-5, 0, 0});
    EXPECT_TRUE(is_at(player.Find("stretch")->time - 5));
    EXPECT_FALSE(is_at(-5));
    figure.SetPosition({30, 0, 0});
    look(3);
    // The figure stays at 30 but the leap takes the arm to 30 - 30 = 0, into the picture. The
    // painter has to find that out although the arm was out of sight before.
    player.Play("leap");
    look(1);
    EXPECT_TRUE(is_at(0));

    player.Play("stretch");
    look(3);
    const float way = player.Find("stretch")->time;
    // Without its player the arm must keep the place of the last frame, even if nobody had asked
    // for it by then. The time is read first, since the clip goes with the player.
    player.DestroyNow();
    Frames(1);
    EXPECT_FLOAT_EQ(arm.LocalPosition().x, way);
    // The follower lives on the stack of this round and the arm lives on, so it has to be taken
    // off before it goes.
    arm.RemoveFollower(moves);
  }
}

TEST_F(PainterTest, SmallStepsArePaintedOnceTheyCanBeSeen) {
  MakeCamera();
  SceneObject& cube = MakeCube({0, 0, 0}, kRed);
  int painted = 0;
  for (int step = 0; step <= 100; ++step) {
    cube.SetPosition({static_cast<float>(step) * 0.002f, 0, 0});  // by 2 pixels in the end
    The<Painter>().PaintScreen();
    // A step is 0.02 pixels. Steps too small to see leave no painted part, so far fewer than the
    // 101 looks may count.
    painted += !The<Painter>().TakePaintedParts().IsEmpty();
  }
  EXPECT_LT(painted, 20);
  // Steps that were passed over must still add up: the cube ends at 97 to 107, so column 95 is
  // free and 105 is covered.
  EXPECT_EQ(At(95, 50), kBlack);
  EXPECT_EQ(At(105, 50), kRedPixel);
}

TEST_F(PainterTest, LooksAnewAtWhatHasChangedAndAtNothingElse) {
  Camera& camera = MakeCamera();
  auto& sun = Make("sun").Add<engine::Light>();
  SceneObject& cube = MakeCube({0, 0, 0}, kRed);
  auto& surface = *cube.Get<engine::MeshRenderer>();
  SceneObject& canvas = Make("canvas");
  canvas.Add<Canvas>();
  SceneObject& window = MakeImage(canvas, {50, 0}, {40, 40}, kBlue);
  SceneObject& icon = MakeImage(window, {0, 0}, {20, 20}, kWhite);
  auto texture = std::make_shared<Texture>(4, 4, Pixel{200, 100, 100, 255});
  auto& group = window.Add<engine::CanvasGroup>();
  auto& mask = window.Add<engine::Mask>();

  // The changes run in this order on one scene and build on each other: "pixel" needs the texture
  // set just before it, and "size of a mask" cuts the icon that "size" has made 30 high. Each must
  // alter at least one visible pixel.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"camera", [&] { camera.half_height = 4; }},
      {"background", [&] { camera.background = kBlue; }},
      {"object",
       [&] {
         cube.SetEuler({0, 45, 45});
       }},
      {"parent",
       [&] {
         cube.SetParent(&Make("parent"), false), cube.Parent()->SetPosition({1, 0, 0});
       }},
      {"mesh", [&] { surface.mesh = engine::Mesh::Sphere(); }},
      {"corners of the mesh",
       [&] {
         // The corners are altered in place and the renderer keeps the same mesh, so Changed() has
         // to make the change known.
         for (Vector3& corner : (*surface.mesh)->vertices) corner *= 0.5f;
         (*surface.mesh)->Changed();
       }},
      {"material", [&] { surface.SharedMaterial()->values.Edit().colors["_Color"] = kWhite; }},
      {"texture of a material", [&] { surface.SharedMaterial()->values.Edit().textures["_MainTex"] = texture; }},
      {"pixel", [&] { texture->Set(2, 2, kBluePixel); }},
      {"light",
       [&] {
         // With the ambient light gone the sun alone lights the cube, which is what makes its
         // direction visible in the next change.
         sun.intensity = 0.5f, The<engine::Environment>().ambient = {0, 0, 0, 1};
       }},
      {"its direction",
       [&] {
         sun.object().SetEuler({30, 30, 0});
       }},
      {"layer", [&] { camera.culling_mask = 1, cube.layer = 3; }},
      {"canvas",
       [&] {
         window.SetLocalPosition({55, 0, 0});
       }},
      {"color", [&] { icon.Get<Image>()->SetColor(kRed); }},
      {"size",
       [&] {
         Area::Of(icon)->SetSize({10, 30});
       }},
      {"size of a mask",
       [&] {
         Area::Of(window)->SetSize({40, 20});
       }},
      {"mask", [&] { mask.SetEnabled(false); }},
      {"group", [&] { group.alpha = 0.5f; }},
      {"look", [&] { icon.Get<Image>()->material = std::make_shared<Material>("UI/Gray"); }},
      {"order",
       [&] {
         // These become children 1 and 2 of the window, after the icon, with the blue over the
         // white. The next change swaps them so that the white is seen.
         MakeImage(window, {0, 0}, {5, 5}, kWhite), MakeImage(window, {0, 0}, {5, 5}, kBlue);
       }},
      {"place among others", [&] { window.Child(2).SetSiblingIndex(1); }},
      {"end", [&] { icon.DestroyNow(); }},
  };
  // This refers to the painter's own texture, which later paintings fill anew, hence the copy of
  // its pixels in each round.
  const Texture& screen = The<Painter>().PaintScreen();
  for (const auto& [what, change] : changes) {
    std::vector<Pixel> before(screen.Pixels().begin(), screen.Pixels().end());
    uint32_t version = screen.Version();
    // A second look without a change must leave the version alone; otherwise a later difference
    // would say nothing about the change.
    EXPECT_EQ(The<Painter>().PaintScreen().Version(), version) << "before " << what;
    change();
    The<Painter>().PaintScreen();
    EXPECT_FALSE(std::ranges::equal(screen.Pixels(), before)) << what;
  }
}

}  // namespace

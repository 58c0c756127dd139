#include "engine/draw/painter.h"

#include <gmock/gmock.h>

#include "engine/device/files.h"
#include "engine/material/image_file.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/mask.h"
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

constexpr Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1}, kWhite{1, 1, 1, 1};
constexpr Pixel kRedPixel{255, 0, 0, 255}, kBluePixel{0, 0, 255, 255}, kBlack{0, 0, 0, 255}, kClear{0, 0, 0, 0};

class PainterTest : public tests::World {
 protected:
  PainterTest() {
    The<engine::Screen>().Resize(200, 100);
    The<engine::Environment>().ambient = kWhite;  // so that colours stay as they are
  }

  /// One unit is ten pixels, and the middle of the world is that of the screen.
  Camera& MakeCamera() {
    SceneObject& object = Make("camera");
    object.SetPosition({0, 0, -10});
    Camera& camera = object.Add<Camera>();
    camera.orthographic = true;
    camera.half_height = 5;
    camera.background = {0, 0, 0, 0};
    return camera;
  }

  SceneObject& MakeCube(Vector3 position, Color color) {
    SceneObject& object = Make("cube");
    object.SetPosition(position);
    auto& cube = object.Add<engine::MeshRenderer>();
    cube.mesh = engine::Mesh::Cube();
    cube.SetSharedMaterial(std::make_shared<Material>());
    cube.SharedMaterial()->values.colors["_Color"] = color;
    return object;
  }

  SceneObject& MakeImage(SceneObject& parent, Vector2 position, Vector2 size, Color color) {
    SceneObject& object = Make("image", &parent);
    object.Add<Image>().SetColor(color);
    Area::Of(object)->SetAnchoredPosition(position);
    Area::Of(object)->SetSize(size);
    return object;
  }

  Pixel At(int x, int y) { return The<Painter>().PaintScreen().Get(x, y); }
};

TEST_F(PainterTest, CamerasDrawInTheirOrderWhatTheirLayersShow) {
  Camera& world = MakeCamera();
  Camera& overlay = MakeCamera();
  overlay.depth = 1;
  overlay.clear = Camera::Clear::Depth;
  overlay.culling_mask = 1 << 5;
  world.culling_mask = ~overlay.culling_mask;
  SceneObject& near = MakeCube({0, 0, 0}, kRed);
  SceneObject& far = MakeCube({0.5f, 0, 5}, kBlue);
  EXPECT_EQ(At(102, 50), kRedPixel);
  EXPECT_EQ(At(107, 50), kBluePixel);
  EXPECT_EQ(At(120, 50), kBlack);
  far.layer = 5;
  EXPECT_EQ(At(102, 50), kBluePixel);
  near.SetActive(false);
  far.SetActive(false);
  EXPECT_EQ(At(102, 50), kBlack);
}

TEST_F(PainterTest, ACameraDrawsIntoItsTextureAndThatIsShownInAPicture) {
  Camera& camera = MakeCamera();
  camera.target = std::make_shared<RenderTexture>(20, 20);
  camera.half_height = 1;
  SceneObject& cube = MakeCube({0, 0, 0}, kRed);
  The<Painter>();
  Frames();
  EXPECT_EQ(camera.target->Get(10, 10), kRedPixel);
  EXPECT_EQ(camera.target->Get(1, 1), kClear);
  uint32_t version = camera.target->Version();
  Frames();
  EXPECT_EQ(camera.target->Version(), version);  // nothing changed, so nothing was painted
  cube.SetPosition({0.5f, 0, 0});
  Frames();
  EXPECT_EQ(camera.target->Get(2, 10), kClear);

  camera.SetEnabled(false);
  cube.SetPosition({-0.5f, 0, 0});
  camera.Render();
  EXPECT_EQ(camera.target->Get(2, 10), kRedPixel);
}

TEST_F(PainterTest, CanvasesLieOverTheWorldWithGroupsAndMasks) {
  MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  SceneObject& canvas = Make("canvas");
  canvas.Add<Canvas>();
  SceneObject& window = MakeImage(canvas, {0, 0}, {20, 20}, kBlue);
  window.Add<engine::Mask>();
  SceneObject& content = MakeImage(window, {10, 0}, {20, 10}, kWhite);
  EXPECT_EQ(At(95, 50), kBluePixel);
  EXPECT_EQ(At(105, 50), (Pixel{255, 255, 255, 255}));
  EXPECT_EQ(At(115, 50), kBlack);  // cut off
  content.Add<engine::CanvasGroup>().alpha = 0;
  EXPECT_EQ(At(105, 50), kBluePixel);
  window.SetLocalEuler({0, 0, 45});
  EXPECT_EQ(At(100, 62), kBluePixel);
  EXPECT_EQ(At(109, 59), kBlack);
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
  canvas.plane_distance = 5;
  MakeImage(object, {0, 0}, {4, 4}, kBlue);
  EXPECT_EQ(At(100, 50), kBluePixel);
  EXPECT_EQ(At(104, 50), kRedPixel);
  camera.SetEnabled(false);
  EXPECT_EQ(At(100, 50), kBlack);
}

TEST_F(PainterTest, TheScreenCanBeSavedAsAFile) {
  MakeCamera();
  MakeCube({0, 0, 0}, kRed);
  std::string file = ::testing::TempDir() + "/screen.png";
  EXPECT_EQ(tests::Tell("picture " + file), "200 x 100 pixels");
  EXPECT_EQ(engine::ReadImage(engine::ReadFile(file).bytes)->Get(100, 50), kRedPixel);
  EXPECT_THAT(tests::Tell("picture /proc/screen.png"), ::testing::StartsWith("error: "));
}

TEST_F(PainterTest, FogHidesWhatIsFarAway) {
  MakeCamera().orthographic = false;
  MakeCube({0, 0, 0}, kRed);  // whose front is 9.5 away
  auto& environment = The<engine::Environment>();
  environment.has_fog = true;
  environment.fog = kBlue;
  environment.fog_end = 19;
  EXPECT_EQ(At(100, 50), (Pixel{127, 0, 128, 255}));
  environment.fog_start = 10;
  EXPECT_EQ(At(100, 50), kRedPixel);
}

TEST_F(PainterTest, MaterialsDecideOverTheLook) {
  MakeCamera();
  auto& cube = *MakeCube({0, 0, 0}, kRed).Get<engine::MeshRenderer>();
  cube.overrides.colors["_Color"] = kBlue;
  EXPECT_EQ(At(100, 50), kBluePixel);
  cube.overrides = {};
  cube.OwnMaterial()->shader = "UI/Gray";
  EXPECT_EQ(At(100, 50).r, At(100, 50).b);

  auto& sprite = Make("sprite").Add<engine::SpriteRenderer>();
  sprite.sprite = std::make_shared<engine::Sprite>(std::make_shared<Texture>(50, 50, Pixel{0, 0, 255, 128}));
  sprite.object().SetPosition({0, 0, -1});
  cube.OwnMaterial()->shader = "";
  EXPECT_EQ(At(100, 50), (Pixel{127, 0, 128, 255}));
  EXPECT_EQ(At(104, 50), kRedPixel);
}

}  // namespace

/*
 * Draws the same scenes with OpenGL and on the CPU and expects the same picture, first for the
 * panels of a sample, then for a world with lights, skin, masks and fog. The fixture registers the
 * types that templates name and holds both painters; without an OpenGL driver its tests are
 * skipped. The last two tests give the shared Painter a Gpu of their own, to follow a texture that
 * a camera draws into, and to see what happens when painting fails.
 */
#include "engine/draw/gl/gl_painter.h"

#include "engine/asset/template.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/draw/painter.h"
#include "engine/object/scene_object.h"
#include "engine/register.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/raw_image.h"
#include "script/panels/auto_adjust_all_screen.h"
#include "tests/support/both_painters.h"
#include "tests/support/commands.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::Pixel;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using tests::Tell;

class GlPainterTest : public tests::World {
 protected:
  GlPainterTest() {
    // Templates name their components as text, so the types have to be registered before anything
    // is loaded.
    engine::RegisterEngine();
    engine::Type::Register<pelm::AutoAdjustAllScreen>();  // the sample's panels are made for the client
    The<engine::Folders>().package = tests::Places::Sample() + "/package";
  }
  void SetUp() override {
    // Skips here and not in the constructor, since a skip in SetUp keeps the test's body from
    // running.
    if (!both_.AreThere()) GTEST_SKIP() << "there is no OpenGL driver here, not even one that works on the CPU";
  }

  tests::BothPainters both_;
};

TEST_F(GlPainterTest, PanelsLookAsTheyDoOnTheCpu) {
  // Found in the sample's package, which the constructor has set as the folder to read from.
  Tell("scene Harbour");
  Tell("frames 2");
  EXPECT_EQ(both_.Difference(), "");
  Tell("press Berth");  // opens a list
  EXPECT_EQ(both_.Difference(), "");
}

TEST_F(GlPainterTest, WorldsLookAsTheyDoOnTheCpu) {
  // Each object brings a case that the painters could treat differently. Twin is mirrored by its
  // scale of -1, which turns the winding of its triangles around. Body's two middle vertices
  // follow Arm and Hand by half each, and Hand is turned by 50 degrees, so the skin has to bend.
  // Window is turned, so its mask is no upright rectangle; Inner reaches to 60 + 130 = 190, past
  // the window's half width of 150, and has to be cut there.
  files["world.template.json"] = R"({
    "name": "World",
    "children": [
      {"name": "Camera", "tag": "MainCamera", "position": [0, 3, -8], "rotation": [15, 0, 0],
       "Camera": {"fieldOfView": 50, "background": "#204060"}},
      {"name": "Sun", "rotation": [50, -30, 0], "Light": {"color": "#FFF0D0", "intensity": 0.8}},
      {"name": "Floor", "scale": [20, 1, 20], "MeshRenderer": {"mesh": {"shape": "plane"}, "sharedMaterials": [{}]}},
      {"name": "Ball", "position": [0, 1, 1], "scale": [2, 2, 2],
       "MeshRenderer": {"mesh": {"shape": "sphere"}, "sharedMaterials": [{"values": {"colors": {"_Color": "#FF8040"}}}]}},
      {"name": "Gray", "position": [2, 1, 3], "rotation": [0, 40, 0],
       "MeshRenderer": {"mesh": {"shape": "cube"},
                        "sharedMaterials": [{"shader": "UI/Gray", "values": {"colors": {"_Color": "#3080FF"}}}]}},
      {"name": "Figure", "position": [-3, 1, 3], "rotation": [0, 30, 0],
       "MeshRenderer": {"mesh": {"shape": "cube"}, "sharedMaterials": [{"shader": "BrixGame/Character/Standard_Toon_light"}]}},
      {"name": "Twin", "position": [-1, 1, 4], "rotation": [0, 30, 0], "scale": [-1, 1, 1],
       "MeshRenderer": {"mesh": {"shape": "cube"}, "sharedMaterials": [{"shader": "BrixGame/Character/Standard_Toon_light"}]}},
      {"name": "Glow", "position": [1, 1, -2],
       "MeshRenderer": {"mesh": {"shape": "sphere"},
                        "sharedMaterials": [{"shader": "Particles/Add", "queue": 3000, "values": {"colors": {"_Color": "#60402080"}}}]}},
      {"name": "Arm", "position": [-2, 1, 0], "children": [{"name": "Hand", "position": [0, 1, 0], "rotation": [0, 0, 50]}]},
      {"name": "Body", "SkinnedMeshRenderer": {"mesh": {
         "vertices": [[-0.3, 0, 0], [-0.3, 1, 0], [-0.3, 2, 0], [0.3, 2, 0], [0.3, 1, 0], [0.3, 0, 0]],
         "parts": [[0, 1, 4, 0, 4, 5, 1, 2, 3, 1, 3, 4]],
         "bones": [{"name": "Arm"}, {"name": "Hand", "position": [0, 1, 0]}],
         "weights": [[0, 1], [0, 0.5, 1, 0.5], [1, 1], [1, 1], [0, 0.5, 1, 0.5], [0, 1]]}, "sharedMaterials": [{}]}},
      {"name": "Board", "position": [3, 2, 0], "scale": [0.01, 0.01, 0.01], "rotation": [0, 30, 0],
       "Canvas": {"mode": "World"}, "Area": {"size": [300, 120]}, "Image": {"color": "#FFFFFFC0"},
       "children": [{"name": "Text", "Text": {"text": "World", "fontSize": 40, "color": "#203040"}}]},
      {"name": "Screen", "Canvas": {}, "children": [
        {"name": "Window", "rotation": [0, 0, 10], "Area": {"size": [300, 200], "anchoredPosition": [-300, 150]},
         "Image": {"color": "#FFFFFFA0"}, "Mask": {"byGraphic": true},
         "children": [{"name": "Inner", "Area": {"size": [260, 100], "anchoredPosition": [60, 0]}, "Image": {"color": "#FF0000"}}]}]}
    ]})";
  SceneObject& world = The<engine::Resources>().Load<engine::Template>("world")->Copy();
  Frames(2);
  // With several samples for each pixel, edges may come out slightly different, hence the wider
  // allowance here; without them the default has to do.
  EXPECT_EQ(both_.Difference(5), "");
  The<engine::Quality>().samples = 0;  // so that edges can be compared pixel by pixel
  EXPECT_EQ(both_.Difference(), "");
  auto& environment = The<engine::Environment>();
  environment.has_fog = true;
  // The ball is about 9 units from the camera and so lies between start and end, where the fog is
  // neither absent nor complete.
  environment.fog_start = 5;
  environment.fog_end = 20;
  EXPECT_EQ(both_.Difference(), "");
  world.DestroyNow();
}

TEST_F(GlPainterTest, WhatCamerasDrawIntoTexturesStaysOnTheCard) {
  struct WithoutWindow : engine::GlPainter {
    // Leaves out the step that needs a window; what was painted can still be read with ReadScreen.
    void Show(Vector2) override {}
  };
  auto owned = std::make_unique<WithoutWindow>();
  // Taken before the pointer is moved away. The Painter owns the object from then on, so this
  // reference, and middle() with it, may be used until UseGpu is given another.
  const engine::GlPainter& card = *owned;
  The<engine::Painter>().UseGpu(std::move(owned));
  const Vector2 size = The<engine::Screen>().Size();
  auto middle = [&] {
    The<engine::Painter>().ShowScreen(size, false);
    // Pixels lie row by row: on a screen of 1334 x 750 this is 375 * 1334 + 667 = 500917. The
    // height has to be even, or half a row would be added.
    return card.ReadScreen()[static_cast<size_t>(size.y / 2 * size.x + size.x / 2)];
  };

  auto& camera = Make("camera").Add<engine::Camera>();
  camera.clear = engine::Camera::Clear::Color;
  camera.background = {1, 0, 0, 1};
  // The camera draws into this texture, and the image on the canvas shows it. A color in the
  // middle of the screen has therefore gone through both steps.
  camera.target = std::make_shared<engine::RenderTexture>(20, 20);
  Make("canvas").Add<engine::Canvas>();
  SceneObject& image = Make("image", The<engine::Scenes>().FindObject("canvas"));
  image.Add<engine::RawImage>().SetTexture(camera.target);
  Frames();
  EXPECT_EQ(middle(), (Pixel{255, 0, 0, 255}));
  // False means that the picture is the same as before and nothing was shown.
  EXPECT_FALSE(The<engine::Painter>().ShowScreen(size, false));  // nothing new
  camera.background = {0, 0, 1, 1};
  Frames();
  EXPECT_EQ(middle(), (Pixel{0, 0, 255, 255}));

  // Whoever asks for pixels gets them all the same, and the card shows what was drawn meanwhile.
  camera.background = {0, 1, 0, 1};
  // No frame has passed since the color changed, so asking for the pixels has to bring the
  // camera's texture up to date itself. The point is the middle of the screen, as in middle().
  EXPECT_EQ(The<engine::Painter>().PaintScreen().Get(667, 375), (Pixel{0, 255, 0, 255}));
  EXPECT_EQ(middle(), (Pixel{0, 255, 0, 255}));
  The<engine::Painter>().UseGpu(nullptr);  // while there is a context
}

TEST_F(GlPainterTest, TheCpuTakesOverWhenTheCardIsLost) {
  // Fails at the first painting, like a graphics card that disappears while the program runs.
  struct Lost : engine::Gpu {
    void Paint(const engine::Picture&, const engine::Regions&, const std::shared_ptr<const engine::Texture>&,
               Vector2) override {
      throw std::runtime_error("it was pulled out");
    }
    void Show(Vector2) override {}
  };
  The<engine::Painter>().UseGpu(std::make_unique<Lost>());
  // The exception stays inside ShowScreen, which answers false. The Painter then lets go of the
  // Gpu, so the next picture doesn't run into the same error, and the log keeps the reason.
  EXPECT_FALSE(The<engine::Painter>().ShowScreen({100, 100}, true));
  EXPECT_FALSE(The<engine::Painter>().HasGpu());
  ExpectLogged("painted on the CPU from now on: it was pulled out");
}

}  // namespace

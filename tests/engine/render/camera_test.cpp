/*
 * Checks how cameras convert between world, viewport and screen coordinates, and which camera
 * counts as the main one. The screen is fixed at 1000 by 500, so the expected pixels and the
 * aspect ratio of 2 follow from it. Conversions are checked against known points, against their
 * own inverse and against the projection matrices.
 */
#include "engine/render/camera.h"

#include "engine/render/screen.h"
#include "tests/support/world.h"

namespace {

using engine::Camera;
using engine::Near;
using engine::Screen;
using engine::The;
using engine::Vector2;
using engine::Vector3;

class CameraTest : public tests::World {
 protected:
  CameraTest() { The<Screen>().Resize(1000, 500); }

  Camera& MakeCamera(Vector3 position = {1, 2, 3}, Vector3 angles = {20, 130, 5}) {
    auto& object = Make("camera");
    object.SetPosition(position);
    object.SetEuler(angles);
    return object.Add<Camera>();
  }
};

TEST_F(CameraTest, SeesForwardInTheMiddleAndRightOnTheRight) {
  Camera& camera = MakeCamera({0, 0, 0}, {0, 90, 0});  // looks along x
  // The middle of the screen; the third number is the depth in front of the camera. Turned to look
  // along x, the camera has negative z on its right.
  EXPECT_TRUE(Near(camera.WorldToScreen({10, 0, 0}), {500, 250, 10}));
  EXPECT_GT(camera.WorldToScreen({10, 0, -1}).x, 501);
  EXPECT_GT(camera.WorldToScreen({10, 1, 0}).y, 251);
  camera.field_of_view = 90;
  // With 90 degrees from top to bottom, the view reaches 10 up at depth 10, and twice that to the
  // side. The point is therefore exactly the upper right corner.
  EXPECT_TRUE(Near(camera.WorldToViewport({10, 10, -20}), {1, 1, 10}));
}

TEST_F(CameraTest, ConvertsBothWays) {
  auto target = std::make_shared<engine::RenderTexture>(320, 200);
  for (bool orthographic : {false, true}) {
    // Null stands for drawing to the screen; the texture has another size and shape, so pixels
    // must be counted in the target's own.
    for (const auto& texture : {std::shared_ptr<engine::RenderTexture>(), target}) {
      Camera& camera = MakeCamera();
      camera.orthographic = orthographic;
      camera.target = texture;
      camera.viewport = {0.25f, 0.5f, 0.5f, 0.4f};
      for (Vector3 pixel : {Vector3(30, 70, 5), Vector3(310, 10, 0.5f)}) {
        Vector3 world = camera.ScreenToWorld(pixel);
        Vector3 back = camera.WorldToScreen(world);
        EXPECT_LT(glm::length(back - pixel), 0.01f) << back.x << ' ' << back.y << ' ' << back.z;

        engine::Vector4 clip = camera.Projection() * camera.View() * engine::Vector4(world, 1);
        Vector3 viewport = camera.WorldToViewport(world);
        // Clip space runs from -1 to 1 and the viewport from 0 to 1, hence the doubling and the
        // shift. This ties the conversions to the matrices.
        EXPECT_NEAR(clip.x / clip.w, viewport.x * 2 - 1, 1e-4);
        EXPECT_NEAR(clip.y / clip.w, viewport.y * 2 - 1, 1e-4);

        engine::Ray ray = camera.ScreenRay(Vector2(pixel));
        EXPECT_NEAR(camera.WorldToScreen(ray.origin).z, camera.near_plane, 1e-4);
        // Any point on the ray must land on the pixel it was made from, whatever its depth.
        Vector3 on_ray = camera.WorldToScreen(ray.At(7));
        EXPECT_NEAR(on_ray.x, pixel.x, 0.01);
        EXPECT_NEAR(on_ray.y, pixel.y, 0.01);
      }
    }
  }
}

TEST_F(CameraTest, GivesFiniteCoordinatesBehindIt) {
  Camera& camera = MakeCamera({0, 0, 0}, {0, 0, 0});
  EXPECT_TRUE(Near(camera.WorldToViewport({0, 0, -5}), {0.5f, 0.5f, -5}));
  // Dividing by a negative depth mirrors the picture, so a point on the right appears on the left.
  EXPECT_LT(camera.WorldToViewport({1, 0, -5}).x, 0.5f);
  // Its depth is 0, where a plain division would give infinity.
  Vector3 beside = camera.WorldToViewport({1, 1, 0});
  EXPECT_TRUE(std::isfinite(beside.x) && std::isfinite(beside.y));
}

TEST_F(CameraTest, MainIsTheFirstActiveOneWithTheTag) {
  EXPECT_EQ(Camera::Main(), nullptr);
  // Has no tag and must never be chosen, not even at the end, when it is the only enabled camera
  // left.
  MakeCamera();
  Camera& first = MakeCamera();
  Camera& second = MakeCamera();
  first.object().tag = second.object().tag = "MainCamera";
  EXPECT_EQ(Camera::Main(), &first);
  first.SetEnabled(false);
  EXPECT_EQ(Camera::Main(), &second);
  second.object().DestroyNow();
  EXPECT_EQ(Camera::Main(), nullptr);
}

}  // namespace

#include "engine/render/camera.h"
#include "actor/camera/camera_change_handler.h"
#include "actor/camera/gravity_camera_controller.h"
#include "engine/input/input.h"
#include "engine/object/scene_object.h"
#include "engine/render/screen.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "tests/support/world.h"

namespace {

using engine::The;

class MainCamera : public tests::World {
 protected:
  MainCamera() {
    Make("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    camera.object().tag = "MainCamera";
  }
  engine::Camera& camera = Make("camera").Add<engine::Camera>();
};

TEST_F(MainCamera, LeansWhileThePhoneIsTiltedAndSettles) {
  auto& settings = camera.object().Add<pelm::GravityCameraCfg>();
  settings.SmoothRotateSpeed = 10;
  camera.object().SetLocalEuler({0, 90, 0});
  Frames(3);
  EXPECT_TRUE(engine::Near(camera.object().LocalEuler().y, 90));

  The<engine::Input>().SetAcceleration({0.2f, -0.6f, 0});
  Frames(1, 0.1f);  // all the way
  EXPECT_NEAR(camera.object().LocalEuler().x, 0.4f * settings.XSpeed, 0.01f);
  EXPECT_NEAR(camera.object().LocalEuler().y, 90 - 0.2f * settings.YSpeed, 0.01f);
  Frames(1, 0.1f);
  EXPECT_TRUE(engine::Near(camera.object().LocalRotation(), engine::FromEuler({0, 90, 0})));
}

TEST_F(MainCamera, SeesAsMuchAtTheSidesOfANarrowScreen) {
  The<engine::Screen>().Resize(1536, 2048);  // held upright
  auto& settings = camera.object().Add<pelm::AdjustCamFovCfg>();
  Frames(3);
  EXPECT_NEAR(camera.field_of_view, 75.21f, 0.01f);
  EXPECT_TRUE(settings.IsAdjust);

  // A camera that comes back isn't widened again, and one for narrow screens gets what the last one needed.
  auto& other = Make("other").Add<engine::Camera>();
  other.object().Add<pelm::AdjustCamFovCfg>().DefaultWidth = 750;
  other.object().tag = "MainCamera";
  camera.object().SetActive(false);
  Frames(2);
  EXPECT_NEAR(other.field_of_view, 75.21f, 0.01f);
  camera.object().SetActive(true);
  other.object().SetActive(false);
  Frames(2);
  EXPECT_NEAR(camera.field_of_view, 75.21f, 0.01f);
}

}  // namespace

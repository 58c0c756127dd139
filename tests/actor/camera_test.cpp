/*
 * Checks what is done to the main camera beyond plain control: leaning with the phone, widening on
 * narrow screens, poses set through CameraModule, animations, shakes and a second camera for some
 * layers. MainCamera makes the tagged camera and the game manager, and CameraRig hangs that camera
 * on a moved and turned rig, so that world and local places differ. The module collects poses and
 * offsets and applies them at the end of a frame, so tests look both before and after Frames.
 */
#include "actor/camera/camera_module.h"
#include "actor/camera/camera_shake_timer.h"
#include "actor/camera/reset_camera_transform.h"
#include "actor/camera/sub_camera.h"
#include "engine/input/input.h"
#include "engine/object/layers.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "framework/facade/app_facade.h"
#include "framework/timers/timer_mgr.h"
#include "game/game_manager.h"
#include "game/register.h"
#include "tests/support/world.h"

namespace {

using engine::Near;
using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::CameraModule;

class MainCamera : public tests::World {
 protected:
  MainCamera() {
    pelm::RegisterClient();
    Make("GameManager");
    pelm::AppFacade::Instance().AddManager<pelm::GameManager>("GameManager");
    camera.object().tag = "MainCamera";
  }
  engine::Camera& camera = Make("camera").Add<engine::Camera>();
};

TEST_F(MainCamera, LeansWhileThePhoneIsTiltedAndSettles) {
  auto& settings = camera.object().Add<pelm::GravityCameraCfg>();
  // A speed of 10 for a frame of 0.1 seconds makes a whole step, so one frame reaches the full
  // lean.
  settings.SmoothRotateSpeed = 10;
  camera.object().SetLocalEuler({0, 90, 0});
  Frames(3);
  EXPECT_TRUE(engine::Near(camera.object().LocalEuler().y, 90));

  // The expected leans come from how far the reading is from (0, -1): 0.2 sideways and 0.4
  // upright.
  The<engine::Input>().SetAcceleration({0.2f, -0.6f, 0});
  Frames(1, 0.1f);  // all the way
  EXPECT_NEAR(camera.object().LocalEuler().x, 0.4f * settings.XSpeed, 0.01f);
  EXPECT_NEAR(camera.object().LocalEuler().y, 90 - 0.2f * settings.YSpeed, 0.01f);
  // The reading hasn't changed since, so the camera goes back to its resting rotation: a held tilt
  // doesn't keep it leaning.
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
  // Both cameras bear the tag now, so switching one off makes the other the main camera.
  other.object().tag = "MainCamera";
  camera.object().SetActive(false);
  Frames(2);
  EXPECT_NEAR(other.field_of_view, 75.21f, 0.01f);
  camera.object().SetActive(true);
  other.object().SetActive(false);
  Frames(2);
  EXPECT_NEAR(camera.field_of_view, 75.21f, 0.01f);
}

/// On a parent that hangs on a rig.
class CameraRig : public MainCamera {
 protected:
  CameraRig() {
    // The quarter turn makes the rig's forward the world's x axis. Ten units back and two up from
    // (100, 0, 0) is then (90, 2, 0).
    rig.SetPosition({100, 0, 0});
    rig.SetEuler({0, 90, 0});
    node.SetLocalPosition({0, 2, 0});
    camera.object().SetParent(&node, false);
    camera.object().SetLocalPosition({0, 0, -10});
    Frames(2);
  }
  SceneObject& rig = Make("Rig");
  SceneObject& node = Make("CameraNode", &rig);
  CameraModule& module = CameraModule::Instance();
};

TEST_F(CameraRig, TakesTheLastPoseThatItWasGiven) {
  EXPECT_TRUE(Near(module.Pos(), {90, 2, 0}));
  // The later position replaces this one. Pos gives the waiting value at once, though the camera
  // itself hasn't moved.
  module.SetPos({0, 0, 0});
  module.SetPos({95, 2, 3});
  module.SetRot(engine::FromEuler({0, 180, 0}));
  module.Fov = 30;
  EXPECT_TRUE(Near(camera.object().Position(), {90, 2, 0})) << "not before the end of the frame";
  EXPECT_TRUE(Near(module.Pos(), {95, 2, 3}));
  Frames(1);
  EXPECT_TRUE(Near(camera.object().Position(), {95, 2, 3}));
  EXPECT_TRUE(Near(camera.object().Forward(), {0, 0, -1}));
  EXPECT_EQ(camera.field_of_view, 30);

  // The base of 7 and the offset of 1 put the node at 8, which is 6 higher than before, and the
  // camera rises from 2 to 8 with it. The field of view is likewise 30 + 5.
  module.SetParentPos({100, 7, 0});
  module.ParentPosOffset = {0, 1, 0};
  module.FovOffset = 5;
  Frames(1);
  EXPECT_TRUE(Near(node.Position(), {100, 8, 0}));
  EXPECT_TRUE(Near(camera.object().Position(), {95, 8, 3})) << "it comes along";
  EXPECT_EQ(camera.field_of_view, 35);

  // While the module is off, it must not overwrite what others do to the camera.
  module.Enable = false;
  module.SetPos({0, 0, 0});
  camera.object().SetPosition({1, 1, 1});
  Frames(1);
  EXPECT_TRUE(Near(camera.object().Position(), {1, 1, 1}));
}

TEST_F(CameraRig, LeavesTheOldCameraAsItWas) {
  // This pose is what the old camera has to return to when another takes over.
  camera.object().Add<pelm::ResetCameraTransform>().Save();
  camera.culling_mask = 7;
  module.ActiveCamera(false);
  // Hiding twice mustn't store the mask of 0 over the stored 7, or the camera would see nothing
  // when it is given back.
  module.ActiveCamera(false);
  ExpectLogged("[ActiveCamera]MaskCache not zero");
  EXPECT_EQ(camera.culling_mask, 0u);
  module.SetPos({0, 50, 0});
  module.SetParentPos({0, 50, 0});
  module.ParentPosOffset = {0, 1, 0};
  Frames(1);

  auto& other = Make("Other").Add<engine::Camera>();
  other.object().tag = "MainCamera";
  other.object().SetPosition({5, 5, 5});
  // The other tagged camera takes over. The old one gets its mask and saved pose back, and the new
  // one inherits neither the waiting position nor the offset.
  camera.SetEnabled(false);
  Frames(2);
  EXPECT_EQ(camera.culling_mask, 7u);
  EXPECT_TRUE(Near(camera.object().Position(), {90, 2, 0}));
  EXPECT_TRUE(Near(other.object().Position(), {5, 5, 5}));
  EXPECT_EQ(module.GetCamera(), &other);
  EXPECT_EQ(module.ParentPosOffset, engine::kZero);
}

TEST_F(CameraRig, IsLentToOneAnimationAtATime) {
  std::string ends;
  // The callback stops its own animation, which must not call it a second time.
  module.StartCameraAnim(1, [&] { ends += "a", module.StopCameraAnim(1); });
  module.StartCameraAnim(2, [&] { ends += "b"; });
  // Animation 1 ended when 2 began, so this late stop must leave 2 running.
  module.StopCameraAnim(1);
  EXPECT_EQ(ends, "a");
  module.StopCameraAnim(2);
  module.StopCameraAnim(2);
  EXPECT_EQ(ends, "ab");
}

TEST_F(CameraRig, StandsStillAfterAShake) {
  using pelm::eShakeType;
  pelm::TimerMgr timers;
  const auto shake = [&](eShakeType type) {
    timers.AddTimer(std::make_shared<pelm::CameraShakeTimer>(0, 1, type, 1, 1, 0));
    // Two steps bring the shake to its middle, where it has moved the camera.
    for (int i = 0; i < 2; ++i) timers.OnUpdate(0.25f);
  };
  for (eShakeType type : {eShakeType::UpAndDown, eShakeType::ZoomInAndOut}) {
    shake(type);
    // One sum serves both kinds of shake, whichever of the two offsets a kind changes.
    EXPECT_NE(module.ParentPosOffset.y + module.FovOffset, 0);
    timers.Clear();
    EXPECT_EQ(module.ParentPosOffset.y + module.FovOffset, 0) << "its timeline has dropped it";

    shake(type);
    timers.Foreach([](pelm::Timer& timer) { timer.Stop(); });
    // With these two updates a whole second has passed, yet the shake still runs, since the stop
    // has cost it time. The last, slightly shorter step brings it to its end.
    timers.OnUpdate(0.25f);
    timers.OnUpdate(0.25f);
    EXPECT_NE(module.ParentPosOffset.y + module.FovOffset, 0) << "a stop is only for a moment";
    timers.OnUpdate(0.24995f);
    EXPECT_EQ(module.ParentPosOffset.y + module.FovOffset, 0) << "it is over";
    timers.Clear();
  }
}

TEST_F(CameraRig, GivesLayersToASecondCamera) {
  const uint32_t figures = 1u << The<engine::Layers>().Find("Character").value();
  // With all layers on at first, the masks show exactly which layer is taken away and given back.
  camera.culling_mask = ~0u;
  camera.object().SetEuler({20, 30, 0});
  auto& sub = pelm::SubCamera::CreateSubCamera("Figures", {"Character"});
  EXPECT_EQ(sub.object().Parent(), &camera.object());
  EXPECT_TRUE(Near(sub.object().Forward(), camera.object().Forward()));
  EXPECT_FALSE(sub.object().IsActive());
  sub.ShowSubCamera(true);
  EXPECT_EQ(sub.Sub_Camera()->culling_mask, figures);
  EXPECT_EQ(camera.culling_mask, ~figures);
  sub.ShowSubCamera(false);
  EXPECT_EQ(camera.culling_mask, ~0u);

  // Unlike SetPos of the module, this doesn't wait for the end of the frame. The frame after it
  // shows that the module doesn't move the camera back.
  sub.SetMainCameraPos({1, 2, 3});
  EXPECT_TRUE(Near(camera.object().Position(), {1, 2, 3})) << "at once";
  Frames(1);
  EXPECT_TRUE(Near(camera.object().Position(), {1, 2, 3}));
}

}  // namespace

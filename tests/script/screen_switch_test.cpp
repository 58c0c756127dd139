/*
 * These tests check the transitions that hide a change of scene behind a picture of the old
 * screen. The camera's background is red when the picture is taken and green afterwards, so one
 * pixel from the middle tells which of the two is seen. The cameras given to a switch lose their
 * culling mask while it plays and must get it back at its end or release. A shared counter,
 * `done`, shows how often the end was reported.
 */
#include "engine/draw/painter.h"
#include "assets/asset_bundle_module.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "script/transitions/screen_switch_base.h"
#include "script/transitions/ui_mask_screen_switch_update.h"
#include "script/transitions/ui_switch_screen_update.h"
#include "tests/support/panels.h"

namespace {

using engine::Camera;
using engine::Color;
using engine::The;
using pelm::UI_SwitchScreen_Update;

class ScreenSwitches : public tests::SamplePanels {
 protected:
  ScreenSwitches() {
    The<engine::Screen>().Resize(400, 200);
    camera.clear = Camera::Clear::Color;
    camera.background = {1, 0, 0, 1};
  }

  // The first frames let loading begin, as the wait would be over at once if nothing were loading
  // yet. The last ones give what has arrived time to be set up.
  void FinishLoading() {
    Frames(2);
    WaitUntil([] { return !pelm::AssetBundleModule::GetInst()->IsLoadingAB(); });
    Frames(2);
  }
  static engine::Pixel Middle() { return The<engine::Painter>().PaintScreen().Get(200, 100); }

  // Made by its initializer, and so before the constructor's body sets its background.
  Camera& camera = Make("Camera").Add<Camera>();
  int done = 0;
};

TEST_F(ScreenSwitches, ShowTheOldScreenUntilItHasLeft) {
  auto& screen = UI_SwitchScreen_Update::Instance();
  FinishLoading();
  screen.AddCamera(camera);
  // Added twice on purpose. A second entry for the same camera could save a mask that is already 0
  // and give that back at the end.
  screen.AddCamera(camera);
  // 0.5 + 0.25 + 0.6 makes 1.35 s. So the end hasn't come after about 1.2 s, but it has after
  // about 1.4 s, when the delayed call at 1.5 s is still due.
  screen.DoCaptureAndPlay(0.5f, 0.25f, true, [this] { ++done; });  // the animation takes 0.6 s
  bool is_called = false;
  screen.DelayCallLuaFunction(1.5f, [&] { is_called = true; });
  camera.background = {0, 1, 0, 1};
  Frames(1);
  EXPECT_EQ(camera.culling_mask, 0u);
  EXPECT_EQ(Middle(), (engine::Pixel{255, 0, 0}));
  Seconds(1.2f);
  EXPECT_EQ(done, 0);
  Seconds(0.2f);
  EXPECT_EQ(done, 1);
  EXPECT_EQ(camera.culling_mask, ~0u);
  EXPECT_EQ(Middle(), (engine::Pixel{0, 255, 0}));
  EXPECT_FALSE(is_called);
  Seconds(0.2f);
  EXPECT_TRUE(is_called);  // the end of the switch has nothing to do with it
}

TEST_F(ScreenSwitches, GiveCamerasTheirSightBackWhateverHappens) {
  pelm::AssetBundleModule::GetInst()->ReleaseMode = pelm::AssetBundleReleaseMode::IMMEDIATELY;
  pelm::BundleTable::IsGCInThisLoading = true;  // what nobody holds goes at once
  auto* screen = &UI_SwitchScreen_Update::Instance();
  screen->DoCaptureAndPlay(0, 0, true, [this] { ++done; });  // nothing has loaded: the change is seen as it is
  Frames(4);
  EXPECT_EQ(done, 1);
  screen->AddCamera(camera);
  // Not all bits are set, so the check after the release proves that the saved mask returns and
  // not simply a full one.
  camera.culling_mask = 0xff;
  screen->DoCaptureAndPlay(0, 0, true, [this] { ++done; });
  // Starting anew reports the end of the running switch at once, so `done` goes from 1 to 2, yet
  // the camera stays blind for the new one.
  screen->DoCaptureAndPlay(0, 0, true, [this] { ++done; });  // the first ends with this
  EXPECT_EQ(done, 2);
  EXPECT_EQ(camera.culling_mask, 0u);
  // Released in the middle of a switch: the mask returns and the bundle is let go, but the
  // callback is dropped, so `done` is still 2 two seconds later.
  UI_SwitchScreen_Update::ReleaseAll();
  EXPECT_EQ(camera.culling_mask, 0xffu);
  EXPECT_FALSE(pelm::AssetBundleModule::GetInst()->GetLoadedAssetBundle("cut_screen.ormun3d"));
  Seconds(2);
  EXPECT_EQ(done, 2);

  screen = &UI_SwitchScreen_Update::Instance();  // and all comes anew
  Frames(4);
  // Without extra times only the animation's 0.6 s remain: not over after 0.3 s, over after 0.8 s.
  screen->DoCaptureAndPlay(0, 0, true, [this] { ++done; });
  Seconds(0.3f);
  EXPECT_EQ(done, 2);
  Seconds(0.5f);
  EXPECT_EQ(done, 3);
}

TEST_F(ScreenSwitches, CoverTheScreenWithItsOwnPicture) {
  auto& canvas = Make("Canvas");
  canvas.Add<engine::Canvas>();
  auto& cover = Make("Cover", &canvas).Add<engine::Image>();
  cover.area().SetSize({400, 200});
  auto& mask = canvas.Add<pelm::UI_MaskScreenSwitch_Update>();
  SetField(mask, "m_ImageMask", &cover);
  // The end isn't reported within the call but a frame later, when the picture has been taken. The
  // background turns green only after that, so red in the middle must come from the picture.
  mask.TryPlay([this] { ++done; });
  EXPECT_EQ(done, 0);
  Frames(1);
  EXPECT_EQ(done, 1);
  camera.background = {0, 1, 0, 1};
  EXPECT_EQ(Middle(), (engine::Pixel{255, 0, 0}));
  // At step 1 the cover hides nothing any more, and the camera's present background shows.
  mask.SetStep(1);
  EXPECT_EQ(mask.Step(), 1);
  EXPECT_EQ(Middle(), (engine::Pixel{0, 255, 0}));
}

TEST_F(ScreenSwitches, PutPicturesInFrontOfACamera) {
  pelm::ScreenSwitchBase screen;
  screen.AddCamera(camera);
  screen.SetWatchCamera(camera);
  // The picture has the size of the rectangle, 30x20, and not that of the 40x20 given beside it.
  EXPECT_EQ(screen.CaptureScreenshot({0, 0, 30, 20}, 40, 20)->Size(), engine::Vector2(30, 20));
  screen.CreateSprite({0, 0, 40, 20}, 40, 20);
  EXPECT_TRUE(Find("Camera/Sprite_"));
}

}  // namespace

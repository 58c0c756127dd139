/*
 * Checks how the size and quality of the picture follow the display, the chosen level and the
 * speed of the machine. DeviceTool works out a size from a level and the shape of the window, and
 * the tests read the result from the engine's Screen and Quality. DynamicResolution builds on that
 * size: it watches the frame rate and scales the picture down or up, normally when a scene
 * changes. Its tests play frames of a fixed length, so the averages are the same in each run.
 */
#include "config/device/device_tool.h"
#include "config/device/dynamic_resolution.h"
#include "engine/device/device.h"
#include "engine/render/screen.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/world.h"

namespace {

using engine::Quality;
using engine::The;
using engine::Vector2;
using pelm::DeviceTool;
using pelm::DynamicResolution;

class Picture : public tests::World {
 protected:
  // With this much memory the graphic level alone decides the texture limit. 1024 would force
  // small textures, as a later test shows.
  Picture() { The<engine::Device>().memory = 3000; }
  static Vector2 Size() { return The<engine::Screen>().Size(); }
};

/// Each display is one of another machine, and only the first size of a run counts as the machine's own.
class PictureSize : public Picture, public testing::WithParamInterface<std::array<Vector2, 5>> {};

TEST_P(PictureSize, FollowsTheShapeOfTheDisplay) {
  const auto [display, lowest, low, high, highest] = GetParam();
  The<engine::Screen>().Resize(static_cast<int>(display.x), static_cast<int>(display.y));
  // Each level has a base size that grows in one direction to fit the shape. Level 2 starts from
  // 1334x750: the wide 2400x1080 keeps the height and becomes 1667x750, while 2560x1600 keeps the
  // width and gets 1334 * 1600 / 2560 = 833.75, rounded up to 834.
  const Vector2 sizes[] = {lowest, low, high, highest};
  for (int level = 1; level <= 4; ++level) {
    DeviceTool::ResolutionLevel(level);
    EXPECT_EQ(Size(), sizes[level - 1]) << "level " << level;
  }
  // A level below the range counts as the lowest.
  DeviceTool::ResolutionLevel(-5);
  EXPECT_EQ(Size(), lowest);
}

INSTANTIATE_TEST_SUITE_P(
    Displays, PictureSize,
    testing::Values(std::array<Vector2, 5>{{{2400, 1080}, {1301, 585}, {1667, 750}, {2400, 1080}, {2400, 1080}}},
                    std::array<Vector2, 5>{{{1920, 1080}, {1040, 585}, {1334, 751}, {1920, 1080}, {1920, 1080}}},
                    std::array<Vector2, 5>{{{2560, 1600}, {1040, 650}, {1334, 834}, {1920, 1200}, {1920, 1200}}}));

TEST_F(Picture, AGraphicLevelChoosesWhatItCosts) {
  The<engine::Screen>().Resize(2400, 1080);
  struct {
    int level, shaders, textures;
  } rows[] = {{2, 200, 0}, {3, 100, 1}, {1, 300, 0}, {0, 300, 0}, {-2147483647 - 1, 300, 0}, {2147483647, 100, 1}};
  for (const auto& row : rows) {
    DeviceTool::ApplyGraphicLevel(row.level);
    EXPECT_EQ(The<Quality>().shader_level, row.shaders) << row.level;
    EXPECT_EQ(The<Quality>().texture_limit, row.textures) << row.level;
  }
}

TEST_F(Picture, LittleMemoryMeansSmallTextures) {
  The<engine::Device>().memory = 1024;
  // Level 1 alone would leave the limit at 0, but little memory overrides it.
  DeviceTool::ApplyGraphicLevel(1);
  EXPECT_EQ(The<Quality>().texture_limit, 1);
  EXPECT_EQ(DeviceTool::MemoryLevel(), pelm::DeviceLevel::Low);
}

TEST_F(Picture, ALostSizeIsPutBack) {
  // A width of 0 isn't taken literally, and the picture gets 1334x750 instead.
  DeviceTool::SetResolution(0, 720);
  EXPECT_EQ(Size(), Vector2(1334, 750));
  DeviceTool::SetResolution(1000, 500);
  // This changes the picture behind the tool's back. KeepResolution has to restore the size that
  // was last set through the tool.
  The<engine::Screen>().SetPictureSize(800, 600);
  DeviceTool::KeepResolution();
  EXPECT_EQ(Size(), Vector2(1000, 500));
}

TEST_F(Picture, FollowsTheWindowThatThePlayerDrags) {
  auto& screen = The<engine::Screen>();
  screen.Resize(1920, 1080);
  DeviceTool::ResolutionLevel(1);
  EXPECT_EQ(Size(), Vector2(1040, 585));
  // The level stays in force when the window changes: the base width of 1040 is kept and the
  // height follows the square shape.
  screen.Resize(1200, 1200);
  EXPECT_EQ(Size(), Vector2(1040, 1040));
  EXPECT_EQ(DeviceTool::RawResolution().height, 1200);
  // Level 1 would give 1170x585 at this shape.
  screen.Resize(600, 300);  // no finer than the window
  EXPECT_EQ(Size(), Vector2(600, 300));
  // A size set by hand is also refitted later: the width of 300 stays and the height becomes 300
  // in the square window.
  DeviceTool::SetResolution(300, 150);
  screen.Resize(1200, 1200);
  EXPECT_EQ(Size(), Vector2(300, 300));
}

TEST_F(Picture, EdgesAreSmoothedOnTheHighestLevelOnly) {
  DeviceTool::SetAntiAliasing(2);
  // The switch alone does nothing on level 2. It is remembered, though, so level 3 takes effect at
  // once without a second call.
  DeviceTool::EnableAntiAliasing(true);
  EXPECT_EQ(The<Quality>().samples, 0);
  DeviceTool::SetAntiAliasing(3);
  EXPECT_EQ(The<Quality>().samples, 2);
  DeviceTool::EnableAntiAliasing(false);
  EXPECT_EQ(The<Quality>().samples, 0);
}

/// One scene after the other on a machine that makes so many frames in a second. In each the player looks away for a
/// while, which says nothing about the machine.
class SlowMachine : public Picture {
 protected:
  SlowMachine() {
    The<engine::Screen>().Resize(2400, 1080);
    DeviceTool::ResolutionLevel(2);
  }
  /// Gives the size that the next scene gets.
  Vector2 PlayScene(int frame_rate) {
    // One second of play, then 3 seconds of pause at 10 frames a second, then 2 more seconds of
    // play. If the pause were counted, it would drag the average down and the sizes below would be
    // wrong.
    Frames(frame_rate, 1 / static_cast<float>(frame_rate));
    The<engine::FrameLoop>().SetPaused(true);
    Frames(30, 0.1f);
    The<engine::FrameLoop>().SetPaused(false);
    Frames(2 * frame_rate, 1 / static_cast<float>(frame_rate));
    resolution.SceneChange();
    return Size();
  }
  // Members are made before the constructor's body runs, so this component exists before level 2
  // is set. It must therefore take its original size later than at its creation.
  DynamicResolution& resolution = Make("resolution").Add<DynamicResolution>();
};

TEST_F(SlowMachine, GetsSmallerPicturesAndLargerOnesAgain) {
  Frames();
  EXPECT_EQ(DynamicResolution::Inst(), &resolution);
  // At 20 frames a second each scene gets a smaller picture until 1150x517, about 0.69 of the
  // original 1667x750, where it stops.
  for (const Vector2 size : {Vector2(1366, 615), {1256, 565}, {1155, 519}, {1150, 517}, {1150, 517}}) {
    EXPECT_EQ(PlayScene(20), size);
  }
  // On the way up each step adds about a tenth, as from 1150 to 1265, and the original size is the
  // ceiling.
  for (const Vector2 size : {Vector2(1265, 568), {1391, 624}, {1530, 686}, {1667, 750}, {1667, 750}}) {
    EXPECT_EQ(PlayScene(60), size);
  }
}

TEST_F(SlowMachine, CanChangeItsPictureWhileASceneGoesOn) {
  // No scene change is called here. Five slow seconds lead to the size that the test above reaches
  // after two scenes, and after Stop the same five seconds change nothing.
  resolution.OnlyOnSceneChange = false;
  resolution.InvokeRecursively = -1;
  Frames(20 * 5, 1 / 20.0f);
  EXPECT_EQ(Size(), Vector2(1256, 565));
  resolution.Stop();
  Frames(20 * 5, 1 / 20.0f);
  EXPECT_EQ(Size(), Vector2(1256, 565));
}

TEST_F(SlowMachine, CanBeginWithASmallerPicture) {
  // It must be set before the first frame. 0.8 of 1667 is 1333.6, and the fraction is cut off. A
  // scene change without slow frames then returns to the full size.
  resolution.StartingRatioOverride = 0.8f;
  Frames();
  EXPECT_EQ(Size(), Vector2(1333, 600));
  resolution.SceneChange();
  EXPECT_EQ(Size(), Vector2(1667, 750));
}

TEST_F(SlowMachine, ShowsItsFigures) {
  // The label sits on the same object as the component, which writes its figures there.
  auto& label = resolution.object().Add<engine::Text>();
  resolution.EnableText = true;
  Frames(31, 1 / 20.0f);
  EXPECT_EQ(label.GetText(),
            "20 FPS - 20 Avg FPS\nResolution at next refresh: 1667x750\nOriginal resolution: 1667x750\n"
            "Current res and modifier: 1667x750 * 1\nMode: only at scene change 1 times\n      based on scene average");
  resolution.Destroy();
  EXPECT_FALSE(DynamicResolution::Inst());
}

}  // namespace

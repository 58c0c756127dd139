/*
 * These tests check how UIManager gets its root objects, fits them to the screen and looks up
 * numbered pictures. GetInst builds the canvas, camera and root if the scene has no canvas, and
 * otherwise takes over what it finds there. The picture tables are read from bundles by
 * LoadUIConfig, which has to run again after the bundles change.
 */
#include "script/ui/ui_manager.h"

#include "config/client/client.h"
#include "config/log/debug_log.h"
#include "engine/device/device.h"
#include "engine/input/event_system.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_files.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "script/ui/layers.h"
#include "tests/support/panels.h"

namespace {

using engine::The;
using pelm::UIConfigTypeEnum;
using pelm::UIManager;

class InterfaceRoot : public tests::Panels {};

TEST_F(InterfaceRoot, IsBuiltWhereTheSceneHasNone) {
  The<engine::Device>().dots_per_inch = 420;
  UIManager* manager = UIManager::GetInst();
  ASSERT_TRUE(manager);
  EXPECT_EQ(manager->object().Path(), "UICanvas/GUIRoot");
  EXPECT_EQ(UIManager::UICamera()->object().tag, "GuiCamera");
  // Bits 5 and 8, since 0x120 is 0x20 + 0x100: the camera shows only these two layers.
  EXPECT_EQ(UIManager::UICamera()->culling_mask, 0x120u);
  EXPECT_EQ(UIManager::UIEventSystem()->DragThreshold(), 10);
  EXPECT_TRUE(Find("UICanvas/SafeCamera"));

  // Counted before and after a scene is loaded. The same number and the same manager show that the
  // interface outlived it and wasn't built a second time.
  const size_t objects = UIManager::UICanvasObj()->AllBelow<engine::Component>().size();
  The<engine::SceneFiles>().Load("none");  // whatever scenes do
  ExpectLogged("none");
  EXPECT_EQ(UIManager::GetInst(), manager);
  EXPECT_EQ(UIManager::UICanvasObj()->AllBelow<engine::Component>().size(), objects);
}

TEST_F(InterfaceRoot, FitsEveryScreen) {
  // The layout is made for 1334x750, and the canvas never gets smaller than that. A wider screen
  // keeps the height: 750 * 2340 / 1080 = 1625. A narrower one keeps the width: 1334 * 768 / 1024
  // = 1000.5.
  struct {
    int width, height;
    engine::Vector2 canvas;
  } rows[] = {{1334, 750, {1334, 750}}, {2340, 1080, {1625, 750}}, {1024, 768, {1334, 1000.5f}}};
  for (const auto& row : rows) {
    The<engine::Screen>().Resize(row.width, row.height);
    Make("Canvas");
    UIManager::GetInst();
    Frames(2);
    const engine::Vector2 size = UIManager::GUIRoot()->Get<engine::Area>()->Size();
    EXPECT_NEAR(size.x, row.canvas.x, 0.1f) << row.width;
    EXPECT_NEAR(size.y, row.canvas.y, 0.1f) << row.width;
    EXPECT_FLOAT_EQ(UIManager::ScreenWidthScale(), row.width / 1334.0f);
    The<engine::Screen>().Resize(1000, 750);  // the player drags the window
    Frames(1);
    EXPECT_NEAR(UIManager::GUIRoot()->Get<engine::Area>()->Width(), 1334, 0.1f);
    // Removes the whole interface at once, so that GetInst builds a new one for the next row.
    UIManager::UICanvasObj()->DestroyNow();
  }
}

TEST_F(InterfaceRoot, IsTakenOverFromTheScene) {
  auto& canvas = Make("UICanvas");
  canvas.Add<engine::Canvas>();
  auto& camera = Make("UICamera", &canvas).Add<engine::Camera>();
  pelm::DebugLog::SetEnableState(true, false);
  // The scene has a canvas but no root, and then nothing is built in its place: the result is null
  // and the log says why.
  EXPECT_FALSE(UIManager::GetInst());
  ExpectLogged("Can't find GUIRoot!!!");

  // The root is found by its tag, as its name is a different one.
  Make("Panels", &canvas).tag = "GUIRoot";
  ASSERT_TRUE(UIManager::GetInst());
  EXPECT_EQ(UIManager::UICamera(), &camera);
  EXPECT_EQ(camera.object().tag, "GuiCamera");

  auto& other = Make("OtherCamera", &canvas);
  camera.object().DestroyNow();
  // The first camera is gone, and this one isn't called UICamera, so only its tag can lead Reset
  // to it.
  other.tag = "GuiCamera";
  auto& other_camera = other.Add<engine::Camera>();
  UIManager::GetInst()->Reset();
  EXPECT_EQ(UIManager::UICamera(), &other_camera);
}

TEST_F(InterfaceRoot, KnowsWhereNumberedPicturesAre) {
  const std::string folder = "lua_config_client/ABFileConfig";
  // The columns run in parallel: the second id, 2, belongs to the second bundle and the second
  // asset, \"Ben\". The icon table is a list instead of an object and so can't be read, while the
  // one for skills is merely empty.
  tests::BundleFiles tables = {
      {folder + "Head.json", R"({"id": [1, 2], "ab_name": ["heads", "heads"], "asset_name": ["Ada", "Ben"]})"},
      {folder + "Icon.json", "[]"},
      {folder + "Skill.json", R"({"id": []})"},
      {folder + "UI.json", R"({"id": [1], "ab_name": ["other"], "asset_name": ["Ada"]})"}};
  tests::StartBundles(tables);
  UIManager& manager = *UIManager::GetInst();
  manager.LoadUIConfig();
  ExpectLogged("client/ABFileConfigIcon");

  EXPECT_EQ(manager.GetUIConfigName(0, 2), "Ben");
  EXPECT_EQ(manager.GetUIConfig(UIConfigTypeEnum::UIOther, 1)->ABName, "other");  // the lost ones keep their places
  // Both the heads and the last table have an \"Ada\"; the search by name gives the one from the
  // earlier table.
  EXPECT_EQ(manager.GetUIConfig("Ada")->ABName, "heads");

  // In turn: an unknown id, a table that was lost, a type whose table isn't loaded, a number
  // beyond the last type and a negative one. Each gives an empty name and its own log line.
  struct {
    int type, id;
    const char* problem;
  } rows[] = {
      {0, 9, "dic not ContainsKey type[Head],id[9]"},
      {1, 1, "configDicList[(int)type[Icon]] == null"},
      {4, 1, "GetUIConfig error: type [Review] < configDicList.Count[4]"},
      {7, 1, "GetUIConfig error: type [7] < UIConfigTypeEnum.Num[Num]"},
      {-1, 1, "GetUIConfig error: type [-1]"},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(manager.GetUIConfigName(row.type, row.id), "");
    ExpectLogged(row.problem);
  }

  // Only such a build reads a fifth table. Type 4, which was out of range above with four tables,
  // now finds its picture.
  pelm::Client::IsReviewBuild = true;
  tables[folder + "Review.json"] = R"({"id": [1], "ab_name": ["review"], "asset_name": ["Logo"]})";
  tests::StartBundles(tables);
  manager.LoadUIConfig();
  ExpectLogged("Icon");
  EXPECT_EQ(manager.GetUIConfigName(4, 1), "Logo");
}

}  // namespace

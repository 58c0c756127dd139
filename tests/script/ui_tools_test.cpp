/*
 * Exercises the interface tools on a scene with one button and on icons packed into a bundle for
 * each test. The fixture maps the ids 1 to 3 to three pictures by a config table, starts the
 * bundles and then loads the interface config. Pictures arrive some frames after they were asked
 * for, so the tests run frames before they look. The last test starts the sample package instead,
 * because it needs a real notice panel.
 */
#include "script/ui/ui_tools.h"

#include "engine/animation/clip_player.h"
#include "engine/input/pointers.h"
#include "engine/material/image_file.h"
#include "engine/material/material.h"
#include "engine/render/camera.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/ui_button_helper.h"
#include "script/boxes/ui_message_info_update.h"
#include "script/panels/panel_manager.h"
#include "script/ui/ui_manager.h"
#include "tests/support/panels.h"
#include "tests/support/places.h"

namespace {

using engine::Button;
using engine::Image;
using engine::SceneObject;
using engine::Sprite;
using engine::The;
using pelm::UITools;
using State = UITools::ButtonSpriteState;

/// With the icons 1 to 3.
class Tools : public tests::Panels {
 protected:
  // The base and the members below are ready before this body runs, so the button exists before
  // the bundles do. The JSON holds parallel columns: id 2 is the second entry of each list, the
  // asset two in the bundle icons. The file replaces the empty table that packing writes under the
  // same name.
  Tools() {
    const std::string picture = engine::WritePng(engine::Texture(1, 1));
    tests::StartBundles({{"icons/one.png", picture},
                         {"icons/two.png", picture},
                         {"icons/three.png", picture},
                         {"lua_config_client/ABFileConfigIcon.json",
                          R"({"id": [1, 2, 3], "ab_name": ["icons", "icons", "icons"],
                              "asset_name": ["one", "two", "three"]})"}});
    pelm::UIManager::GetInst()->LoadUIConfig();
  }

  // A missing sprite gives "none", which keeps it apart from a sprite whose name is empty.
  static std::string NameOf(const std::shared_ptr<Sprite>& sprite) { return sprite ? sprite->name : "none"; }

  // These three are set up in this order, and both components sit on the same object, which is
  // what the button tools are handed.
  SceneObject& object = Make("Button");
  Image& image = object.Add<Image>();
  Button& button = object.Add<Button>();
};

TEST_F(Tools, ShowThePictureThatWasAskedForLast) {
  std::vector<int> arrived;
  // Three requests for one image are made without a frame between them. The last one wins, and the
  // callbacks of the two it overtook are not run, so arrived holds just 3.
  UITools::SetImageSpriteWithCallback(&image, 1, 1, [&] { arrived.push_back(1); });
  UITools::SetImageSpriteWithCallback(&image, 1, 2, [&] { arrived.push_back(2); });
  UITools::SetImageSpriteWithCallback(&image, 1, 3, [&] { arrived.push_back(3); });
  Frames(3);
  EXPECT_EQ(NameOf(image.GetSprite()), "three");
  EXPECT_EQ(arrived, std::vector<int>{3});

  button.SetLook(engine::Control::Look::Sprites);
  // Requests for different states of one button don't displace each other: pressed gets picture 1
  // and disabled gets picture 2.
  UITools::SetButtonSpriteState(&object, 1, 1, State::Pressed);
  UITools::SetButtonSpriteState(&object, 1, 2, State::Disabled);
  Frames(3);
  EXPECT_EQ(NameOf(button.GetSprites().pressed), "one");
  EXPECT_EQ(NameOf(button.GetSprites().disabled), "two");

  // A null image is reported in the log and otherwise ignored.
  UITools::SetImageSprite(nullptr, 1, 1);
  ExpectLogged("ChangeImageSprite error: image is null");
}

TEST_F(Tools, TurnThingsGrey) {
  // The first sprite has an empty name, by which it is recognised once the grey one has been taken
  // away.
  image.SetSprite(std::make_shared<Sprite>());
  // Without a disabled sprite there is nothing to show as grey, so the call logs this and adds no
  // helper to the object.
  UITools::SetButtonGray(&object, true);
  ExpectLogged("Please Set Disabled Sprite for Button");
  EXPECT_FALSE(object.Get<pelm::UIButtonHelper>());

  // This is a copy of the set; the disabled sprite reaches the button through SetSprites.
  auto sprites = button.GetSprites();
  sprites.disabled = std::make_shared<Sprite>();
  sprites.disabled->name = "grey";
  button.SetSprites(sprites);
  UITools::SetButtonGray(&object, true);
  EXPECT_EQ(NameOf(image.GetSprite()), "grey");
  UITools::SetButtonGray(&object, false);
  EXPECT_EQ(NameOf(image.GetSprite()), "");

  The<engine::Folders>().package = tests::Places::Sample() + "/package";
  // The result follows the argument here: true with a material put on the image, false with the
  // material taken off.
  EXPECT_TRUE(UITools::SetGrayImageType(&image, true));
  EXPECT_TRUE(image.material);
  EXPECT_FALSE(UITools::SetGrayImageType(&image, false));
  EXPECT_FALSE(image.material);
}

TEST_F(Tools, HideAndFindTheInterface) {
  // Hiding turns off both the camera and the pointers, and showing has to bring back both, or the
  // interface would be visible but deaf to touches.
  UITools::HideAllUI(true);
  EXPECT_FALSE(pelm::UIManager::UICamera()->IsEnabled());
  EXPECT_FALSE(The<engine::Pointers>().is_enabled);
  UITools::HideAllUI(false);
  EXPECT_TRUE(pelm::UIManager::UICamera()->IsEnabled());
  EXPECT_TRUE(The<engine::Pointers>().is_enabled);

  SceneObject& label = Make("Label", &object);
  // With null for the parent the search isn't bound to one object. With a parent it looks below it
  // and leaves out the parent itself, so the label doesn't find itself.
  EXPECT_EQ(UITools::GetObjByFindChild(nullptr, "Label"), &label);
  EXPECT_EQ(UITools::GetObjByFindChild(&label, "Label"), nullptr);
  EXPECT_EQ(UITools::GetComponentByFindChild(nullptr, "Button", "Image"), &image);
  // The rectangle starts at 10, 10 and is 20 wide and 5 high, so the picture measures 20 by 5. The
  // same call leaves a file in the data folder.
  EXPECT_EQ(UITools::CaptureScreen(engine::Rect{10, 10, 20, 5})->Size(), engine::Vector2(20, 5));
  EXPECT_TRUE(engine::IsFile(The<engine::Folders>().data + "/ScreenShot.png"));
}

TEST_F(Tools, PlayNoticesOnce) {
  tests::StartSample();
  // Loaded again because StartSample has put another package in the place of the fixture's.
  pelm::UIManager::GetInst()->LoadUIConfig();
  engine::Ref<pelm::UI_MessageInfo_Update> notice;
  // The callback fills in notice, so it must have run before the first use of notice below.
  pelm::PanelManager::CreatePanel(
      "UI_MessageInfo_Panel",
      [&](SceneObject& panel) {
        notice = panel.Get<pelm::UI_MessageInfo_Update>();
        notice->SetMessageInfoText("First");
      },
      false);
  Seconds(1.5f);
  int completed = 0;
  notice->SetCompleteFunc(engine::Callable([&] { ++completed; }));
  // At the check below 3 seconds have passed since the first text but 1.5 since this one, and the
  // notice is still up. The two texts together end in one call of the complete function.
  notice->SetMessageInfoText("Second");  // begins anew
  notice->SetMessageInfoIcon(1, 2);
  Seconds(1.5f);
  EXPECT_TRUE(notice->object().IsActive());
  EXPECT_TRUE(Find("UI_MessageInfo_Panel/Node_Notice/Image_BG/Image_Icon"));
  Seconds(5);
  EXPECT_FALSE(notice->object().IsActive());
  EXPECT_EQ(completed, 1);
}

}  // namespace

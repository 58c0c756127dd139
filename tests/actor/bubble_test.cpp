/*
 * Checks the bubbles that hang over a person: where they stand, when they hide, how they turn grey
 * and when they go. The fixture makes a main camera at the origin, a person in front of it and a
 * game manager. A test adds a BubbleInfo to the person, lets frames pass until its interface
 * object has been made, and then looks at that object or at texts found by path. Changes to a
 * bubble mostly need a further frame before they can be seen.
 */
#include "actor/bubbles/bubble_info.h"
#include "actor/camera/camera_module.h"
#include "actor/doll/doll_control.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/render/camera.h"
#include "engine/ui/graphics/text.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "tests/support/panels.h"

namespace {

using engine::Camera;
using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::BubbbleTypeEnum;
using pelm::BubbleInfo;

/// A person who stands 10 units before the main camera, and a game.
class Bubbles : public tests::SamplePanels {
 protected:
  Bubbles() {
    camera.object().tag = "MainCamera";
    person.SetPosition({0, 0, 10});
    pelm::AppFacade::Instance().AddManager("GameManager", Make("GameManager").Add<pelm::GameManager>());
  }

  BubbleInfo& Add(BubbbleTypeEnum type) {
    auto& bubble = person.Add<BubbleInfo>();
    bubble.EBubbleType = type;
    return bubble;
  }
  static std::string TextAt(const std::string& path) {
    // A missing path gives "nothing", which a failed comparison can print. An object that is found
    // must have a Text.
    const SceneObject* object = Find(path);
    return object ? object->Get<engine::Text>()->GetText() : "nothing";
  }

  Camera& camera = Make("Camera").Add<Camera>();
  SceneObject& person = Make("Ada");
};

TEST_F(Bubbles, FollowAndFaceTheCamera) {
  BubbleInfo& bubble = Add(BubbbleTypeEnum::BUBBLE_WORD);
  bubble.UIOffset = {0, 2, 0};
  bubble.RotateSameCamera = true;
  bubble.SetText("Ahoy!", "");
  // The object is null until it has been made. One more frame then lets the bubble place it.
  WaitUntil([&] { return bubble.UIRootObj() != nullptr; });
  Frames(1);
  EXPECT_EQ(bubble.UIRootObj()->Path(), "3DGUINodeRoot/3DGUIRoot/Ada_BubbleWord");
  EXPECT_EQ(TextAt("Ada_BubbleWord/Node_Bubble/Image_BG/Text_Word"), "Ahoy!");
  EXPECT_TRUE(engine::Near(bubble.UIRootObj()->Position(), Vector3(0, 2, 10)));
  EXPECT_NEAR(bubble.UIRootObj()->LocalScale().x, 0.5f, 1e-4f);

  person.SetPosition({4, 0, 20});
  pelm::CameraModule::Instance().SetRot(engine::FromEuler({0, 10, 0}));
  // The camera module hands its pose to the camera at the end of a frame, so the bubble can copy
  // the new rotation in the second one.
  Frames(2);
  EXPECT_TRUE(engine::Near(bubble.UIRootObj()->Position(), Vector3(4, 2, 20)));
  EXPECT_TRUE(engine::Near(bubble.UIRootObj()->Rotation(), camera.object().Rotation()));

  SceneObject& mark = Make("RootBuff", &person);
  mark.SetLocalPosition({0, 1, 0});
  person.Add<pelm::DollControl>().SetActorCtrl(&person.Add<pelm::OrmunActorCtrl>());
  bubble.SetTransToHeadMarkPos(true);
  Frames(1);
  // The mark is at (4, 1, 20) in the world, and UIOffset adds 2 to its height.
  EXPECT_TRUE(engine::Near(bubble.UIRootObj()->Position(), Vector3(4, 3, 20)));
}

TEST_F(Bubbles, HideWhereTheyCanNotBeSeen) {
  // The rows are: just within the length, just beyond it, near but behind the camera, behind it
  // with a length of 0, which switches the check off, and far to the side. The last is about 10.3
  // units away, well within 50, but some 61 degrees off the camera's forward direction.
  struct {
    Vector3 at;
    float length;
    bool is_seen;
  } rows[] = {{{0, 0, 10}, 10, true},
              {{0, 0, 10.1f}, 10, false},
              {{0, 0, -5}, 10, false},
              {{0, 0, -5}, 0, true},
              {{9, 0, 5}, 50, false}};
  BubbleInfo& bubble = Add(BubbbleTypeEnum::BUBBLE_INFO);
  WaitUntil([&] { return bubble.UIRootObj() != nullptr; });
  for (const auto& row : rows) {
    person.SetPosition(row.at);
    bubble.CheckCameraCanViewLength = row.length;
    Frames(1);
    EXPECT_EQ(bubble.UIRootObj()->IsActive(), row.is_seen) << row.at.z << " within " << row.length;
  }
  // With the check off, the show state alone is left to hide the bubble.
  bubble.CheckCameraCanViewLength = 0;
  bubble.Set3DUIShowState(false);
  Frames(1);
  EXPECT_FALSE(bubble.UIRootObj()->IsActive());
}

TEST_F(Bubbles, TurnGrey) {
  BubbleInfo& bubble = Add(BubbbleTypeEnum::BUBBLE_DWORLDTITLE);
  bubble.SetText("Harbour", "Level 10");
  WaitUntil([&] { return bubble.UIRootObj() != nullptr; });
  const std::string node = "Ada_BubbleDWorldTitle/Node_Bubble/";
  EXPECT_EQ(TextAt(node + "Node_BubbleBG/Text_Title"), "Harbour");
  EXPECT_EQ(TextAt(node + "Node_BubbleBG/Image_BubbleBG/Text_Desc"), "Level 10");
  // Grey is a branch of its own and no mere change of colour: the same texts have to appear there,
  // the description under another node name.
  bubble.SetTitleGray(true);
  EXPECT_FALSE(Find(node + "Node_BubbleBG"));
  EXPECT_EQ(TextAt(node + "Node_BubbleBGGray/Text_Title"), "Harbour");
  EXPECT_EQ(TextAt(node + "Node_BubbleBGGray/Image_BubbleBGGray/Text_Unlock_Level"), "Level 10");

  person.SetActive(false);  // the new one is grey again
  person.SetActive(true);
  Frames(3);
  EXPECT_TRUE(Find(node + "Node_BubbleBGGray"));

  bubble.Release3DUI(false);  // and so is one that is asked for again
  bubble.IsLoadOk = false;
  Frames(3);
  EXPECT_TRUE(Find(node + "Node_BubbleBGGray"));
  EXPECT_FALSE(Find(node + "Node_BubbleBG"));
}

TEST_F(Bubbles, GoWhenTheyAreReleased) {
  BubbleInfo& bubble = Add(BubbbleTypeEnum::BUBBLE_CUSTOM);
  SceneObject* created = nullptr;
  const auto take = [&](SceneObject* object) { created = object; };
  bubble.Create3DUIByCustomPrefab("Sign", "UI_BubbleWord_Item", false, take);
  Frames(2);
  ASSERT_TRUE(created);
  EXPECT_EQ(created->name, "Sign");
  Add(BubbbleTypeEnum::BUBBLE_CUSTOM).Create3DUIByCustomPrefab("Second", "UI_BubbleWord_Item", false, take);
  EXPECT_EQ(created->name, "Second") << "its template was there already";
  // With true the object stays for about a second: it is there after 0.9 seconds and gone after
  // 1.1.
  bubble.Release3DUI(true);
  Seconds(0.9f);
  EXPECT_TRUE(bubble.UIRootObj());
  Seconds(0.2f);
  EXPECT_FALSE(bubble.UIRootObj());

  // Clearing the flag makes the bubble ask for its object again, even after a release.
  bubble.IsLoadOk = false;
  Frames(3);
  EXPECT_TRUE(bubble.UIRootObj());
  // Static, so it reaches this bubble without being given it.
  BubbleInfo::ReleaseAllSubNode();
  Frames(3);
  EXPECT_FALSE(bubble.UIRootObj());
}

}  // namespace

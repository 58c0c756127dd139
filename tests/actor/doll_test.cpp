/*
 * Takes dolls through their lives in a small game with two figures, Mira and Post: a plan makes
 * the doll, its figure comes from a pool, and releasing the doll switches the figure off again.
 * Callbacks append to one shared text in the order in which they are called, so a single
 * comparison shows who was told, when, and with which figure. A figure that has to be loaded first
 * isn't there when the doll is made, so the cases finish loading or run frames before they look at
 * it.
 */
#include "actor/doll/doll_control.h"

#include "actor/doll/rt_camera_ctrl.h"
#include "engine/base/random.h"
#include "engine/object/layers.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/graphics/raw_image.h"
#include "framework/game_modules.h"
#include "tests/actor/figures.h"

namespace {

using engine::Ref;
using engine::SceneObject;
using engine::The;
using engine::Vector3;
using pelm::DollControl;
using pelm::DollTypeEnum;
using pelm::NewDoll;

class Doll : public tests::Figures {
 protected:
  Doll() { files["Material/UI_NoAlpha.material.json"] = "{}"; }
  /// Its answers, each with the figure that there was then.
  DollControl::Loaded Note(std::string who) {
    // The callback keeps its own copy of who, as it is called long after Note has returned.
    // Without a figure ModelObj is null, which is noted as none.
    return [this, who](DollControl& doll) {
      answers += who + ":" + (doll.ModelObj() ? doll.ModelObj()->name : "none") + " ";
    };
  }
  static int FiguresInUse() {
    int active = 0;
    // IsActive adds 0 or 1, so a figure that lies switched off under the root isn't counted.
    for (const SceneObject* figure : pelm::PoolRoot(pelm::PoolRootType::ACTOR).Children()) active += figure->IsActive();
    return active;
  }
  std::string answers;
};

TEST_F(Doll, IsFollowedByAFigureFromAPool) {
  NewDoll plan{.model = "Mira", .scale = 150, .name = "Ada", .position = {1, 0, 2}, .type = DollTypeEnum::Player};
  DollControl& doll = DollControl::CreateDollAsync(plan, Note("Ada"));
  // Nothing is loaded yet: the doll exists without a figure, and its callback comes only when
  // loading is done.
  EXPECT_EQ(doll.ModelObj(), nullptr);
  FinishLoading();
  EXPECT_EQ(answers, "Ada:Mira ");
  SceneObject& figure = *doll.ModelObj();
  EXPECT_EQ(figure.Path(), "ActorRoot/Mira");
  EXPECT_EQ(figure.Position(), Vector3(1, 0, 2));
  // The plan's scale is in percent, so 150 becomes 1.5.
  EXPECT_EQ(figure.LocalScale().x, 1.5f);

  // The figure follows with the next frame, not at once. Until then it still stands at 1, 0, 2;
  // afterwards the 90 degrees have it face along x.
  doll.SetBornPos({4, 0, 4}, 90);
  EXPECT_EQ(figure.Position(), Vector3(1, 0, 2));
  Frames(1);
  EXPECT_EQ(figure.Position(), Vector3(4, 0, 4));
  EXPECT_NEAR(figure.Forward().x, 1, 1e-5);
  // Under custom control the doll no longer leads its figure: after a frame it is still at 9, 0, 9
  // and hasn't been pulled back to 4, 0, 4. When the control ends, the doll goes to the figure
  // instead.
  doll.SetCustomCtrlModel(true, true);
  figure.SetPosition({9, 0, 9});
  Frames(1);
  EXPECT_EQ(figure.Position(), Vector3(9, 0, 9));
  doll.SetCustomCtrlModel(false, true);
  EXPECT_EQ(doll.object().Position(), Vector3(9, 0, 9));

  // A second release must do no harm. The figure is switched off at once; the doll's object and
  // the bundle are looked for only after a frame.
  doll.Release();
  doll.Release();
  EXPECT_FALSE(figure.IsActive());
  Frames(1);
  EXPECT_EQ(The<engine::Scenes>().FindObject("Ada"), nullptr);
  EXPECT_FALSE(IsLoaded("mira"));
}

TEST_F(Doll, CanHaveItsFigureAtOnceIfThatIsLoaded) {
  // With the pool filled beforehand, CreateDoll has the figure when it returns, so ModelObj can be
  // used below without a frame in between.
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("Mira", {}, pelm::PoolRootType::ACTOR);
  FinishLoading();
  DollControl& doll = DollControl::CreateDoll({.model = "Mira", .type = DollTypeEnum::UIShow, .is_on_panel = true});
  SceneObject& figure = *doll.ModelObj();
  // On a panel the figure is moved to the UI layer. Release has to put it back on Character, the
  // layer of its prefab, or the next doll would get a figure on the wrong one.
  EXPECT_EQ(figure.layer, The<engine::Layers>().Find("UI"));
  doll.Release();
  EXPECT_FALSE(figure.IsActive());
  EXPECT_EQ(figure.layer, The<engine::Layers>().Find("Character"));
}

TEST_F(Doll, TellsOnceWhoeverWaitsForItsFigure) {
  const NewDoll plan{.model = "Mira", .name = "Ada", .type = DollTypeEnum::Player};
  DollControl& doll = DollControl::CreateDollAsync(plan, Note("a"));
  // The later request wins, but the earlier callback isn't lost: both are called once, in the
  // order they were given, and both find Post. Nobody hears of Mira, and its bundle doesn't stay
  // loaded.
  doll.TryReCreateDoll("Post", 100, Note("b"));  // while the first one loads
  FinishLoading();
  EXPECT_EQ(answers, "a:Post b:Post ");
  EXPECT_FALSE(IsLoaded("mira"));
  EXPECT_EQ(FiguresInUse(), 1);
  // Post is loaded already, yet the callback mustn't run inside CreateDollAsync, when the caller
  // doesn't have the returned reference yet. It comes with the next frame.
  DollControl& other = DollControl::CreateDollAsync({.model = "Post", .type = DollTypeEnum::Npc}, Note("other"));
  EXPECT_EQ(answers, "a:Post b:Post ") << "who makes it isn't ready yet";
  Frames(1);
  // The exchange compares the whole text and at the same time cuts off the part about other, so
  // the checks below go on from a and b alone.
  EXPECT_EQ(std::exchange(answers, "a:Post b:Post "), "a:Post b:Post other:Post ");
  other.Release();

  // A model that doesn't exist is answered too, with none. The doll doesn't keep Post meanwhile,
  // so no figure is in use afterwards.
  doll.TryReCreateDoll("Nobody", 100, Note("c"));
  ExpectLogged("no this prefab:nobody");
  FinishLoading();
  EXPECT_EQ(answers, "a:Post b:Post c:none ");
  EXPECT_EQ(FiguresInUse(), 0);
  errors.clear();

  // The doll is released before Mira has come: d is never called, and the bundle that arrives for
  // nobody isn't kept.
  doll.TryReCreateDoll("Mira", 100, Note("d"));
  doll.Release();
  FinishLoading();
  EXPECT_EQ(answers, "a:Post b:Post c:none ");
  EXPECT_FALSE(IsLoaded("mira"));
}

TEST_F(Doll, HasABodyIfItWalksOrIsSomebodyToTalkTo) {
  struct {
    DollTypeEnum type;
    bool walks, has_body;
  } rows[] = {
      {DollTypeEnum::Monster, false, false}, {DollTypeEnum::Monster, true, true}, {DollTypeEnum::Npc, false, true}};
  // All rows can be tapped, so only type and walking make the difference: a monster that stands
  // has no collider, an Npc has one even when it stands. The agent depends on walking alone.
  for (const auto& row : rows) {
    const DollControl& doll =
        DollControl::CreateDollAsync({.type = row.type, .walks = row.walks, .can_be_tapped = true});
    EXPECT_EQ(doll.object().Get<engine::CapsuleCollider>() != nullptr, row.has_body);
    EXPECT_EQ(doll.NavAgent() != nullptr, row.walks);
  }
}

TEST_F(Doll, ShowsItsPictureOnAPanel) {
  SceneObject& panel = Make("Panel");
  auto& image = panel.AddChild("Image").Add<engine::RawImage>();
  const NewDoll plan{.model = "Mira",
                     .name = "Ada",
                     .position = {0, -1, 3},
                     .type = DollTypeEnum::UIShowRt,
                     .picture_width = 64,
                     .picture_height = 32};
  DollControl& doll = DollControl::CreateDollAsync(plan);
  // The image is handed over before there is a texture for it, so it stays hidden until the figure
  // has come.
  doll.SetImageRT(image, true);
  EXPECT_FALSE(image.object().IsActive());
  FinishLoading();
  ASSERT_TRUE(image.GetTexture());
  EXPECT_TRUE(image.object().IsActive());
  EXPECT_EQ(image.GetTexture()->Size(), engine::Vector2(64, 32));
  EXPECT_EQ(doll.object().Parent()->Path(), "RTCameraRoot/RTCamera");
  // The plan's 0, -1, 3 has become 10, -201, 3: picture figures stand 10 to the side and 200 below
  // the place their plan names.
  EXPECT_EQ(doll.ModelObj()->Position(), Vector3(10, -201, 3));
  const auto texture = image.GetTexture();
  // The camera follows the image's visibility. While the panel is hidden nobody sees the picture,
  // so it needn't be drawn.
  for (const bool shown : {false, true}) {
    panel.SetActive(shown);
    Frames();
    EXPECT_EQ(The<engine::Scenes>().FindObject("RTCamera")->Get<engine::Camera>()->IsActive(), shown);
  }

  // Another model keeps camera and texture, so the image needs no new one. Post's prefab is on
  // Character and must be moved to the doll's layer as well.
  doll.TryReCreateDoll("Post", 100);
  FinishLoading();
  EXPECT_EQ(image.GetTexture(), texture) << "the new figure is seen where the old one was";
  EXPECT_EQ(doll.ModelObj()->layer, doll.object().layer);

  SceneObject& figure = *doll.ModelObj();
  // A child switched off during use must be on again for the next user. IsActiveSelf is asked,
  // since the figure as a whole is inactive after the release.
  figure.Find("Shadow")->SetActive(false);
  doll.Release();
  EXPECT_TRUE(figure.Find("Shadow")->IsActiveSelf());
  EXPECT_EQ(image.GetTexture(), nullptr);
  EXPECT_EQ(figure.layer, The<engine::Layers>().Find("Character"));
  Frames(1);
  EXPECT_EQ(The<engine::Scenes>().FindObject("RTCamera"), nullptr);
}

TEST_F(Doll, LeavesItsFigureToDie) {
  // The effect of an opened box gets its pool before the doll dies, so that it is there when Die
  // asks for it.
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("BCommon_Box_Gold");
  DollControl& doll = DollControl::CreateDollAsync({.model = "Mira", .name = "Box", .type = DollTypeEnum::Treasure});
  FinishLoading();
  // A Ref can be asked later whether the figure still exists, which a plain reference can't.
  const Ref<SceneObject> figure = doll.ModelObj();
  // The doll is gone after a frame, but its figure stays to play the death clip of one second. At
  // 1.1 seconds it is switched off, though not destroyed.
  doll.Die(true);
  Frames(1);
  EXPECT_EQ(The<engine::Scenes>().FindObject("Box"), nullptr);
  EXPECT_TRUE(The<engine::Scenes>().FindObject("BCommon_Box_Gold"));
  EXPECT_TRUE(figure->IsActive());
  Seconds(1.1f);
  ASSERT_TRUE(figure);
  EXPECT_FALSE(figure->IsActive());
}

/// However and whenever they end, nothing of them is left.
TEST_F(Doll, LeavesNothingBehind) {
  auto& random = The<engine::Random>();
  // The fixed seed makes every run take the same course, so a failure can be repeated.
  random.Seed(21);
  SceneObject& panel = Make("Panel");
  std::vector<Ref<DollControl>> dolls;
  const auto act = [&](DollControl& doll) {
    // The upper end is excluded, as the index into dolls below requires. This gives 0 to 4, and
    // default stands for 4 alone.
    switch (random.Whole(0, 5)) {
      case 0:
        return doll.Release();
      case 1:
        return doll.object().Destroy();
      case 2:
        // Here the doll is released from within its own callback, while it is still being told of
        // its figure.
        return doll.TryReCreateDoll(random.Whole(0, 2) ? "Post" : "Mira", 100,
                                    [](DollControl& self) { self.Release(); });
      case 3:
        return panel.SetActive(!panel.IsActive());
      default:
        return doll.TryReCreateDoll(random.Whole(0, 2) ? "Post" : "Mira", 100);
    }
  };
  for (int i = 0; i < 1000; ++i) {
    const bool is_picture = random.Whole(0, 4) == 0;
    dolls.emplace_back(DollControl::CreateDollAsync({.model = random.Whole(0, 2) ? "Post" : "Mira",
                                                     .parent = random.Whole(0, 2) ? &panel : nullptr,
                                                     .type = is_picture ? DollTypeEnum::UIShowRt : DollTypeEnum::Npc,
                                                     .picture_width = 8,
                                                     .picture_height = 8}));
    for (int j = random.Whole(0, 3); j > 0; --j) {
      const Ref<DollControl>& doll = dolls[random.Whole(0, static_cast<int>(dolls.size()))];
      // Refs of dolls that are gone stay in the list, so each is checked before use; a doll of
      // type None is passed over too.
      if (doll && doll->DollType != DollTypeEnum::None) act(*doll);
    }
    // A frame passes in only about one round of three, so several requests, releases and removals
    // often meet within the same frame.
    if (random.Whole(0, 3) == 0) Frames(1, 0);
  }
  // Dolls under the panel may end with it and be released below as well; ending twice must be
  // harmless.
  panel.Destroy();
  for (const Ref<DollControl>& doll : dolls) {
    if (doll) doll->Release();
  }
  FinishLoading();
  Frames(2, 0);
  EXPECT_EQ(pelm::PoolRoot(pelm::PoolRootType::ACTOR).ChildCount(), 0);
  EXPECT_FALSE(IsLoaded("mira") || IsLoaded("post"));
  EXPECT_EQ(The<engine::Scenes>().FindObject("RTCamera"), nullptr);
  EXPECT_EQ(std::ranges::count(The<engine::Scenes>().Roots(), "", &SceneObject::name), 0) << "objects of dolls";
}

TEST_F(Doll, LetsGoOfAFigureThatHasGoneByItself) {
  DollControl& first = DollControl::CreateDollAsync({.model = "Mira", .type = DollTypeEnum::Monster});
  FinishLoading();
  SceneObject& figure = *first.ModelObj();
  // The figure dies on its own, without a call to its doll. After the clip of one second it is
  // free for others, though the first doll still exists.
  first.ActorCtrl()->Die("");
  Seconds(1.1f);
  EXPECT_TRUE(first.ActorCtrl()->IsDie());

  DollControl& second =
      DollControl::CreateDollAsync({.model = "Mira", .position = {9, 0, 0}, .type = DollTypeEnum::Monster});
  Frames(2);
  // The second doll has been given the same figure. The first must have let go of it by now, or
  // its release below would switch off a figure that belongs to another.
  ASSERT_EQ(second.ModelObj(), &figure);
  EXPECT_EQ(first.ModelObj(), nullptr);
  EXPECT_EQ(figure.Position(), Vector3(9, 0, 0));
  first.Release();
  Frames(1);
  EXPECT_TRUE(figure.IsActive());
}

TEST_F(Doll, IsAloneIfItsPictureCantBeMade) {
  // A width of -5 allows no picture, nor does 64 without a height. The figure has to come and the
  // callback has to be called all the same; only the picture is missing, and that is logged.
  for (int width : {-5, 64}) {
    DollControl::CreateDollAsync({.model = "Mira", .type = DollTypeEnum::UIShowRt, .picture_width = width},
                                 Note(std::to_string(width)));
  }
  FinishLoading();
  ExpectLogged("Showing a figure");
  EXPECT_EQ(answers, "-5:Mira 64:Mira ");
}

}  // namespace

/*
 * Checks figures that are shown in the UI: models on the canvas or in pictures, a single
 * character, turning by finger, and a row whose children slide into place. ShowUIModel hands out a
 * number at once and the figure only after loading, so the cases keep the number and ask for the
 * object later. Models of one side share a light, which has to stay until the last of them is
 * removed. The single instances are reached through GetInst and must notice when a panel or a
 * whole visit ends without them.
 */
#include "actor/panel/pelmora_rotate_controller.h"
#include "actor/panel/show_character_model.h"
#include "actor/panel/show_ui_model.h"
#include "actor/panel/smooth_translate_sort_obj.h"
#include "config/visit.h"
#include "engine/object/layers.h"
#include "engine/physics/collider.h"
#include "engine/render/light.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/raw_image.h"
#include "script/ui/ui_manager.h"
#include "tests/actor/figures.h"
#include "tests/support/finger.h"

namespace {

using engine::SceneObject;
using engine::The;
using pelm::AnimType;
using pelm::ShowUIModel;

class ModelsOnPanels : public tests::Figures {
 protected:
  ModelsOnPanels() {
    files["Material/UI_NoAlpha.material.json"] = "{}";
    panel.Add<engine::Area>();
    Frames(1);
  }
  int Add(int side) { return models.CreateUIModel(side, "Mira", 40, 100, 50, &panel, ShowUIModel::LookOf(side)); }
  static SceneObject* Find(const std::string& path) { return The<engine::Scenes>().FindObject(path); }
  static int Layer(const char* name) { return *The<engine::Layers>().Find(name); }

  SceneObject& panel = pelm::UIManager::GetInst()->object().AddChild("Panel");
  ShowUIModel& models = ShowUIModel::GetInst();
};

TEST_F(ModelsOnPanels, StandOnTheCanvasInTheLightOfTheirSide) {
  const int first = Add(1), second = Add(1), other = Add(2);
  EXPECT_TRUE(Find("UICanvas/UILight_1"));
  EXPECT_TRUE(Find("UICanvas/UILight_2"));
  FinishLoading();
  Frames(1);
  const SceneObject* doll = Find("Mira_1_uidoll");
  // The 50 given to CreateUIModel counts downwards, so y becomes -50.
  EXPECT_TRUE(engine::Near(engine::Area::Of(*doll)->AnchoredPosition3D(), {100, -50, 0}));
  EXPECT_NEAR(models.GetModelObj(first)->LocalScale().x, 1.5f, 1e-4f) << "40 % of half of the screen's height";
  EXPECT_EQ(models.GetModelObj(first)->layer, Layer("UI"));

  const auto& clips = *models.GetModelObj(first)->Get<engine::ClipPlayer>();
  EXPECT_EQ(models.GetModelAnimationLength(first, AnimType::WALK), 1);
  // WALK loops, so the model has to be sent back to idle after the clip's one second. The second
  // call at 0.6 seconds moves that from 1.0 to 1.6: at 1.2 it still walks, at 1.8 it is idle.
  for (int i = 0; i < 2; ++i) {
    models.ModelPlayAnimation(first, AnimType::WALK);
    Seconds(0.6f);
  }
  EXPECT_TRUE(clips.IsPlaying("Ani_Mira_Run_01")) << "the second call counts";
  Seconds(0.6f);
  EXPECT_FALSE(clips.IsPlaying("Ani_Mira_Run_01"));
  EXPECT_TRUE(clips.IsPlaying("Ani_Mira_Idle_01"));

  // Both models of side 1 stand in the same light, so it may go only with the second one.
  models.RemoveModelDoll(first);
  Frames(1);
  EXPECT_TRUE(Find("UICanvas/UILight_1"));
  models.RemoveModelDoll(second);
  // A number that is removed already must be ignored; the model of side 2 and its layer stay as
  // they are.
  models.RemoveModelDoll(second);
  Frames(1);
  EXPECT_FALSE(Find("UICanvas/UILight_1"));
  EXPECT_EQ(models.GetModelObj(other)->layer, Layer("UI2"));
  models.ClearAllModeDoll();
  Frames(1);
  EXPECT_FALSE(Find("Mira_2_uidoll") || Find("UICanvas/UILight_2"));
  EXPECT_EQ(models.GetModelAnimationLength(other, AnimType::IDLE), -1);
}

TEST_F(ModelsOnPanels, FitEveryWindowAndHideWithTheirPanel) {
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("Mira", {}, pelm::PoolRootType::ACTOR);
  const int id = Add(1);
  FinishLoading();
  const SceneObject& figure = *models.GetModelObj(id);
  // The comma lets a frame pass before the size is read, so that a changed window has had its
  // effect.
  const auto size = [&] { return Frames(1), figure.LocalScale().x; };
  const float first = size();
  // This window is higher but narrower, and the figure shrinks to less than half: height alone
  // doesn't decide its size.
  The<engine::Screen>().Resize(750, 1100);
  const float resized = size();
  EXPECT_LT(resized, first / 2);
  models.RemoveModelDoll(id);
  // The new model takes the figure that was just given back to the pool, so size still reads the
  // right object. A model made for this window has to be as big as the one that was fitted to it.
  Add(1);
  Frames(2);
  EXPECT_NEAR(size(), resized, 0.02f) << "as one that comes now";

  panel.SetActive(false);
  EXPECT_FALSE(figure.IsActive());
  panel.SetActive(true);
  EXPECT_TRUE(figure.IsActive());
}

TEST_F(ModelsOnPanels, AreKnownBeforeTheirPicturesAreThere) {
  auto& image = panel.AddChild("Image").Add<engine::RawImage>();
  std::string loaded;
  const auto add = [&](int side) {
    return models.CreateUIModelRT({.side = side,
                                   .model = "Mira",
                                   .has_light = true,
                                   .width = 16,
                                   .height = 16,
                                   .image = image,
                                   .loaded = [&](SceneObject* doll) { loaded += doll->name + " "; }});
  };
  // Removed before its figure has come, the model must leave nothing: no call to loaded, no
  // texture, no camera and no light.
  models.RemoveModelDoll(add(1));
  FinishLoading();
  Frames(1);
  EXPECT_EQ(loaded, "");
  EXPECT_FALSE(image.GetTexture() || Find("RTCamera") || Find("UIModelRTLight"));

  const int first = add(1), second = add(1);
  EXPECT_EQ(models.GetModelObj(first), nullptr);
  FinishLoading();
  // In pictures side 1 appears as 101, which keeps these names apart from Mira_1_uidoll on the
  // canvas.
  EXPECT_EQ(loaded, "Mira_101_uidoll_rt Mira_101_uidoll_rt ");
  EXPECT_TRUE(models.GetModelObj(first));
  models.RemoveModelDoll(first);
  Frames(1);
  EXPECT_TRUE(Find("UIModelRTLight")) << "the second one needs it";
  models.RemoveModelDoll(second);
  Frames(1);
  EXPECT_FALSE(Find("UIModelRTLight"));
}

TEST_F(ModelsOnPanels, GoWithTheVisit) {
  Add(1);
  models.CreateUIModelRT({.model = "Mira", .has_light = true});
  FinishLoading();
  // A model on the canvas and one in a picture are still there when the visit ends. Both have to
  // go, together with the light and the root of the picture cameras.
  pelm::ResourceManager::Reset();
  The<pelm::Visit>().End();
  Frames(1);
  EXPECT_FALSE(Find("Mira_1_uidoll") || Find("UICanvas/UILight_1") || Find("RTCameraRoot"));
  // GetInst is asked anew, since the fixture's models was taken before the visit ended.
  ShowUIModel::GetInst().CreateUIModelRT({.model = "Mira"});
  FinishLoading();
  EXPECT_TRUE(Find("RTCameraRoot/RTCamera/Mira_101_uidoll_rt"));
}

TEST_F(ModelsOnPanels, ShowOneCharacterWhichAFingerTurns) {
  auto& shown = pelm::ShowCharacterModel::GetInst();
  shown.ShowPlayerModel("Mira", 100, "Hero", &panel);
  // While one character is shown, a second call is passed over. Once Hero has been destroyed from
  // outside, the same call has to work.
  shown.ShowPlayerModel("Mira", 100, "Again", &panel);
  EXPECT_FALSE(Find("Again"));
  Find("Hero")->Destroy();
  Frames(1);
  shown.ShowPlayerModel("Mira", 100, "Again", &panel);  // the first one went with its panel
  FinishLoading();
  ASSERT_TRUE(Find("Again"));

  SceneObject& figure = Make("Figure");
  figure.SetPosition({0, 0, 5});
  Make("Body", &figure).Add<engine::BoxCollider>();
  auto& turn = panel.AddChild("Turn").Add<pelm::PelmoraRotateController>();
  turn.rotateGameObject = figure;
  tests::Finger finger;
  // 100 pixels to the right turn the figure by -40 degrees, which reads as 320.
  finger.Drag({667, 375}, {767, 375});
  EXPECT_NEAR(figure.LocalEuler().y, 360 - 40, 0.1f);
  finger.Drag({10, 375}, {767, 375});
  EXPECT_NEAR(figure.LocalEuler().y, 360 - 40, 0.1f) << "this one began beside it";
  The<engine::Screen>().Resize(2668, 1500);
  // The window is twice as large and its middle lies at 1334, 750. The figure must be found there,
  // and 100 pixels still add 40 degrees, 80 in all.
  finger.Drag({1334, 750}, {1434, 750});
  EXPECT_NEAR(figure.LocalEuler().y, 360 - 80, 0.1f) << "the window has grown";
}

TEST_F(ModelsOnPanels, LieInARow) {
  auto& row = panel.Add<pelm::SmoothTranslateSortObj>();
  for (const char* name : {"a", "b", "c"}) panel.AddChild(name).Add<engine::Area>();
  // Children that are switched off take no place. Neighbours are 148 apart, so c is at -492 as the
  // second in the row and at -344 as the third.
  panel.Find("b")->SetActive(false);
  row.SmoothTranslateSort(true);
  EXPECT_EQ(panel.Find("c")->LocalPosition().x, -492);
  panel.Find("b")->SetActive(true);
  // With false the children slide: right after the call c hasn't moved yet, and 0.2 seconds later
  // it has arrived.
  row.SmoothTranslateSort(false);
  EXPECT_EQ(panel.Find("c")->LocalPosition().x, -492);
  Seconds(0.2f);
  EXPECT_EQ(panel.Find("c")->LocalPosition().x, -344);
  panel.Find("b")->SetActive(false);
  // This sends c to -492, and the next call sends it back before a frame has run. The first slide
  // has to be dropped, or it would still carry c away.
  row.SmoothTranslateSort(false);
  panel.Find("b")->SetActive(true);
  row.SmoothTranslateSort(false);
  Seconds(0.2f);
  EXPECT_EQ(panel.Find("c")->LocalPosition().x, -344) << "it stays where it has only just set out from";
}

}  // namespace

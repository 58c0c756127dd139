/*
 * Checks what figures do by themselves, without a doll: choosing clips, recovering from hits,
 * dying, carrying effects and hiding. The fixture holds one figure at a time through a loan.
 * Dropping the loan gives the figure back, and the next loan may bring the same object again, so
 * several cases check that no trace of its earlier use is left. The times rest on the clips of the
 * test figures, which last one second each.
 */
#include "actor/figure/figure_loan.h"
#include "actor/figure/figures.h"
#include "engine/render/renderer.h"
#include "tests/actor/figures.h"

namespace {

using engine::SceneObject;
using engine::Wrap;
using pelm::AnimType;
using pelm::OrmunActorCtrl;
using pelm::RootType;

class Figure : public tests::Figures {
 protected:
  OrmunActorCtrl& Bring(const std::string& name) {
    // The new loan is made before the assignment drops the old one. Get is dereferenced once the
    // loan has settled, so name must be a figure that the bundles have.
    loan = std::make_unique<pelm::FigureLoan>(pelm::Figure{.prefab = name});
    WaitUntil([&] { return loan->IsSettled(); });
    return *loan->Get();
  }
  std::unique_ptr<pelm::FigureLoan> loan;
};

TEST_F(Figure, PlaysItsClipsByWhatTheyAreFor) {
  OrmunActorCtrl& mira = Bring("Mira");
  SceneObject& body = *mira.GetRoot(RootType::BODY);
  body.SetLocalPosition({0, 5, 0});
  // The idle clip starts with the body at height 0. Initialize must apply that pose itself, as no
  // frame runs before the check: 5 becomes 0.
  mira.Initialize(1, 1);
  EXPECT_EQ(body.LocalPosition().y, 0) << "it may be seen before the first frame";
  auto& anim = mira.Anim();
  const auto& player = *mira.object().Get<engine::ClipPlayer>();
  struct {
    AnimType kind;
    const char* clip;
    Wrap wrap;
    int layer;
  } rows[] = {
      {AnimType::WALK, "Ani_Mira_Run_01", Wrap::Loop, 1},     {AnimType::RUN1, "Ani_Mira_Run_01", Wrap::Loop, 1},
      {AnimType::SKILL3, "Ani_Mira_Skill_03", Wrap::Once, 1}, {AnimType::BORN, "Ani_Mira_Skill_01", Wrap::Once, 1},
      {AnimType::DIE, "Ani_Mira_Death_01", Wrap::Hold, 2},    {AnimType::WAVE, "Ani_Mira_Idle_01", Wrap::Loop, 1},
      {AnimType::NONE, "Ani_Mira_Idle_01", Wrap::Loop, 1}};
  // WALK and RUN1 share a clip. Mira has none for WAVE, so it falls back on idle, as NONE does.
  // Only DIE holds its last pose, and it lies one layer above the others.
  for (const auto& row : rows) {
    anim.CallAnim(row.kind);
    const engine::ClipState* state = player.Find(row.clip);
    EXPECT_TRUE(state->IsPlaying()) << row.clip;
    EXPECT_EQ(state->wrap, row.wrap) << row.clip;
    EXPECT_EQ(state->layer, row.layer) << row.clip;
  }

  // At speed 2, 1.25 seconds play 2.5 rounds of the clip, which leaves half a round. The rest is
  // given in the clip's time, 0.5, not in the 0.25 seconds that it will take.
  anim.CallAnim(AnimType::ATTACK, 0, Wrap::Loop, 2);
  Seconds(1.25f);
  EXPECT_NEAR(anim.GetRemainLength(AnimType::ATTACK), 0.5f, 0.05f);
  anim.Pause(true);
  // A second pause mustn't remember the halted speed as the one to return to: a single
  // Pause(false) has to bring back 2.
  anim.Pause(true);
  Seconds(1);
  EXPECT_NEAR(anim.GetRemainLength(AnimType::ATTACK), 0.5f, 0.05f);
  anim.Pause(false);
  EXPECT_EQ(player.Find("Ani_Mira_Atk_01")->speed, 2);

  anim.CallAnim(static_cast<AnimType>(99));
  ExpectLogged("Out of range!99");
  player.Find("Ani_Mira_Hurt_01")->clip->SetCurves({});
  anim.Sample(mira.object(), AnimType::HURT, 5);  // no length: it ends all the same
  EXPECT_EQ(anim.GetRemainLength(AnimType::HURT), 0);
}

TEST_F(Figure, RecoversFromAHitAndDiesInTheEnd) {
  OrmunActorCtrl& mira = Bring("Mira");
  mira.Hurt();
  Seconds(0.8f);
  // The first hit would be over after 1 second. At 1.6 seconds only 0.8 of the second one have
  // passed, so the figure is still hurt.
  mira.Hurt();
  Seconds(0.8f);
  EXPECT_TRUE(mira.Anim().IsPlayingAnim(AnimType::HURT)) << "the second hit counts anew";
  // The pause has to hold up the recovery as well. With 0.2 seconds left, the figure isn't idle
  // after a paused second, but it is 0.3 seconds later.
  mira.Pause(true);
  Seconds(1);
  mira.Pause(false);
  EXPECT_FALSE(mira.Anim().IsPlayingAnim(AnimType::IDLE));
  Seconds(0.3f);
  EXPECT_TRUE(mira.Anim().IsPlayingAnim(AnimType::IDLE));

  mira.Die("");
  Seconds(0.9f);
  EXPECT_FALSE(mira.IsDie());
  EXPECT_TRUE(mira.object().IsActive());
  Seconds(0.2f);
  EXPECT_TRUE(mira.IsDie());
  EXPECT_FALSE(mira.object().IsActive());

  // The pause is set on a dead figure so that CreateFigure has to undo it. The idle clip lifts the
  // body by 1 in a second, so a height of 0.5 after half a second shows that it moves again.
  mira.PauseAnime(true);
  EXPECT_EQ(pelm::CreateFigure({.prefab = "Mira"}), &mira);  // out of the pool, and alive
  EXPECT_FALSE(mira.IsDie());
  EXPECT_TRUE(mira.Anim().IsPlayingAnim(AnimType::IDLE));
  Seconds(0.5f);
  EXPECT_NEAR(mira.object().Find("Body")->LocalPosition().y, 0.5f, 0.1f);
}

TEST_F(Figure, CarriesEffectsAndHides) {
  OrmunActorCtrl& mira = Bring("Mira");
  EXPECT_EQ(mira.GetRoot(RootType::COLLIDER)->name, "Collider");
  EXPECT_EQ(mira.GetRoot(RootType::CHEST), nullptr);
  // A missing node gives null the second time as well.
  EXPECT_EQ(mira.GetRoot(RootType::CHEST), nullptr);
  ExpectLogged("[GetRoot]no this node On Actor:Mira,node:Bip01 Spine1");
  mira.GetRoot(RootType::SOCKET_020);
  ExpectLogged("node:Socket_020");

  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("BCommon_Die_01");
  FinishLoading();
  mira.object().SetPosition({3, 0, 0});
  // The last argument is the effect's time in seconds: after 1.1 it is switched off. It hangs
  // below the body, so it appears at x 3, where the figure stands.
  const pelm::PoolCtrl* effect = mira.PlayEffect("BCommon_Die_01", RootType::BODY, true, 1);
  ASSERT_TRUE(effect);
  EXPECT_EQ(effect->object().Path(), "ActorRoot/Mira/Body/BCommon_Die_01");
  EXPECT_EQ(effect->object().Position().x, 3);
  Seconds(1.1f);
  EXPECT_FALSE(effect->object().IsActive());

  // Hiding puts the figure 1000 down instead of switching it off. Hiding twice mustn't add up to
  // -2000, and one Show brings it back to 0.
  for (bool show : {false, false, true}) {
    mira.Show(show);
    EXPECT_EQ(mira.object().Position().y, show ? 0 : -1000);
  }
}

TEST_F(Figure, BringsNothingOfItsLastLife) {
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("Mira", {}, pelm::PoolRootType::ACTOR);
  pelm::ResourceManager::LoadPrefabAsyncAndCreatePool("BCommon_Die_01");
  OrmunActorCtrl& mira = Bring("Mira");
  const SceneObject& body = *mira.GetRoot(RootType::BODY);
  auto& skin = mira.GetRoot(RootType::BODY)->Add<engine::MeshRenderer>();
  // Layer, drawing order, effect and pause are all changed here, and giving back the loan has to
  // undo them.
  mira.OrthoGraphicMode("UI", 7);
  mira.PlayEffect("BCommon_Die_01", RootType::BODY, true);
  mira.Anim().Pause(true);
  EXPECT_EQ(body.ChildCount(), 1);
  loan.reset();
  EXPECT_EQ(body.ChildCount(), 0);
  EXPECT_EQ(skin.order, 0);
  // This Die reaches a figure that has been given back. It mustn't end the next life, so the check
  // below waits 1.5 seconds, longer than a death takes.
  mira.Die();  // somebody is late

  EXPECT_EQ(&Bring("Mira"), &mira);
  mira.PlayAnim(AnimType::WALK);
  Seconds(1.5f);
  EXPECT_TRUE(mira.IsInitialized() && mira.object().IsActive());
  EXPECT_TRUE(mira.Anim().IsPlayingAnim(AnimType::WALK));
}

}  // namespace

/*
 * Loads the figures of the sample and checks that they have the clips, nodes and face textures
 * that the game's code asks for. Each figure is brought by a doll, and Load returns only when it
 * is there, so the cases can use it at once. Names are put together by the same rules that the
 * game uses, so a renamed clip or node fails here.
 */
#include "actor/doll/doll_control.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "assets/resource_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/commands.h"
#include "tests/support/world.h"

namespace {

using pelm::AnimType;
using pelm::RootType;

class SampleFigures : public tests::World {
 protected:
  SampleFigures() {
    tests::StartSample();
    pelm::AppFacade::Instance().AddManager("GameManager", Make("GameManager").Add<pelm::GameManager>());
  }
  // The doll isn't released, so it goes on holding the figure that the returned reference names.
  pelm::OrmunActorCtrl& Load(const std::string& name) {
    auto& doll = pelm::DollControl::CreateDollAsync({.model = name, .type = pelm::DollTypeEnum::OtherPlayer});
    WaitUntil([&] { return doll.ActorCtrl(); });
    return *doll.ActorCtrl();
  }
};

TEST_F(SampleFigures, HaveAllThatFiguresAreAskedFor) {
  int loaded = 0;
  for (const char* effect : {"BCommon_Die_01", "BCommon_Box_Gold"}) {
    // A load that fails brings null and isn't counted, so the wait ends only when both effects are
    // there.
    pelm::ResourceManager::LoadPrefabAsync(effect, [&](engine::Object* found) { loaded += found != nullptr; });
  }
  WaitUntil([&] { return loaded == 2; });
  for (const std::string name : {"Mira", "Bram", "Pip", "Gull", "Crab"}) {
    auto& figure = Load(name);
    const bool is_person = name == "Mira" || name == "Bram";  // animals do less
    // The condition on is_person makes animals skip the loop. The last animation type is left out
    // for people as well.
    for (int i = 0; i < pelm::kAnimTypes - 1 && is_person; ++i) {
      // Nothing is put between name and suffix, so the suffix has to bring its own underscore, as
      // in Ani_Mira_Run_01.
      const std::string clip = "Ani_" + name + pelm::RuleOf(static_cast<AnimType>(i))->suffix;
      EXPECT_TRUE(figure.object().Get<engine::ClipPlayer>()->Find(clip)) << clip;
    }
    for (AnimType kind : {AnimType::WALK, AnimType::ATTACK, AnimType::HURT, AnimType::IDLE}) figure.PlayAnim(kind);
    for (RootType place :
         {RootType::BODY, RootType::SHADOW, RootType::SALARM, RootType::CHEST, RootType::CAST, RootType::HEAD,
          RootType::SOCKET_001, RootType::NAME_01, RootType::ROOT_BUFF, RootType::COLLIDER}) {
      EXPECT_TRUE(figure.GetRoot(place)) << name << " " << pelm::NodeNameOf(place);
    }
    figure.Die();
    // Death clips of the sample have their own lengths; each has to be over within these 4
    // seconds.
    Seconds(4);
    EXPECT_TRUE(figure.IsDie());
  }
}

TEST_F(SampleFigures, SmileWhenDevelopersSaySo) {
  const auto& face = *Load("Mira").object().Find("Bip01/Bip01 Pelvis/Bip01 Spine/Bip01 Spine1/Bip01 Head/Face");
  // The texture is read anew at each call, so the same function shows the face before, during and
  // after the smile.
  const auto shown = [&] { return face.Get<engine::Renderer>()->OwnMaterial()->values->textures.at("_MainTex"); };
  Frames(1);
  const auto usual = shown();
  EXPECT_EQ(tests::Tell("Smile"), "");
  EXPECT_NE(shown(), usual);
  EXPECT_EQ(tests::Tell("Normal"), "");
  // The very texture from the start has to be back, not just another one than the smile.
  EXPECT_EQ(shown(), usual);
}

}  // namespace

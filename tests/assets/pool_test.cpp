/*
 * Checks how copies of a template are lent out, taken back and used again. GameObjectPool does the
 * lending, a PoolCtrl on a copy sends it back to its pool, and PoolModule keeps pools by name and
 * drops idle ones. The tests share the template "arrow", the parent "quiver" and the counter
 * "made", which tells a new copy from a used one. Wrong use is expected to end in a log entry and
 * a null or false answer.
 */
#include <gmock/gmock.h>

#include "assets/pools/game_object_pool.h"
#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "config/log/debug_log.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/state_machine.h"
#include "framework/game_clock.h"
#include "tests/support/world.h"

namespace {

using engine::kNoRotation;
using engine::kZero;
using engine::SceneObject;
using pelm::GameObjectPool;
using pelm::PoolCtrl;
using pelm::PoolModule;
using testing::ElementsAre;

class Pools : public tests::World {
 protected:
  Pools() { pelm::DebugLog::SetEnableState(true, false); }

  // The callback runs for a copy that the pool makes, not for one that it lends again. It holds
  // this fixture's address, so a pool mustn't make copies after the test has ended.
  std::shared_ptr<GameObjectPool> MakePool(int preload, bool activate_children = false) {
    return std::make_shared<GameObjectPool>(
        "arrows", &arrow, preload, [this](SceneObject&) { ++made; }, activate_children, &quiver);
  }

  SceneObject& arrow = Make("arrow");
  SceneObject& quiver = Make("quiver");
  int made = 0;
};

TEST_F(Pools, LendOutWhatCameBackFirst) {
  auto pool = MakePool(1);
  EXPECT_EQ(made, 1);
  EXPECT_EQ(pool->GetAvailableCount(), 1);
  // The first Spawn takes the preloaded copy, and the second finds none free and makes one, hence
  // two in all at the end.
  SceneObject *a = pool->Spawn({1, 2, 3}, kNoRotation), *b = pool->Spawn(kZero, kNoRotation);
  EXPECT_TRUE(a->IsActive());
  EXPECT_EQ(a->Position(), engine::Vector3(1, 2, 3));
  EXPECT_EQ(b->Parent(), &quiver);
  EXPECT_EQ(pool->GetActiveCount(), 2);

  // b goes back before a and is lent out before a: the free copies form a queue, not a stack.
  EXPECT_TRUE(pool->UnSpawn(*b));
  EXPECT_TRUE(pool->UnSpawn(*a));
  EXPECT_FALSE(a->IsActive());
  // Were a copy taken back twice, it would be free twice, and two borrowers would get the same
  // object.
  EXPECT_FALSE(pool->UnSpawn(*b));
  ExpectLogged("Object has UnSpawn!arrow");
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), b);
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), a);
  EXPECT_EQ(made, 2);

  pool->UnSpawnAll();
  // Two copies are free by now, so one more is made: the number is the stock to reach, not the
  // amount to add.
  pool->PrePopulate(3);
  EXPECT_EQ(pool->GetAvailableCount(), 3);
}

TEST_F(Pools, KeepTheSizeThatACopyHasInTheWorld) {
  // Under a parent of scale 2 the copy needs a local scale of 0.5 to keep its size of 1 in the
  // world.
  quiver.SetLocalScale({2, 2, 2});
  EXPECT_EQ(MakePool(0)->Spawn(kZero, kNoRotation)->Scale(), engine::kOne);
}

TEST_F(Pools, SwitchOnWhatIsBelowACopyIfTheyAreToldTo) {
  arrow.AddChild("feather").SetActive(false);
  EXPECT_FALSE(MakePool(0, false)->Spawn(kZero, kNoRotation)->Child(0).IsActive());
  EXPECT_TRUE(MakePool(0, true)->Spawn(kZero, kNoRotation)->Child(0).IsActive());
}

/// The ways that a copy moves in its first second: a clip that stays at its end, and a chart that does.
TEST_F(Pools, LendOutCopiesThatMoveAsIfTheyHadJustBeenMade) {
  // Both clips take half a second: the first lifts "feather" from 0 to 1, the second turns its
  // object by 90 degrees. The chart plays one after the other, so it is done after about a second.
  const auto rise = std::make_shared<engine::Clip>(), turn = std::make_shared<engine::Clip>();
  rise->wrap = engine::Wrap::Hold;
  rise->SetCurves({{"feather", {{"position.y", {{{0, 0}, {0.5f, 1}}}}}}});
  turn->SetCurves({{".", {{"rotation.y", {{{0, 0}, {0.5f, 90}}}}}}});
  const auto chart = std::make_shared<engine::StateChart>();
  chart->states = {{.name = "rise", .clip = rise, .exits = {{.to = "turn", .at_end = true}}},
                   {.name = "turn", .clip = turn}};
  arrow.AddChild("feather");
  // Switched off in the template, so a reused copy must not come back with it switched on.
  arrow.AddChild("point").SetActive(false);
  arrow.SetLocalScale({2, 2, 2});
  arrow.Add<engine::ClipPlayer>().SetClips({rise});
  SceneObject& tail = arrow.AddChild("tail");
  tail.AddChild("feather");
  tail.Add<engine::StateMachine>().SetChart(chart);

  auto pool = MakePool(0);
  // Notes five values for each frame: the heights of both feathers, the tail's direction, the
  // scale and whether "point" is on. They are read before the frame runs, so the first five show
  // the copy just as Spawn hands it out. Twelve frames of 0.1 seconds outlast both clips.
  const auto fly = [&](int frames) {
    std::vector<float> way;
    SceneObject& copy = *pool->Spawn(kZero, kNoRotation);
    for (int i = 0; i < frames; ++i) {
      for (const char* part : {"feather", "tail/feather"}) way.push_back(copy.Find(part)->LocalPosition().y);
      way.push_back(copy.Find("tail")->Forward().x);
      way.push_back(copy.Scale().x);
      way.push_back(copy.Find("point")->IsActive());
      Frames(1, 0.1f);
    }
    // Spoils the scale before the copy goes back, so that the next flight only matches if the
    // scale is restored.
    copy.SetLocalScale({7, 7, 7});
    pool->UnSpawn(copy);
    return way;
  };
  const std::vector<float> first = fly(12);
  EXPECT_EQ(fly(12), first);
  fly(3);  // it is taken back on its way
  EXPECT_EQ(fly(12), first);
  // All four flights used the same copy, so the equal values come from resetting it and not from
  // making a new one.
  EXPECT_EQ(made, 1);
}

/// Answers that it is switched off as scripts may: it wants another one, and gives this one back again.
class Clinger : public engine::Behaviour {
 public:
  // Static, as the component is copied along with the template and the test has no other way to
  // reach each copy's own instance.
  static inline std::shared_ptr<GameObjectPool> pool;
  static inline SceneObject* other = nullptr;

 private:
  void OnDisable() override {
    // Without a pool there is nothing to ask, as when the copies are switched off after the test
    // has cleared it.
    if (!pool) return;
    other = pool->Spawn(kZero, kNoRotation);
    // The copy is already on its way back here, so this second return must be refused.
    EXPECT_FALSE(pool->UnSpawn(object()));
  }
};

TEST_F(Pools, LendNothingOutThatIsStillOnItsWayBack) {
  arrow.Add<Clinger>();
  auto pool = MakePool(0);
  SceneObject& copy = *pool->Spawn(kZero, kNoRotation);
  // Set only for the one UnSpawn and cleared right after it, as a static pool would otherwise live
  // on beyond the test.
  Clinger::pool = pool;
  EXPECT_TRUE(pool->UnSpawn(copy));
  Clinger::pool = nullptr;
  ExpectLogged("Object has UnSpawn!arrow");
  EXPECT_NE(Clinger::other, &copy);
  EXPECT_FALSE(copy.IsActive());
  // The copy is in the free list exactly once, in spite of the second return from OnDisable.
  EXPECT_THAT(pool->GetUnspawnObjects(), ElementsAre(&copy));
}

TEST_F(Pools, ForgetCopiesThatWereDestroyedElsewhere) {
  auto pool = MakePool(2);
  pool->Spawn(kZero, kNoRotation)->DestroyNow();
  pool->GetAllObjects()[1]->DestroyNow();  // a free one
  // Neither of the two preloaded copies is alive, so Spawn has to pass over the dead one and make
  // another. The counts that follow no longer include the dead ones.
  EXPECT_NE(pool->Spawn(kZero, kNoRotation), nullptr);
  EXPECT_EQ(pool->GetAllCount(), 1);
  EXPECT_EQ(pool->GetAvailableCount(), 0);
}

TEST_F(Pools, CanLoseTheirTemplateAndGetAnother) {
  // With nothing preloaded there is no free copy to fall back on once the template is gone.
  auto pool = MakePool(0);
  arrow.DestroyNow();
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), nullptr);
  ExpectLogged("Spawnnull == kObject AvailableObjects.Count:0");
  pool->SetPrefab(&Make("bolt"));
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation)->name, "bolt");
}

TEST_F(Pools, GetTheirCopiesBackThroughAPoolCtrl) {
  auto pool = MakePool(0);
  auto& stray = arrow.Add<PoolCtrl>();
  // Two different errors: first the PoolCtrl isn't initialized, then it is but has no pool to go
  // back to.
  stray.Release();
  ExpectLogged("Release error!arrow");
  stray.Initialize(true);
  stray.Release();
  ExpectLogged("m_kReleaseFunc == null");

  PoolCtrl& ctrl = *pelm::Lend(*pool, {1, 2, 3}, kNoRotation, true);
  SceneObject& copy = ctrl.object();
  const pelm::Lent<PoolCtrl> first_use = &ctrl;
  // The delay of one second runs on battle time. Half a second passes, the paused second doesn't
  // count, and 0.6 more make 1.1, so the copy goes back only then.
  ctrl.Release(1);
  Seconds(0.5f);
  pelm::OfVisit<pelm::GameClock>().is_battle_paused = true;
  Seconds(1);
  pelm::OfVisit<pelm::GameClock>().is_battle_paused = false;
  EXPECT_EQ(pool->GetActiveCount(), 1);
  Seconds(0.6f);
  EXPECT_EQ(pool->GetActiveCount(), 0);
  EXPECT_EQ(copy.Position(), kZero);
  EXPECT_FALSE(ctrl.IsInitialized());

  // A Lent handle still answers after the return, and lapses when the same PoolCtrl is lent out
  // again, though its address hasn't changed.
  EXPECT_EQ(first_use.Get(), &ctrl);
  EXPECT_EQ(pelm::Lend(*pool, kZero, kNoRotation, false), &ctrl);
  EXPECT_FALSE(first_use) << "it is somebody else's now";
  engine::Ref<SceneObject> lent = copy;
  // The lent copy outlives its pool here, as ctrl is still used on the next line. With no pool to
  // return to, it is destroyed on release.
  pool.reset();
  ctrl.Release(0);
  Frames();
  EXPECT_FALSE(lent);
}

class Modules : public Pools {
 protected:
  pelm::PoolModule module;
  std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const auto& [name, entry] : module.GetPools()) names.push_back(name);
    return names;
  }
};

TEST_F(Modules, KeepOnePoolForEachName) {
  auto pool = module.CreatePool("a", &arrow, 2, false, &quiver);
  // The name decides: while the first template lives, the other arguments are ignored, so there
  // are two copies and not seven.
  EXPECT_EQ(module.CreatePool("a", &quiver, 7, true, nullptr), pool);
  EXPECT_EQ(pool->GetAllCount(), 2);
  EXPECT_EQ(pool->Prefab(), &arrow);
  arrow.DestroyNow();
  module.CreatePool("a", &quiver, 0, false, nullptr);
  EXPECT_EQ(pool->Prefab(), &quiver);

  // By now quiver is both the template and the parent of the pool, so both have to be replaced.
  quiver.DestroyNow();
  SceneObject& other = Make("other");
  EXPECT_EQ(module.CreatePool("a", &other, 0, false, &other)->Spawn(kZero, kNoRotation)->Parent(), &other);

  // A new name without a template must not leave an empty entry behind.
  EXPECT_EQ(module.CreatePool("b", nullptr, 0, false, &other), nullptr);
  ExpectLogged("ResourceManager.Load:null == kPrefab : b");
  EXPECT_THAT(Names(), ElementsAre("a"));
}

TEST_F(Modules, MakeCopiesThatKnowTheWayBack) {
  SceneObject* copy = module.CreateObject("a", &arrow, false, kZero, kNoRotation);
  EXPECT_EQ(copy->Parent()->name, "PoolRoot");
  // The template has no PoolCtrl of its own; CreateObject has given the copy one that is tied to
  // the pool.
  copy->Get<PoolCtrl>()->Release();
  EXPECT_FALSE(copy->IsActive());
  // A template isn't needed while the pool of that name has a free copy.
  EXPECT_EQ(module.CreateObject("a", nullptr, false, kZero, kNoRotation), copy);
  module.Release();
  EXPECT_FALSE(copy->IsActive());
  engine::Ref<SceneObject> gone = copy;
  module.Clear(true, "a");
  EXPECT_FALSE(gone);
  EXPECT_THAT(Names(), ElementsAre());
}

TEST_F(Modules, DropPoolsThatNobodyAsksFor) {
  module.GCPoolActive = true;
  for (char name = 'a'; name <= 'h'; ++name) module.CreatePool({name}, &arrow, 0, false, &quiver);
  module.CreatePool("a", &arrow, 0, false, &quiver)->Spawn(kZero, kNoRotation);  // is in use
  // The pools have been idle for 20 seconds at the first OnUpdate, which drops none. At the
  // second, c to h have waited 31 seconds and b only 11, as it was asked for in between. c, d and
  // e go, and a stays because its copy is lent out.
  Frames(1, 20);
  module.OnUpdate();
  module.CreatePool("b", &arrow, 0, false, &quiver);
  Frames(1, 11);
  EXPECT_EQ(Names().size(), 8u);
  module.OnUpdate();
  EXPECT_THAT(Names(), ElementsAre("a", "b", "f", "g", "h"));  // five are always left
  module.GCAbove = 2;
  // GCNow doesn't wait for a pool to grow old: b goes too, although it was asked for 11 seconds
  // ago.
  module.GCNow();
  EXPECT_THAT(Names(), ElementsAre("a", "h"));
}

}  // namespace

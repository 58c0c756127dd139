#include <gmock/gmock.h>

#include "assets/pools/game_object_pool.h"
#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "config/log/debug_log.h"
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
  SceneObject *a = pool->Spawn({1, 2, 3}, kNoRotation), *b = pool->Spawn(kZero, kNoRotation);
  EXPECT_TRUE(a->IsActive());
  EXPECT_EQ(a->Position(), engine::Vector3(1, 2, 3));
  EXPECT_EQ(b->Parent(), &quiver);
  EXPECT_EQ(pool->GetActiveCount(), 2);

  EXPECT_TRUE(pool->UnSpawn(*b));
  EXPECT_TRUE(pool->UnSpawn(*a));
  EXPECT_FALSE(a->IsActive());
  EXPECT_FALSE(pool->UnSpawn(*b));
  ExpectLogged("Object has UnSpawn!arrow");
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), b);
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), a);
  EXPECT_EQ(made, 2);

  pool->UnSpawnAll();
  pool->PrePopulate(3);
  EXPECT_EQ(pool->GetAvailableCount(), 3);
}

TEST_F(Pools, KeepTheSizeThatACopyHasInTheWorld) {
  quiver.SetLocalScale({2, 2, 2});
  EXPECT_EQ(MakePool(0)->Spawn(kZero, kNoRotation)->Scale(), engine::kOne);
}

TEST_F(Pools, SwitchOnWhatIsBelowACopyIfTheyAreToldTo) {
  arrow.AddChild("feather").SetActive(false);
  EXPECT_FALSE(MakePool(0, false)->Spawn(kZero, kNoRotation)->Child(0).IsActive());
  EXPECT_TRUE(MakePool(0, true)->Spawn(kZero, kNoRotation)->Child(0).IsActive());
}

TEST_F(Pools, ForgetCopiesThatWereDestroyedElsewhere) {
  auto pool = MakePool(2);
  pool->Spawn(kZero, kNoRotation)->DestroyNow();
  pool->GetAllObjects()[1]->DestroyNow();  // a free one
  EXPECT_NE(pool->Spawn(kZero, kNoRotation), nullptr);
  EXPECT_EQ(pool->GetAllCount(), 1);
  EXPECT_EQ(pool->GetAvailableCount(), 0);
}

TEST_F(Pools, CanLoseTheirTemplateAndGetAnother) {
  auto pool = MakePool(0);
  arrow.DestroyNow();
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation), nullptr);
  ExpectLogged("Spawnnull == kObject AvailableObjects.Count:0");
  pool->SetPrefab(&Make("bolt"));
  EXPECT_EQ(pool->Spawn(kZero, kNoRotation)->name, "bolt");
}

TEST_F(Pools, GetTheirCopiesBackThroughAPoolCtrl) {
  auto pool = MakePool(0);
  SceneObject& copy = *pool->Spawn({1, 2, 3}, kNoRotation);
  auto& ctrl = copy.Add<PoolCtrl>();
  ctrl.Release();
  ExpectLogged("Release error!arrow");
  ctrl.Initialize(true);
  ctrl.Release();
  ExpectLogged("m_kReleaseFunc == null");

  ctrl.SetReleaseFunc(pool->UnSpawnFunc());
  ctrl.Initialize(true);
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

  pool->Spawn(kZero, kNoRotation);
  ctrl.Initialize(false);
  engine::Ref<SceneObject> lent = copy;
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
    for (char name = 'a'; name <= 'h'; ++name) {
      if (module.CheckPoolExist({name})) names.push_back({name});
    }
    return names;
  }
};

TEST_F(Modules, KeepOnePoolForEachName) {
  auto pool = module.CreatePool("a", &arrow, 2, false, &quiver);
  EXPECT_EQ(module.CreatePool("a", &quiver, 7, true, nullptr), pool);
  EXPECT_EQ(pool->GetAllCount(), 2);
  EXPECT_EQ(pool->Prefab(), &arrow);
  arrow.DestroyNow();
  module.CreatePool("a", &quiver, 0, false, nullptr);
  EXPECT_EQ(pool->Prefab(), &quiver);

  EXPECT_EQ(module.CreatePool("b", nullptr, 0, false, &quiver), nullptr);
  ExpectLogged("ResourceManager.Load:null == kPrefab : b");
  EXPECT_THAT(Names(), ElementsAre("a"));
}

TEST_F(Modules, MakeCopiesThatKnowTheWayBack) {
  SceneObject* copy = module.CreateObject("a", &arrow, false, kZero, kNoRotation);
  EXPECT_EQ(copy->Parent()->name, "PoolRoot");
  copy->Get<PoolCtrl>()->Release();
  EXPECT_FALSE(copy->IsActive());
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
  Frames(1, 20);
  module.OnUpdate();
  module.CreatePool("b", &arrow, 0, false, &quiver);
  Frames(1, 11);
  EXPECT_EQ(Names().size(), 8u);
  module.OnUpdate();
  EXPECT_THAT(Names(), ElementsAre("a", "b", "f", "g", "h"));  // five are always left
  module.GCAbove = 2;
  module.GCNow();
  EXPECT_THAT(Names(), ElementsAre("a", "h"));
}

}  // namespace

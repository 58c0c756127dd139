/*
 * Turns the description of a figure into an actor out of a pool. CreateFigure asks for the pool at
 * once, CreateFigureAsync lets ResourceManager load the template first, and both end in
 * SpawnFigure, which lends the copy, turns it and scales it. DescribeFigures adds both to
 * ResourceManager for scripts.
 */
#include "actor/figure/figures.h"

#include <optional>

#include "assets/pools/pool_module.h"
#include "assets/resource_manager.h"
#include "config/log/debug_log.h"
#include "config/log/script_stack.h"
#include "engine/object/scene_object.h"
#include "framework/game_modules.h"

namespace pelm {

OrmunActorCtrl* SpawnFigure(GameObjectPool* pool, const Figure& figure) {
  if (!pool) {
    DebugLog::LogErrorFormat("CreateActor:kPool == null");
    return nullptr;
  }
  // The height of the direction is 0, so the figure turns only about the vertical axis.
  const engine::Quaternion rotation = engine::LookRotation({figure.directionX, 0, figure.directionZ});
  auto* actor = Lend<OrmunActorCtrl>(*pool, figure.position, rotation, figure.formation, figure.force);
  if (!actor) {
    DebugLog::LogErrorFormat("CreateActor Spawn failed:{0}", figure.prefab);
    return nullptr;
  }
  // Percent become a factor: 150 gives 1.5, where whole numbers would give 1. It is set at each
  // spawn, so a copy doesn't keep the size of an earlier loan.
  actor->object().SetLocalScale(engine::kOne * (static_cast<float>(figure.scale) / 100));
  return actor;
}

OrmunActorCtrl* CreateFigure(const Figure& figure) {
  auto& pools = Module<PoolModule>();
  // This only reports. CreatePool runs either way, and if it returns no pool, SpawnFigure deals
  // with that.
  if (!pools.CheckPoolExist(figure.prefab)) {
    DebugLog::LogErrorFormat("[LoadPrefabSyncAndCreateActorCtrl]pool not exist:{0}", figure.prefab);
    LogScriptStack(true);
  }
  return SpawnFigure(pools.CreatePool(figure.prefab, nullptr, 1, false, &PoolRoot(PoolRootType::ACTOR)).get(), figure);
}

int CreateFigureAsync(const Figure& figure, std::function<void(OrmunActorCtrl*)> callback) {
  // It holds copies of the figure and the callback, since the caller's own may be gone when
  // loading ends. If what arrives isn't a pool, the cast gives nullptr, and so does the callback's
  // argument.
  const auto create = [=](engine::Object* pool) {
    OrmunActorCtrl* actor = SpawnFigure(dynamic_cast<GameObjectPool*>(pool), figure);
    if (callback) callback(actor);
  };
  return ResourceManager::LoadPrefabAsyncAndCreatePool(figure.prefab, create, PoolRootType::ACTOR);
}

void DescribeFigures() {
  using Text = const std::string&;
  engine::TypeOf<ResourceManager>::Extend()
      .Static("LoadPrefabSyncAndCreateActorCtrl",
              [](int formation, int force, float x, float y, float z, float directionX, float directionZ, Text prefab) {
                return CreateFigure({formation, force, {x, y, z}, directionX, directionZ, prefab});
              })
      .Static("LoadPrefabSyncAndCreateActorCtrl",
              [](int formation, int force, float x, float y, float z, float directionX, float directionZ, Text prefab,
                 std::optional<int> scale) {
                // A script that passes no scale gets 100, the full size.
                return CreateFigure({formation, force, {x, y, z}, directionX, directionZ, prefab, scale.value_or(100)});
              })
      .Static("LoadPrefabAsyncAndCreateActorCtrl", [](int formation, int force, float x, float y, float z,
                                                      float directionX, float directionZ, Text prefab, int scale,
                                                      std::function<void(OrmunActorCtrl*)> callback) {
        return CreateFigureAsync({formation, force, {x, y, z}, directionX, directionZ, prefab, scale}, callback);
      });
}

}  // namespace pelm

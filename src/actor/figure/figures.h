#pragma once

#include <functional>
#include <string>

#include "actor/figure/ormun_actor_ctrl.h"
#include "engine/math/math.h"

namespace pelm {

class GameObjectPool;

/// A person or creature that somebody wants: a copy out of the pool of its template.
struct Figure {
  int formation = 1, force = 1;  // where it fights, if it does
  engine::Vector3 position{0, 0, 0};
  float directionX = 0, directionZ = 1;  // that it faces
  std::string prefab;
  int scale = 100;  // in percent
};

/// There must be such a pool. Returns nullptr, with a line in the log, if that fails.
OrmunActorCtrl* CreateFigure(const Figure& figure);
/// Loads what is missing first. Calls once, with nullptr if it fails. The number is one of ResourceManager's requests.
/// Whoever needs a figure only for a while takes a FigureLoan.
int CreateFigureAsync(const Figure& figure, std::function<void(OrmunActorCtrl*)> callback);
/// Out of its pool. Returns nullptr, with a line in the log, if there is no pool or it has no copy left.
OrmunActorCtrl* SpawnFigure(GameObjectPool* pool, const Figure& figure);

/// Scripts find both in ResourceManager.
void DescribeFigures();

}  // namespace pelm

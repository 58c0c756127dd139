#pragma once

#include <functional>
#include <string>

#include "actor/ormun_actor_ctrl.h"
#include "engine/math/math.h"

namespace pelm {

/// A fighter as the battle wants it: a copy out of the pool of its template.
struct Figure {
  int formation = 0, force = 0;
  engine::Vector3 position{0, 0, 0};
  float directionX = 0, directionZ = 0;
  std::string prefab;
  int scale = 100;  // in percent
};

/// There must be such a pool. None, with a line in the log, if that fails.
OrmunActorCtrl* CreateFigure(const Figure& figure);
/// Loads what is missing first. The number is one of ResourceManager's requests.
int CreateFigureAsync(const Figure& figure, std::function<void(OrmunActorCtrl*)> callback);

/// Scripts find both in ResourceManager.
void DescribeFigures();

}  // namespace pelm

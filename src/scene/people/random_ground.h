#pragma once

#include <functional>
#include <optional>
#include <tuple>

#include "engine/math/math.h"

namespace pelm {

/// Somewhere to stand within that distance of a point, or close to it. Empty after some tries.
std::optional<engine::Vector3> RandomGroundNear(engine::Vector3 point, float distance = 3);
/// The same as scripts get it: whether there is such a place, and the place. Without one it is the point itself.
std::tuple<bool, engine::Vector3> RandomPoint(engine::Vector3 point, float distance = 3);

/// Somewhere at that distance from somebody who looks `forward`: behind them, turned by an angle that `turn` draws in
/// degrees. On the ground, if there is any.
engine::Vector3 PlaceBehind(engine::Vector3 somebody, engine::Vector3 forward, float distance,
                            const std::function<int()>& turn);

}  // namespace pelm

#pragma once

#include <LinearMath/btTransform.h>

#include "engine/math/math.h"

/// For this folder's source files: the collision library's types stay out of everybody else's sight.
namespace engine {

inline btVector3 ToBullet(Vector3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quaternion q) { return {q.x, q.y, q.z, q.w}; }

}  // namespace engine

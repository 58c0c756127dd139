#pragma once

#include <string>

#include "engine/type/type_of.h"

namespace pelm {

/// Places on a figure that something can be fixed to.
enum class RootType {
  ROOT,
  BODY,
  SHADOW,
  SALARM,
  CHEST,
  CAST,
  HEAD,
  SOCKET_001,  // and so on, up to the last
  SOCKET_020 = SOCKET_001 + 19,
  NAME_01,
  ROOT_BUFF,
  COLLIDER,
};
void Describe(engine::TypeOf<RootType>& type);

/// The name of the object that stands there.
std::string NodeNameOf(RootType kind);

}  // namespace pelm

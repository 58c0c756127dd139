#pragma once

#include <map>

#include "framework/pools/pool_ctrl.h"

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

/// Acts as a figure. So far it only knows the places on it.
class OrmunActorCtrl : public PoolCtrl {
 public:
  engine::SceneObject* GetRoot(RootType kind);  // none, with a line in the log, if the figure has no such place

 private:
  std::map<RootType, engine::Ref<engine::SceneObject>> roots_;
};

}  // namespace pelm

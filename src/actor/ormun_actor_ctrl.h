#pragma once

#include <map>

#include "assets/pools/pool_ctrl.h"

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
  using PoolCtrl::Initialize;
  /// From now on it belongs to a force in a formation.
  void Initialize(int formation, int force);
  int Formation() const { return formation_; }
  int Force() const { return force_; }

  engine::SceneObject* GetRoot(RootType kind);  // none, with a line in the log, if the figure has no such place

 private:
  int formation_ = 0, force_ = 0;
  std::map<RootType, engine::Ref<engine::SceneObject>> roots_;
};

}  // namespace pelm

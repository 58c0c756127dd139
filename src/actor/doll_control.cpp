/*
 * Searches for the figure's controller at each call until one is found, then keeps it.
 */
#include "actor/doll_control.h"

#include "actor/ormun_actor_ctrl.h"
#include "engine/object/scene_object.h"

namespace pelm {

OrmunActorCtrl* DollControl::ActorCtrl() {
  if (!actor_) actor_ = object().GetBelow<OrmunActorCtrl>(true);
  return actor_.Get();
}

}  // namespace pelm

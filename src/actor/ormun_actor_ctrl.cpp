/*
 * Finds the places on a figure by the names of their nodes. GetRoot turns a kind into a name,
 * searches everything below the figure's object and keeps the result, so that each place is
 * searched for once.
 */
#include "actor/ormun_actor_ctrl.h"

#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"

namespace pelm {

static std::string NameOf(RootType kind) {
  switch (kind) {
    case RootType::ROOT:
      return "Root";
    case RootType::BODY:
      return "Body";
    case RootType::SHADOW:
      return "Shadow";
    case RootType::SALARM:
      return "SAlarm";
    case RootType::CHEST:
      return "Bip01 Spine1";
    case RootType::CAST:
      return "Socket_Cast";
    case RootType::HEAD:
      return "Socket_Head";
    case RootType::NAME_01:
      return "Name_01";
    case RootType::ROOT_BUFF:
      return "RootBuff";
    case RootType::COLLIDER:
      return "Collider";
    default:
      // The numbered sockets come here: SOCKET_001 gives 0 + 1 and so Socket_001, SOCKET_020 gives
      // 19 + 1 and so Socket_020. A new kind without a case of its own would be taken for a socket
      // too.
      return engine::Format("Socket_{0:000}", int(kind) - int(RootType::SOCKET_001) + 1);
  }
}

static engine::SceneObject* FindBelow(const engine::SceneObject& object, const std::string& name) {
  for (engine::SceneObject* child : object.Children()) {
    if (child->name == name) return child;
    if (engine::SceneObject* found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

void OrmunActorCtrl::Initialize(int formation, int force) {
  PoolCtrl::Initialize(true);
  formation_ = formation;
  force_ = force;
}

engine::SceneObject* OrmunActorCtrl::GetRoot(RootType kind) {
  // A miss is kept as well: later calls return null without another search or line in the log.
  const auto [root, is_new] = roots_.try_emplace(kind);
  if (is_new) {
    root->second = FindBelow(object(), NameOf(kind));
    if (!root->second)
      engine::The<engine::Log>().Error("[GetRoot]no this node On Actor:" + object().name + ",node:" + NameOf(kind));
  }
  return root->second.Get();
}

}  // namespace pelm

#pragma once

#include "engine/object/follower.h"
#include "engine/object/scene_object.h"

namespace engine {

/// Says whether an object has moved, by itself or with a parent, since one last asked. It costs nothing while the
/// object stands still.
class MoveWatch : private Follower {
 public:
  explicit MoveWatch(SceneObject& object) : object_(object) { object.AddFollower(*this); }
  ~MoveWatch() {
    if (object_) object_->RemoveFollower(*this);
  }
  MoveWatch(const MoveWatch&) = delete;

  /// At first it has.
  bool HasMoved() {
    if (object_) object_->WorldMatrix();  // whoever has been told is told again only after a look
    return std::exchange(has_moved_, false);
  }

 private:
  void ObjectMoved() override { has_moved_ = true; }

  Ref<SceneObject> object_;
  bool has_moved_ = true;
};

}  // namespace engine

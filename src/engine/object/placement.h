#pragma once

#include "engine/object/transform.h"

namespace engine {

/// Who else has a say in where an object stands: the Area of a user-interface object. The object's Transform tells it.
class Placement {
 public:
  virtual void LocalPositionWasSet() = 0;
  virtual void ParentWasSet() = 0;
  virtual void ChildrenWereChanged() = 0;  // also their order, and children of children that have no placement

 protected:
  ~Placement() = default;

  static Placement* Of(const Transform& transform) { return transform.placement_; }
  static void Join(Transform& transform, Placement* placement) { transform.placement_ = placement; }
  static void Move(Transform& transform, Vector3 local_position) {  // without being told
    transform.position_ = local_position;
    transform.Moved();
  }
};

}  // namespace engine

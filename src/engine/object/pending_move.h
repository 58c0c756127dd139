#pragma once

#include "engine/object/transform.h"

namespace engine {

/// A move of some objects that is made only when somebody asks where one of them is, or sets it. Until then it costs
/// nothing. This is how clips move figures that nobody looks at.
class PendingMove {
 protected:
  friend class Transform;
  ~PendingMove() = default;

  /// Sets all the objects, in the ordinary way.
  virtual void Make() = 0;

  /// From now on the object has moved, though it isn't known yet where to. Its present position and scale should be the
  /// largest that the move may bring: Transform::RoughPlace goes by them.
  void Announce(Transform& object) {
    if (object.pending_move_ != this) object.Settle();
    object.pending_move_ = this;
    object.Moved();
  }
  /// Not so in the user interface, where an Area has to know at once.
  static bool CanWait(const Transform& object) { return !object.placement_; }
};

}  // namespace engine

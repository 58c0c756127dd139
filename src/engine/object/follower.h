#pragma once

namespace engine {

/// Who has to know when an object moves, by itself or with a parent. See Transform::AddFollower.
class Follower {
 public:
  /// Called once; and again only after somebody has read where the object is.
  virtual void ObjectMoved() = 0;

 protected:
  ~Follower() = default;
};

}  // namespace engine

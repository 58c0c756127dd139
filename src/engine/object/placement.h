#pragma once

namespace engine {

/// Who else has a say in where an object stands: the Area of a user-interface object. Told by the object's Transform.
class Placement {
 public:
  virtual void LocalPositionWasSet() = 0;
  virtual void ParentHasChanged() = 0;

 protected:
  ~Placement() = default;
};

}  // namespace engine

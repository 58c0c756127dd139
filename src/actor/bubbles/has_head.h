#pragma once

#include <optional>

namespace engine {
class SceneObject;
}

namespace pelm {

/// A component with a figure that bubbles stand over. A bubble on the same object asks it where.
class HasHead {
 public:
  /// The mark over the head: null if the figure has none, and nothing at all while the figure is still to come.
  virtual std::optional<engine::SceneObject*> HeadMark() const = 0;

 protected:
  ~HasHead() = default;
};

}  // namespace pelm

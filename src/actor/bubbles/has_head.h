#pragma once

#include <optional>

namespace engine {
class SceneObject;
}

namespace pelm {

/// A component with a figure. Bubbles on the same object ask it where they belong.
class HasHead {
 public:
  /// The mark over the head: null if the figure has none, and empty while the figure is loading.
  virtual std::optional<engine::SceneObject*> HeadMark() const = 0;

 protected:
  ~HasHead() = default;
};

}  // namespace pelm

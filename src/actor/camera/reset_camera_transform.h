#pragma once

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace pelm {

/// On a camera that other code may move: remembers where it and its parent stood, and puts them back.
class ResetCameraTransform : public engine::Component {
 public:
  void Save();
  void Reset();

 private:
  struct Place {
    engine::Vector3 position{0, 0, 0};
    engine::Quaternion rotation = engine::kNoRotation;
    engine::Vector3 scale{1, 1, 1};

    static Place Of(const engine::SceneObject& object);
    void Give(engine::SceneObject& object) const;
  };
  Place own_, parents_;
};

}  // namespace pelm

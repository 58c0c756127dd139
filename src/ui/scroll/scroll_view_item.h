#pragma once

#include "engine/math/math.h"
#include "engine/object/component.h"
#include "engine/tween/tween.h"

namespace engine {
class Material;
}

namespace pelm {

enum class SlideType { Left, Right, Up, Down };
void Describe(engine::TypeOf<SlideType>& type);

/// A page in the ring of an EnhancedScrollView.
class ScrollViewItem : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> left, right;  // neighbours

  /// Moves to where a neighbour is now. Does nothing while it is moving.
  void StartMove(SlideType direction);
  void Arrive();  // at once, if it is moving

  /// Where a page is, and the colour of its material.
  struct Pose {
    engine::Vector3 position;
    engine::Quaternion rotation;
    engine::Color color;
  };
  static Pose PoseOf(const engine::SceneObject& page);
  void SetPose(const Pose& pose);

 private:
  engine::Ref<engine::SceneObject> move_target_;
  engine::Tween move_;
  Pose goal_;
};

}  // namespace pelm

#pragma once

#include <vector>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"
#include "ui/tween/u_tweener.h"

namespace pelm {

/// Plays tweens when a finger does something to its object.
class uPlayTween : public engine::Behaviour,
                   public engine::PointerEnterHandler,
                   public engine::PointerDownHandler,
                   public engine::PointerClickHandler,
                   public engine::PointerUpHandler,
                   public engine::PointerExitHandler {
 public:
  enum class Trigger { OnPointerEnter, OnPointerDown, OnPointerClick, OnPointerUp, OnPointerExit };
  Trigger trigger = Trigger::OnPointerClick;
  engine::Ref<engine::SceneObject> tweenTarget;  // the object with the tweens; null: this component's own
  bool inCludeChildren = false;                  // the tweens below it too
  int tweenGroup = 0;                            // only those of this group
  uTweener::Direction playDirection = uTweener::Direction::Forward;

  void OnPointerEnter(engine::PointerEvent& /*event*/) override { Play(Trigger::OnPointerEnter); }
  void OnPointerDown(engine::PointerEvent& /*event*/) override { Play(Trigger::OnPointerDown); }
  void OnPointerClick(engine::PointerEvent& /*event*/) override { Play(Trigger::OnPointerClick); }
  void OnPointerUp(engine::PointerEvent& /*event*/) override { Play(Trigger::OnPointerUp); }
  void OnPointerExit(engine::PointerEvent& /*event*/) override { Play(Trigger::OnPointerExit); }

  static void Describe(engine::TypeOf<uPlayTween>& type);

 private:
  void OnStart() override;
  void Play(Trigger event);

  std::vector<engine::Ref<uTweener>> tweens_;
};

}  // namespace pelm

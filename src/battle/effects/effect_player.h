#pragma once

#include <vector>

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"

namespace pelm {

/// An icon that glows, flies along a curve to where it belongs, and flashes there. Its child "Image_Icon" is the picture.
class EffectPlayer : public engine::Behaviour {
 public:
  engine::Ref<engine::SceneObject> holdEffect, moveEffect, highlightEffect;  // the glow, the trail and the flash
  engine::Ref<engine::SceneObject> intervalTrans, toTrans;  // towards which it sets off, and where it arrives

  /// Where it flies stands in its template; the place is not looked at.
  void PlayEffect(float x, float y, float z, float playTime, float delayTime, float flashTime);

  static void Describe(engine::TypeOf<EffectPlayer>& type);

 private:
  void OnCreate() override;
  void OnDisable() override;
  engine::Routine Play(float play_time, float delay_time);
  void HideEffects();
  void GoHome();

  engine::Vector3 start_{0, 0, 0};
  std::vector<engine::Vector3> way_;
  float flash_time_ = 0.5f;
  bool is_finished_ = false;
};

}  // namespace pelm

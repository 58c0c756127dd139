#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/behaviour.h"

namespace engine {
class StateMachine;
}

namespace pelm {

/// Something in the scenery that moves while somebody is near: two switches of a state machine begin and end it.
class AreaEffectConfig : public engine::SharedObject {
 public:
  static constexpr bool kIsPart = true;

  void StartEffect();
  void StopEffect();
  /// A stop is asked for until the machine rests again.
  void Update();

  std::string m_Name;
  engine::Ref<engine::StateMachine> m_EffectAnimator;
  float m_StartDelayTime = 0, m_StopDelayTime = 0;  // seconds; whoever starts and stops it waits so long
  std::string m_StartParam = "Start", m_StopParam = "Stop";

  static void Describe(engine::TypeOf<AreaEffectConfig>& type);
};

/// An area, or a place, with such effects.
class AreaEffectConfigObj : public engine::Behaviour {
 public:
  std::vector<std::shared_ptr<AreaEffectConfig>> m_Configs;

  static void Describe(engine::TypeOf<AreaEffectConfigObj>& type);

 private:
  void OnCreate() override;
  void Update() override;
};

}  // namespace pelm

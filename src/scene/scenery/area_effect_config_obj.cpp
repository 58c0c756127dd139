/*
 * Starts and stops scenery effects through switches of a state machine. Stopping turns the start
 * switch off and the stop switch on; the owner's Update then passes through all effects, and each
 * turns its stop switch off once its machine is in "Default".
 */
#include "scene/scenery/area_effect_config_obj.h"

#include "engine/animation/state_machine.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

void AreaEffectConfig::StartEffect() {
  if (m_EffectAnimator && !m_StartParam.empty()) m_EffectAnimator->Switch(m_StartParam);
}

void AreaEffectConfig::StopEffect() {
  if (!m_EffectAnimator) return;
  // An empty name means that there is no such switch, so either half of a stop can be left out.
  if (!m_StartParam.empty()) m_EffectAnimator->Switch(m_StartParam, false);
  if (!m_StopParam.empty()) m_EffectAnimator->Switch(m_StopParam);
}

void AreaEffectConfig::Update() {
  if (!m_EffectAnimator || !m_EffectAnimator->IsOn(m_StopParam)) return;
  // StartEffect doesn't touch the stop switch, so one left on would still be on at the next start.
  if (m_EffectAnimator->State() == "Default") m_EffectAnimator->Switch(m_StopParam, false);
}

void AreaEffectConfig::Describe(engine::TypeOf<AreaEffectConfig>& type) {
  type.Field<&AreaEffectConfig::m_Name>()
      .Field<&AreaEffectConfig::m_EffectAnimator>()
      .Field<&AreaEffectConfig::m_StartDelayTime>()
      .Field<&AreaEffectConfig::m_StopDelayTime>()
      .Field<&AreaEffectConfig::m_StartParam>()
      .Field<&AreaEffectConfig::m_StopParam>();
}

void AreaEffectConfigObj::OnCreate() {
  for (size_t i = 0; i < m_Configs.size(); ++i) {
    // The number is the place in the list, with empty places counted: the third effect of "Pond"
    // is "Pond_2". A name set before is overwritten.
    if (m_Configs[i]) m_Configs[i]->m_Name = object().name + "_" + std::to_string(i);
  }
}

void AreaEffectConfigObj::Update() {
  for (const auto& effect : m_Configs) {
    if (effect) effect->Update();
  }
}

void AreaEffectConfigObj::Describe(engine::TypeOf<AreaEffectConfigObj>& type) {
  type.Field<&AreaEffectConfigObj::m_Configs>();
}

}  // namespace pelm

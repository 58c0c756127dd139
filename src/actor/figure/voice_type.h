#pragma once

#include "engine/type/type_of.h"

namespace pelm {

/// What an actor can say.
enum class VoiceType {
  None,
  Idle1,
  Idle2,
  Die,
  EvoFront,
  EvoAfter,
  Skill1,
  Skill2,
  Skill3,
  Skill4,
  Skill5,
  Skill6,
  Skill7,
  Skill8,
  Skill9,
  Skill10,
};
void Describe(engine::TypeOf<VoiceType>& type);

}  // namespace pelm

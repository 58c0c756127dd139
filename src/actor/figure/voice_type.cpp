/*
 * Gives scripts the voice kinds by name; the ten skill names are built in a loop.
 */
#include "actor/figure/voice_type.h"

namespace pelm {

void Describe(engine::TypeOf<VoiceType>& type) {
  type.ForScripts().Constant("None", VoiceType::None)
      .Constant("Idle1", VoiceType::Idle1)
      .Constant("Idle2", VoiceType::Idle2)
      .Constant("Die", VoiceType::Die)
      .Constant("EvoFront", VoiceType::EvoFront)
      .Constant("EvoAfter", VoiceType::EvoAfter);
  for (int skill = 1; skill <= 10; ++skill) {
    // Skill1 to Skill10 must stay consecutive: skill 3 gives Skill1 + 2, which is Skill3.
    type.Constant("Skill" + std::to_string(skill),
                  static_cast<VoiceType>(static_cast<int>(VoiceType::Skill1) + skill - 1));
  }
}

}  // namespace pelm

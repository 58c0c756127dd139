/*
 * Holds the table that says how each AnimType is played, from the suffix of its clip to its layer.
 * RuleOf hands out a row for a number, and Describe gives scripts the names from the same rows.
 */
#include "actor/figure/anim_type.h"

namespace pelm {

using engine::Wrap;

static constexpr std::optional<float> kAsked;  // the fade that the caller wants

// The rows must stand in the order of the enum, since a kind's number is its index here: a row put
// in elsewhere would shift the rules of those behind it. A fade of 0 is a value and overrides the
// caller's, while kAsked is empty and lets it through. Kinds may share a clip and differ in the
// rest: WALK and RUN1 both use _Run_01, but WALK goes on from where it is with the caller's fade,
// and RUN1 starts over with none.
static constexpr AnimRule kRules[kAnimTypes] = {
    // name            suffix               fade    wrap       layer rewinds speed
    {"IDLE", "_Idle_01", kAsked, Wrap::Loop, 0, false, false},
    {"SPE_IDLE", "_Idle_Spe_01", 0, Wrap::Loop, 1, true, false},
    {"BORN", "_Born_01", 0, Wrap::Once, 1, true, false},
    {"WALK", "_Run_01", kAsked, Wrap::Loop, 1, false, false},
    {"DASH", "_Dash_01", kAsked, Wrap::Once, 1, false, false},
    {"DASH_BACK", "_DashBack_01", kAsked, Wrap::Once, 1, false, false},
    {"ATTACK", "_Atk_01", kAsked, Wrap::Default, 1, false, true},
    {"PREPARE", "_Prepare_01", kAsked, Wrap::Hold, 1, false, true},
    {"SKILL1", "_Skill_01", kAsked, Wrap::Default, 1, false, true},
    {"SKILL2", "_Skill_02", kAsked, Wrap::Default, 1, false, true},
    {"SKILL3", "_Skill_03", kAsked, Wrap::Default, 1, false, true},
    {"SKILL4", "_Skill_04", kAsked, Wrap::Default, 1, false, true},
    {"SKILL5", "_Skill_05", kAsked, Wrap::Default, 1, false, true},
    {"SKILL6", "_Skill_06", kAsked, Wrap::Default, 1, false, true},
    {"SKILL7", "_Skill_07", kAsked, Wrap::Default, 1, false, true},
    {"SKILL8", "_Skill_08", kAsked, Wrap::Default, 1, false, true},
    {"SKILL9", "_Skill_09", kAsked, Wrap::Default, 1, false, true},
    {"SKILL10", "_Skill_10", kAsked, Wrap::Default, 1, false, true},
    {"STUN", "_Idle_01", kAsked, Wrap::Loop, 1, false, false},
    {"HURT", "_Hurt_01", kAsked, Wrap::Once, 0, false, false},
    {"WIN1", "_Won_01", kAsked, Wrap::Hold, 1, false, false},
    {"DIE", "_Death_01", 0, Wrap::Hold, 2, false, false},
    {"ATTACK_SPE", "_Atk_Spe_01", kAsked, Wrap::Default, 1, false, false},
    {"WAVE", "_Wave_01", kAsked, Wrap::Loop, 1, false, false},
    {"EVOL", "_Evo_01", 0, Wrap::Hold, 1, false, false},
    {"DRAWCARD_JUMP1", "_DrawCard_Jump_01", 0, Wrap::Hold, 1, false, false},
    {"ATTACK2", "_Atk_02", kAsked, Wrap::Default, 1, false, true},
    {"SHOW1", "_Show_01", 0, Wrap::Hold, 1, true, false},
    {"SHOW2", "_Show_02", 0, Wrap::Hold, 1, true, false},
    {"SHOW3", "_Show_03", 0, Wrap::Loop, 1, true, false},
    {"WIN2", "_Won_01", kAsked, Wrap::Once, 1, false, false},
    {"IDLE2", "_Idle_02", kAsked, Wrap::Once, 1, true, false},
    {"COLLECT_1", "_Collect_01", kAsked, Wrap::Loop, 1, true, false},
    {"RUN1", "_Run_01", 0, Wrap::Loop, 1, true, false},
    {"RUN2", "_Run_02", 0, Wrap::Loop, 1, true, false},
    {"RUN3", "_Run_03", 0, Wrap::Loop, 1, true, false},
    {"FALLDOWN1", "_Fall_01", 0.24f, Wrap::Once, 1, true, false},
    {"SLIDE1", "_Slide_01", 0, Wrap::Once, 1, true, false},
    {"NONE", "", kAsked, Wrap::Loop, 1, true, false},
};

// A negative number turns into a very large size_t, so one comparison covers both ends: -1 and 39
// both give nullptr, 38 gives the row of NONE.
const AnimRule* RuleOf(AnimType kind) {
  const auto index = static_cast<size_t>(kind);
  return index < std::size(kRules) ? &kRules[index] : nullptr;
}

void Describe(engine::TypeOf<AnimType>& type) {
  type.ForScripts();
  for (int i = 0; i < kAnimTypes; ++i) type.Constant(kRules[i].name, static_cast<AnimType>(i));
}

}  // namespace pelm

#pragma once

#include <optional>

#include "engine/animation/curve.h"
#include "engine/type/type_of.h"

namespace pelm {

/// What a figure can do. The numbers stand in scripts and timelines.
enum class AnimType {
  IDLE,
  SPE_IDLE,
  BORN,
  WALK,
  DASH,
  DASH_BACK,
  ATTACK,
  PREPARE,
  SKILL1,
  SKILL2,
  SKILL3,
  SKILL4,
  SKILL5,
  SKILL6,
  SKILL7,
  SKILL8,
  SKILL9,
  SKILL10,
  STUN,
  HURT,
  WIN1,
  DIE,
  ATTACK_SPE,
  WAVE,
  EVOL,
  DRAWCARD_JUMP1,
  ATTACK2,
  SHOW1,
  SHOW2,
  SHOW3,
  WIN2,
  IDLE2,
  COLLECT_1,
  RUN1,
  RUN2,
  RUN3,
  FALLDOWN1,
  SLIDE1,
  NONE,  // stands as in IDLE
};
void Describe(engine::TypeOf<AnimType>& type);
inline constexpr int kAnimTypes = static_cast<int>(AnimType::NONE) + 1;

/// How a kind of movement is played.
struct AnimRule {
  const char* name;           // in scripts
  const char* suffix;         // of its clip, Ani_Mira_Run_01
  std::optional<float> fade;  // seconds in which it takes over; empty: the caller decides
  engine::Wrap wrap;          // Default: the caller says it, and else it plays once
  int layer;                  // higher ones hide lower ones
  bool rewinds;               // begins at its start, also where it is playing
  bool takes_speed;           // which the caller says
};
/// nullptr for a number that is no kind.
const AnimRule* RuleOf(AnimType kind);

}  // namespace pelm

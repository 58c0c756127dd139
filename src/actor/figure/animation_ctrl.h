#pragma once

#include <array>
#include <map>
#include <string>

#include "actor/figure/anim_type.h"
#include "engine/animation/clip_player.h"

namespace pelm {

/// Plays a figure's clips by what they are for.
///
/// Their names follow one pattern, Ani_Mira_Run_01. A figure without a clip for something stands idle instead.
class AnimationCtrl : public engine::SharedObject {
 public:
  static constexpr float kFade = 0.12f;  // seconds

  explicit AnimationCtrl(const engine::SceneObject& figure);
  void SetAnimNames();  // finds out which clips the figure has
  /// Makes a kind use another clip, if the figure has it: with "Rain", Ani_Mira_Rain_Run_01.
  void SetAnimName(AnimType kind, const std::string& variant = "");

  /// The wrap and the speed count only for attacks and skills. Returns the index of the clip that it plays: always 0.
  int CallAnim(AnimType kind, float fade = kFade, engine::Wrap wrap = engine::Wrap::Default, float speed = 1);
  void CallAnimWithTime(AnimType kind, float fade, engine::Wrap wrap, int layer, float speed, float part);
  void PlayGetHeroAnim();  // the end of its birth, then the special idle: for somebody who has just joined
  void PlaySpeIdle();      // the usual one, if it has no other
  void Stop();
  void Stop(AnimType kind);  // unless the figure stands idle because it has no such clip

  void Pause(bool pause);
  bool SetAnimSpeed(AnimType kind, float speed);  // false if there is no clip of that kind
  /// Puts an object and what is below it where they are at that time of a clip.
  void Sample(engine::SceneObject& target, AnimType kind, float time) const;

  bool IsPlaying() const;
  bool IsPlayingAnim(AnimType kind) const;
  float GetAnimLength(AnimType kind) const;    // seconds; 0 if there is no such clip
  float GetRemainLength(AnimType kind) const;  // of its present round

  static void Describe(engine::TypeOf<AnimationCtrl>& type);

 private:
  const std::string& NameOf(AnimType kind) const;  // of its clip; empty without one
  engine::ClipState* Find(AnimType kind) const;

  engine::Ref<engine::ClipPlayer> player_;
  std::string model_;  // Mira
  std::array<std::string, kAnimTypes - 1> names_;
  bool is_paused_ = false;
  std::map<std::string, float> speeds_;  // before the pause
};

}  // namespace pelm

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "actor/figure/animation_ctrl.h"
#include "actor/figure/root_type.h"
#include "actor/figure/voice_type.h"
#include "assets/pools/pool_ctrl.h"
#include "engine/math/math.h"
#include "framework/timers/timer_mgr.h"

namespace engine {
class SoundSource;
}

namespace pelm {

class AudioCtrl;

/// Acts as a figure that a pool has lent out: moves, is hit, dies, speaks, and carries effects.
class OrmunActorCtrl : public PoolCtrl {
 public:
  int ForceID = 0, FormationID = 0;  // the side that it fights on, and its place there

  using PoolCtrl::Initialize;
  /// From now on it is in use: it stands idle, whatever it did before.
  void Initialize(int formation, int force);
  using PoolCtrl::Release;
  /// Returns it to its pool as it was: without effects, on its usual layer, with its own shadow and its collider.
  void Release() override;

  // ---- What it does.
  AnimationCtrl& Anim();
  void PlayAnim(AnimType kind, float fade = AnimationCtrl::kFade) { Anim().CallAnim(kind, fade); }
  void Hurt();  // and then stands idle again
  /// When it lies there, it goes back to its pool. The effect comes a second before that; an empty name is no effect.
  void Die(const std::string& effect = "BCommon_Die_01");
  bool IsDie() const { return is_dead_; }  // it is back in its pool

  void Pause(bool pause);       // all of it
  void PauseAnime(bool pause);  // only its movement; Pause doesn't undo that
  void Show(bool show);         // while it is hidden, it goes on acting deep below its place
  bool IsShow() const { return is_shown_; }
  static constexpr float kHiddenDepth = 1000;  // metres

  // ---- What is on it.
  engine::SceneObject* GetRoot(RootType kind);  // nullptr, with a line in the log, if the figure has no such place
  /// Returns nullptr, with a line in the log, if there is no such effect. It goes after its lifetime; 0 is never.
  PoolCtrl* PlayEffect(const std::string& name, RootType place, bool attach = false, float lifetime = 15);
  /// The effect moves with that place from now on. It goes when the figure does.
  void Wear(PoolCtrl& effect, engine::SceneObject& place);

  // ---- Its voice. nullptr if it has no voice, or lacks that clip.
  engine::SoundSource* PlayVoice(VoiceType voice, engine::Vector3 position = engine::kZero, bool loops = false);
  /// One of the two by chance, or the other if it lacks that one.
  engine::SoundSource* RandomPlayVoice(VoiceType first, VoiceType second, engine::Vector3 position = engine::kZero,
                                       bool loops = false);

  // ---- How its materials see: flat, on an interface, or in a scene.
  void OrthoGraphicMode(const std::string& sorting_layer, int order);
  void PerspectiveMode();

  static void Describe(engine::TypeOf<OrmunActorCtrl>& type);

 private:
  bool OnTick(float frameTime) override;
  void SetMode(bool is_flat, const std::string& sorting_layer, int order);
  void TidyUp();

  std::map<RootType, engine::Ref<engine::SceneObject>> roots_;  // also those that aren't there
  std::shared_ptr<AnimationCtrl> anim_;
  engine::Ref<AudioCtrl> voice_;
  TimerMgr timers_;
  TimerMgr::TimerPtr recovery_;  // from a hit
  std::vector<Lent<PoolCtrl>> worn_;
  int layer_ = 0;                            // on which it came
  engine::Ref<engine::SceneObject> shadow_;  // unless it came without one
  float ground_ = 0;                         // the height at which it appeared
  bool is_dead_ = false, is_shown_ = true;
  bool is_paused_ = false, is_anim_paused_ = false, is_flat_ = false;
};

}  // namespace pelm

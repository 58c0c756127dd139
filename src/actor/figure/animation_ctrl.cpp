/*
 * Turns an AnimType into a clip of the figure's ClipPlayer and plays it by the rule of its kind.
 * SetAnimNames must run once the player has its clips: it reads the model's name from the first
 * one and fills names_, through which the other methods find their ClipState. Several kinds can
 * lead to the same state, so what one call writes there, such as its speed, remains for the next.
 * Without a ClipPlayer the calls do nothing and the questions give false or 0.
 */
#include "actor/figure/animation_ctrl.h"

#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::ClipState;
using engine::Wrap;

AnimationCtrl::AnimationCtrl(const engine::SceneObject& figure) : player_(figure.Get<engine::ClipPlayer>()) {}

// ---- The names of the clips.

static void RemoveAll(std::string& text, std::string_view part) {
  // The search goes on at the place of the cut, as the next part may have moved there. An empty
  // part would be found again and again without end, which is why ModelOf leaves out NONE with its
  // empty suffix.
  for (size_t at = text.find(part); at != text.npos; at = text.find(part, at)) text.erase(at, part.size());
}

/// The "Mira" of Ani_Mira_Run_01.
static std::string ModelOf(std::string clip) {
  RemoveAll(clip, "Ani_");
  for (int kind = 0; kind < kAnimTypes - 1; ++kind) RemoveAll(clip, RuleOf(static_cast<AnimType>(kind))->suffix);
  // Cuts off a variant: Ani_Mira_Red_Run_01 is Mira_Red by now and becomes Mira. Without an
  // underscore rfind gives npos, and min keeps the whole text.
  clip.resize(std::min(clip.size(), clip.rfind('_')));
  // Drops a path before the name. Without a slash, npos + 1 wraps to 0 and everything stays.
  return clip.substr(clip.rfind('/') + 1);
}

void AnimationCtrl::SetAnimNames() {
  const auto states = player_ ? player_->States() : std::vector<ClipState*>();
  if (states.empty()) return;
  model_ = ModelOf(states.front()->name);
  for (int kind = 0; kind < kAnimTypes - 1; ++kind) SetAnimName(static_cast<AnimType>(kind));
}

void AnimationCtrl::SetAnimName(AnimType kind, const std::string& variant) {
  const AnimRule* rule = RuleOf(kind);
  if (!rule || kind == AnimType::NONE) return;
  const std::string start = "Ani_" + model_;
  std::string name = start + (variant.empty() ? "" : "_" + variant) + rule->suffix;
  // A missing clip is replaced by one without the variant: if Ani_Mira_Red_Run_01 isn't there,
  // WALK gets Ani_Mira_Idle_01, and BORN would get Ani_Mira_Skill_01. The replacement isn't looked
  // up here, so Find can still return nullptr later.
  if (!player_ || !player_->Find(name)) name = start + (kind == AnimType::BORN ? "_Skill_01" : "_Idle_01");
  names_[static_cast<size_t>(kind)] = std::move(name);
}

// Returns a reference, so a number out of range needs an empty string that outlives the call.
const std::string& AnimationCtrl::NameOf(AnimType kind) const {
  static const std::string none;
  const auto index = static_cast<size_t>(kind);
  return index < names_.size() ? names_[index] : none;
}

ClipState* AnimationCtrl::Find(AnimType kind) const { return player_ ? player_->Find(NameOf(kind)) : nullptr; }

// ---- Playing them.

int AnimationCtrl::CallAnim(AnimType kind, float fade, Wrap wrap, float speed) {
  if (!player_) return 0;
  const AnimRule* rule = RuleOf(kind);
  if (!rule) {
    DebugLog::LogErrorFormat("Out of range!{0}", static_cast<int>(kind));
    return 0;
  }
  if (kind == AnimType::DIE) player_->Stop();
  // NONE plays the clip of IDLE but keeps its own rule, which was fetched above: it starts over,
  // and on layer 1, where WALK can't hide it as it would on layer 0.
  const AnimType played = kind == AnimType::NONE ? AnimType::IDLE : kind;
  ClipState* state = Find(played);
  if (!state) {
    DebugLog::LogErrorFormat("no this anim:{0}", NameOf(played));
    return 0;
  }
  // The rule comes first, then the caller, then Once: IDLE loops even if Once is asked for, and
  // ATTACK without a wish plays once.
  state->wrap = rule->wrap != Wrap::Default ? rule->wrap : wrap != Wrap::Default ? wrap : Wrap::Once;
  state->layer = rule->layer;
  if (rule->rewinds) state->time = 0;
  if (rule->takes_speed) state->speed = speed;
  // The state may still have another speed, as PlayGetHeroAnim leaves it at 0.75 and a skill can
  // share the clip that stands in for BORN.
  if (kind == AnimType::BORN) state->speed = 1;
  player_->CrossFade(state->name, rule->fade.value_or(fade));
  return 0;
}

void AnimationCtrl::CallAnimWithTime(AnimType kind, float fade, Wrap wrap, int layer, float speed, float part) {
  ClipState* state = Find(kind);
  if (!state) return DebugLog::LogErrorFormat("[CallAnimWithTime]error:{0}", NameOf(kind));
  state->wrap = wrap;
  state->layer = layer;
  // The part is a share of the clip: 0.5 of a clip of 2 s begins at 1 s. The rules of the table
  // aren't used here.
  state->time = state->Length() * part;
  state->speed = speed;
  player_->CrossFade(state->name, fade);
}

void AnimationCtrl::PlayGetHeroAnim() {
  ClipState* born = Find(AnimType::BORN);
  if (!born) return;
  player_->Stop();
  // Shows only the last 0.8 s: a clip of 2 s begins at 1.2 s, a shorter one than 0.8 s at its
  // start. At a speed of 0.75 this takes about 1.07 s.
  born->time = std::max(0.0f, born->Length() - 0.8f);
  born->speed = 0.75f;
  player_->CrossFade(born->name, 0.3f);

  ClipState* idle = Find(AnimType::SPE_IDLE);
  if (!idle) return;
  idle->wrap = Wrap::Loop;
  idle->layer = 0;
  idle->time = 0;
  player_->Queue(idle->name, 0.3f);
}

void AnimationCtrl::PlaySpeIdle() {
  if (Find(AnimType::SPE_IDLE))
    CallAnim(AnimType::SPE_IDLE, 0);
  else
    CallAnim(AnimType::IDLE);
}

void AnimationCtrl::Stop() {
  if (player_) player_->Stop();
}

void AnimationCtrl::Stop(AnimType kind) {
  const std::string& name = NameOf(kind);
  // A kind whose clip was missing goes by the name of the idle clip. Stopping it would stop the
  // idle of the figure, so only IDLE itself may do that.
  if (player_ && (kind == AnimType::IDLE || name != NameOf(AnimType::IDLE))) player_->Stop(name);
}

void AnimationCtrl::Pause(bool pause) {
  if (!player_ || is_paused_ == pause) return;
  is_paused_ = pause;
  for (ClipState* state : player_->States()) {
    if (pause) {
      speeds_.emplace(state->name, state->speed);
      // The speed is saved before it becomes 0. A state that joins during the pause has no saved
      // speed and keeps its own afterwards.
      state->speed = 0;
    } else if (const auto speed = speeds_.find(state->name); speed != speeds_.end()) {
      state->speed = speed->second;
    }
  }
  // emplace doesn't overwrite, so old entries would bring back outdated speeds after the next
  // pause.
  if (!pause) speeds_.clear();
}

// Returns whether the kind has a name. If no clip is found under it, that is logged and the result
// is still true.
bool AnimationCtrl::SetAnimSpeed(AnimType kind, float speed) {
  if (NameOf(kind).empty()) return false;
  if (ClipState* state = Find(kind))
    state->speed = speed;
  else
    DebugLog::LogErrorFormat("m_kAnimation[sAnimNames[i]] != null{0}", NameOf(kind));
  return true;
}

// ---- Where they stand.

/// How far a clip is in its present round. The end of a round belongs to it.
static float InRound(float time, float length) {
  if (length <= 0) return 0;
  // With a length of 2, a time of 5 gives 5 - 2 * (3 - 1) = 1, and a time of 4 gives 4 - 2 * (2 -
  // 1) = 2 and not 0.
  return time > length ? time - length * (std::ceil(time / length) - 1) : time;
}

// Poses the target without playing anything. A kind without a name is passed over in silence,
// while a name without a clip is logged.
void AnimationCtrl::Sample(engine::SceneObject& target, AnimType kind, float time) const {
  if (NameOf(kind).empty()) return;
  const ClipState* state = Find(kind);
  if (!state) return DebugLog::LogErrorFormat("[AnimationCtrl.Sample]no this anim:{0}", NameOf(kind));
  state->clip->Pose(target, InRound(time, state->Length()));
}

bool AnimationCtrl::IsPlaying() const { return player_ && player_->IsPlaying(); }

bool AnimationCtrl::IsPlayingAnim(AnimType kind) const {
  const ClipState* state = Find(kind);
  return state && state->IsPlaying();
}

float AnimationCtrl::GetAnimLength(AnimType kind) const {
  const ClipState* state = Find(kind);
  return state ? state->Length() : 0;
}

// Counts in the clip's own time and leaves out its speed: a clip of 2 s at time 5 has 1 s left,
// also when it plays at half speed.
float AnimationCtrl::GetRemainLength(AnimType kind) const {
  const ClipState* state = Find(kind);
  return state ? state->Length() - InRound(state->time, state->Length()) : 0;
}

void AnimationCtrl::Describe(engine::TypeOf<AnimationCtrl>& type) {
  using Self = AnimationCtrl;
  // The bool at the end of some CallAnim forms is accepted from scripts and has no effect.
  type.ForScripts()
      .Method<&Self::SetAnimNames>()
      .Method<&Self::SetAnimName>()
      .Method("CallAnim", [](Self& self, AnimType kind) { return self.CallAnim(kind); })
      .Method("CallAnim", [](Self& self, AnimType kind, bool) { return self.CallAnim(kind); })
      .Method("CallAnim",
              [](Self& self, AnimType kind, float fade, Wrap wrap, bool) { return self.CallAnim(kind, fade, wrap); })
      .Method("CallAnim", [](Self& self, AnimType kind, float fade, Wrap wrap, float speed,
                             bool) { return self.CallAnim(kind, fade, wrap, speed); })
      .Method<&Self::CallAnimWithTime>()
      .Method<&Self::PlayGetHeroAnim>()
      .Method<&Self::PlaySpeIdle>()
      .Method("Stop", [](Self& self) { self.Stop(); })
      .Method("Stop", [](Self& self, AnimType kind) { self.Stop(kind); })
      .Method<&Self::SetAnimSpeed>()
      .Method("Sample", [](Self& self, engine::SceneObject& target, AnimType kind,
                           float time) { self.Sample(target, kind, time); })
      .Method<&Self::Pause>()
      .Method<&Self::IsPlayingAnim>()
      .Method<&Self::IsPlaying>()
      .Method<&Self::GetAnimLength>()
      .Method<&Self::GetRemainLength>();
}

}  // namespace pelm

/*
 * Runs a figure from its loan to its return. Initialize clears what the last loan left and starts
 * the idle clip; Release tidies up before the pool takes the figure back. In between, OnTick
 * drives timers_, which bring the figure back to idle after a hit, start the effect of its death
 * and release it when the death clip is over. Effects find their place through GetRoot, and worn_
 * remembers the attached ones so that TidyUp can release them.
 */
#include "actor/figure/ormun_actor_ctrl.h"

#include "actor/figure/audio_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/base/random.h"
#include "engine/object/layers.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/renderer.h"
#include "render/effects.h"

namespace pelm {

using engine::SceneObject;
using engine::SoundSource;
using engine::Vector3;

void OrmunActorCtrl::Initialize(int formation, int force) {
  PoolCtrl::Initialize(false);
  FormationID = formation;
  ForceID = force;
  is_dead_ = is_paused_ = is_anim_paused_ = false;
  // Show counts from this height, so the figure must stand at its place before Initialize runs.
  ground_ = object().Position().y;
  timers_.Clear();
  // TidyUp compares with this layer and turns this shadow on again, so both are read before
  // anybody changes them. A shadow that is off already isn't remembered, and stays off.
  layer_ = object().layer;
  SceneObject* shadow = object().Find("Shadow");
  shadow_ = shadow && shadow->IsActiveSelf() ? shadow : nullptr;

  AnimationCtrl& anim = Anim();
  // The controller is kept from one loan to the next, so an old pause and an old clip have to end
  // before idle starts.
  anim.Pause(false);
  anim.SetAnimNames();
  anim.Stop();
  anim.CallAnim(AnimType::IDLE);
  // The clip fades in from where the figure stands: at first with arms outstretched, as it was modelled.
  if (anim.GetAnimLength(AnimType::IDLE) > 0) anim.Sample(object(), AnimType::IDLE, 0);

  if (!voice_) voice_ = object().Get<AudioCtrl>();
  if (voice_) voice_->InitAudio();
  if (roots_.empty()) GetRoot(RootType::BODY);  // the log says once if it has no body
}

void OrmunActorCtrl::Release() {
  // This comes before the base class hands the figure back, and is left out when the figure isn't
  // in use.
  if (IsInitialized()) TidyUp();
  PoolCtrl::Release();
  // A recovery or a death effect that still waits mustn't reach into the next loan.
  timers_.Clear();
  // If a figure went back hidden and still counted as hidden, the first Show(false) of its next
  // loan would return early and leave it in sight.
  is_shown_ = true;
}

void OrmunActorCtrl::TidyUp() {
  // The exchange empties worn_ first, so nothing that happens during a release can change the list
  // under the loop. Effects that have ended by themselves are skipped.
  for (const auto& effect : std::exchange(worn_, {})) {
    if (effect && effect->IsInitialized()) effect->Release();
  }
  Anim().Pause(false);
  // The change lies in the materials and renderers, which stay with the copy, so it has to be
  // undone before the next loan.
  if (is_flat_) PerspectiveMode();
  // Panels and projected shadows put figures on other layers and hide parts of them.
  if (object().layer != layer_) object().SetLayerOfAll(engine::The<engine::Layers>().Find("Character").value_or(0));
  if (shadow_) shadow_->SetActive(true);
  if (auto* box = object().GetBelow<engine::BoxCollider>(true)) box->object().SetActive(true);
}

bool OrmunActorCtrl::OnTick(float frameTime) {
  // During a pause the timers stand still too, so a recovery or a death goes on afterwards with
  // the time that it had left.
  if (!is_paused_ && !is_dead_) timers_.OnUpdate(frameTime);
  return true;
}

// ---- What it does.

AnimationCtrl& OrmunActorCtrl::Anim() {
  // Made on first use, so clips can play even before Initialize, which looks for their names
  // again.
  if (!anim_) {
    anim_ = std::make_shared<AnimationCtrl>(object());
    anim_->SetAnimNames();
  }
  return *anim_;
}

void OrmunActorCtrl::Hurt() {
  Anim().Stop(AnimType::IDLE);
  Anim().Stop(AnimType::HURT);
  PlayAnim(AnimType::HURT);
  // A new hit drops the timer of the last one. With a clip of 0.5 seconds and hits at 0 and 0.3,
  // idle comes back at 0.8, not in the middle of the second hit at 0.5.
  timers_.Clear(recovery_);
  recovery_ = timers_.Wait(Anim().GetAnimLength(AnimType::HURT), [this] { PlayAnim(AnimType::IDLE); });
}

void OrmunActorCtrl::Die(const std::string& effect) {
  PlayAnim(AnimType::DIE);
  const float length = Anim().GetAnimLength(AnimType::DIE);
  if (!effect.empty()) {
    // A clip of 2.5 seconds starts the effect after 1.5. One of 0.8 has no second to spare, so the
    // effect waits for its end, which keeps the delay from falling below 0.
    timers_.Wait(length < 1 ? length : length - 1, [this, effect] { PlayEffect(effect, RootType::BODY); });
  }
  const auto end = std::make_shared<Timer>(0, length);
  end->EventEnd.Add([this] {
    Release();
    // This stays true until the next Initialize, so IsDie still answers after the return.
    is_dead_ = true;
  });
  timers_.AddTimer(end);
}

void OrmunActorCtrl::Pause(bool pause) {
  is_paused_ = pause;
  // While PauseAnime holds the clips, a call here stops or frees only the timers.
  if (!is_anim_paused_) Anim().Pause(pause);
}

void OrmunActorCtrl::PauseAnime(bool pause) {
  is_anim_paused_ = pause;
  Anim().Pause(pause);
}

void OrmunActorCtrl::Show(bool show) {
  if (is_shown_ == show) return;
  is_shown_ = show;
  const Vector3 position = object().Position();
  // Only the height changes: a ground of 2 gives -998. x and z are read afresh, so the figure
  // comes up again wherever it has moved meanwhile.
  object().SetPosition({position.x, show ? ground_ : ground_ - kHiddenDepth, position.z});
}

// ---- What is on it.

SceneObject* OrmunActorCtrl::GetRoot(RootType kind) {
  // A new place gets an empty entry before the search. A search that fails is therefore
  // remembered, and is neither repeated nor logged again.
  const auto [root, is_new] = roots_.try_emplace(kind);
  if (is_new) {
    const std::string name = NodeNameOf(kind);
    root->second = object().Find(name);
    if (!root->second) root->second = object().FindBelow(name);
    if (!root->second) DebugLog::LogErrorFormat("[GetRoot]no this node On Actor:{0},node:{1}", object().name, name);
  }
  return root->second.Get();
}

PoolCtrl* OrmunActorCtrl::PlayEffect(const std::string& name, RootType place, bool attach, float lifetime) {
  SceneObject* root = GetRoot(place);
  // Without such a place, the effect appears at the figure itself.
  if (!root) root = &object();
  PoolCtrl* effect = CreateEffect(name, {.lifetime = lifetime});
  if (!effect) return nullptr;
  if (attach) Wear(*effect, *root);
  // An effect that isn't attached stays here when the figure moves on, and TidyUp doesn't release
  // it.
  effect->object().SetPosition(root->Position());
  effect->object().SetForward(object().Forward());
  return effect;
}

void OrmunActorCtrl::Wear(PoolCtrl& effect, SceneObject& place) {
  // Effects that are over leave the list here, so it doesn't grow during a long loan.
  std::erase_if(worn_, [](const auto& worn) { return !worn || !worn->IsInitialized(); });
  worn_.emplace_back(&effect);
  effect.object().SetParent(&place);
}

// ---- Its voice.

SoundSource* OrmunActorCtrl::PlayVoice(VoiceType voice, Vector3 position, bool loops) {
  return voice_ ? voice_->Play(voice, position, loops) : nullptr;
}

SoundSource* OrmunActorCtrl::RandomPlayVoice(VoiceType first, VoiceType second, Vector3 position, bool loops) {
  if (!voice_) return nullptr;
  if (engine::The<engine::Random>().Whole(0, 2) == 1) std::swap(first, second);
  // Both tries are quiet, so lacking one clip, or both, puts no warning in the log.
  SoundSource* sound = voice_->Play(first, position, loops, true);
  return sound ? sound : voice_->Play(second, position, loops, true);
}

// ---- How its materials see.

static bool SeesFlatOrDeep(const engine::Material& material) {
  return material.shader == "BrixGame/Character/Standard_Toon_light" ||
         material.shader == "BrixGame/Character/Standard_Toon_Hair_light";
}

void OrmunActorCtrl::SetMode(bool is_flat, const std::string& sorting_layer, int order) {
  is_flat_ = is_flat;
  for (engine::Renderer* renderer : object().AllBelow<engine::Renderer>(true)) {
    const auto shared = renderer->SharedMaterials();
    for (size_t i = 0; i < shared.size(); ++i) {
      // The shared material is enough to read the shader. OwnMaterial is asked only for the slots
      // that do change, by the same index.
      if (!shared[i] || !SeesFlatOrDeep(*shared[i])) continue;
      const auto material = renderer->OwnMaterial(i);
      if (is_flat)
        material->keywords.insert("_ORTHOGRAPHIC");
      else
        material->keywords.erase("_ORTHOGRAPHIC");
      material->queue = is_flat ? engine::Material::kOverlay : engine::Material::kOpaque;
    }
    // This goes to each renderer, also to one whose materials were all skipped.
    renderer->sorting_layer = sorting_layer;
    renderer->order = order;
  }
}

void OrmunActorCtrl::OrthoGraphicMode(const std::string& sorting_layer, int order) {
  SetMode(true, sorting_layer, order);
}

// SetMode keeps no earlier values, so the way back leads to these fixed ones.
void OrmunActorCtrl::PerspectiveMode() { SetMode(false, "Default", 0); }

// ---- Scripts.

void OrmunActorCtrl::Describe(engine::TypeOf<OrmunActorCtrl>& type) {
  using Self = OrmunActorCtrl;
  using engine::Value;
  // m_kAnimCtrl hands out anim_ as it is, which is empty until Anim() has run once.
  type.Base<PoolCtrl>()
      .ForScripts()
      .Computed("m_kAnimCtrl", [](const Self& self) { return self.anim_; })
      .Field<&Self::ForceID>()
      .Field<&Self::FormationID>()
      .Method("Initialize", [](Self& self, int formation, int force) { self.Initialize(formation, force); })
      .Method("Release", [](Self& self) { self.Release(); });

  // A pointer to a method carries no default arguments, so the shorter forms are lambdas: Die
  // without an argument still plays BCommon_Die_01.
  type.Method("PlayAnim", [](Self& self, AnimType kind) { self.PlayAnim(kind); })
      .Method("PlayAnim", [](Self& self, AnimType kind, float fade) { self.PlayAnim(kind, fade); })
      .Method("StopAnim", [](Self& self) { self.Anim().Stop(); })
      .Method("StopAnim", [](Self& self, AnimType kind) { self.Anim().Stop(kind); })
      .Method("IsPlayingAnim", [](Self& self, AnimType kind) { return self.Anim().IsPlayingAnim(kind); })
      .Method("IsPlayingAnyAnim", [](Self& self) { return self.Anim().IsPlaying(); })
      .Method("PlaySpeIdle", [](Self& self) { self.Anim().PlaySpeIdle(); })
      .Method("Sample", [](Self& self, AnimType kind, float time) { self.Anim().Sample(self.object(), kind, time); })
      .Method<&Self::PauseAnime>()
      .Method<&Self::Pause>()
      .Method<&Self::Hurt>()
      .Method("Die", [](Self& self) { self.Die(); })
      .Method<&Self::Die>()
      .Method<&Self::IsDie>()
      .Method<&Self::Show>();

  // In the same way, PlayEffect with only a name and a place doesn't attach the effect and gives
  // it 15 seconds.
  type.Method<&Self::GetRoot>()
      .Method("PlayEffect",
              [](Self& self, const std::string& name, RootType place) { return self.PlayEffect(name, place); })
      .Method("PlayEffect", [](Self& self, const std::string& name, RootType place,
                               bool attach) { return self.PlayEffect(name, place, attach); })
      .Method<&Self::PlayEffect>()
      .Method("PlayVoice", [](Self& self, VoiceType voice) { return self.PlayVoice(voice); })
      .Method("PlayVoice", [](Self& self, VoiceType voice, Vector3 position, bool loops,
                              Value /*volume*/) { return self.PlayVoice(voice, position, loops); })
      .Method("RandomPlayVoice",
              [](Self& self, VoiceType first, VoiceType second) { return self.RandomPlayVoice(first, second); })
      .Method("RandomPlayVoice", [](Self& self, VoiceType first, VoiceType second, Vector3 position, bool loops,
                                    Value /*volume*/) { return self.RandomPlayVoice(first, second, position, loops); })
      .Method<&Self::OrthoGraphicMode>()
      .Method<&Self::PerspectiveMode>();
}

}  // namespace pelm

/*
 * Makes the fighter or the target animate, stand still, sound or shine while a step lasts. OnPlay
 * changes the figure, and OnStop undoes what must not outlast the step, such as the halt, a
 * looping sound or the evolution material. The figure may be gone by then, so the endings test for
 * it. Only the material step also works from frame to frame, on the renderers that OnPlay
 * collected.
 */
#include "battle/timeline/steps/figure_steps.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "render/audio_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::TypeOf;

// ---- What it does.

void OrmunCmtAnimation::OnPlay() {
  OrmunActorCtrl& actor = *Actor(PlayForTarget);
  if (actor.Anim().IsPlayingAnim(AnimType::HURT)) actor.Anim().Stop(AnimType::HURT);
  actor.PlayAnim(m_Anim);
}

void OrmunCmtAnimation::OnStop(bool /*force*/) {
  OrmunActorCtrl* actor = Actor(PlayForTarget);
  if (!actor) return;
  // Counts on SHOW1 to SHOW3 being neighbours in AnimType; a value put between them would be
  // stopped here too.
  if (AnimType::SHOW1 <= m_Anim && m_Anim <= AnimType::SHOW3) actor->Anim().Stop(m_Anim);
  if (FadeToNone) actor->PlayAnim(AnimType::NONE);
}

void OrmunCmtPauseAnimation::OnPlay() {
  Owner()->PlayAnim(AnimType::IDLE);
  Owner()->PauseAnime(true);
}

void OrmunCmtPauseAnimation::Show(bool show) {
  // Here true halts the figure and false lets it move again, which is how OnStop undoes OnPlay.
  if (Owner()) Owner()->PauseAnime(show);
}

void OrmunCmtPauseAnimation::OnStop(bool /*force*/) { Show(false); }

// ---- What one hears.

engine::SoundSource* OrmunCmtAudio::Start(engine::Vector3 position) {
  if (Voice == VoiceType::None) {
    AudioManager* audio = AudioManager::Find();
    return audio ? audio->Play(SoundType::Skill, Audio, position, IsLoop) : nullptr;
  }
  return RandomVoice == VoiceType::None ? Owner()->PlayVoice(Voice, position, IsLoop)
                                        : Owner()->RandomPlayVoice(Voice, RandomVoice, position, IsLoop);
}

void OrmunCmtAudio::OnPlay() {
  sound_ = StartedSound(Start(Place()->Position()));
  // The pitch is taken once: a sound begun at a time scale of 2 gets pitch 2, and this step does
  // not adjust it later.
  if (sound_ && TimeScaleState == AudioTimeScaleState::TRUE) sound_->pitch = engine::The<engine::Clock>().TimeScale();
}

void OrmunCmtAudio::Pause(bool paused) {
  if (sound_) sound_->Pause(paused);
}

void OrmunCmtAudio::OnStop(bool force) {
  AudioManager* audio = AudioManager::Find();
  // A loop has no end of its own, so it is stopped; a single sound may outlast the step unless the
  // stop is forced.
  if (sound_ && (IsLoop || force) && audio) audio->Stop(sound_.Get());
  Pause(false);  // nobody else would let it end
  sound_ = {};
}

// ---- How it shines.

void OrmunCmtEvolutionMaterial::OnPlay() {
  parts_.clear();
  const SceneObject& figure = Actor(m_eTarget == CmtTarget::TARGET)->object();
  for (EvolutionMaterial* materials : figure.AllBelow<EvolutionMaterial>()) {
    auto* renderer = materials->object().Get<engine::SkinnedMeshRenderer>();
    if (!renderer) continue;
    parts_.push_back({renderer, materials});
    renderer->SetSharedMaterial(materials->Evolution);
    // The value goes into the renderer's overrides and not into the shared material, which other
    // figures may be using.
    renderer->overrides.Edit().floats[ShaderProperty] = StartValue;
  }
}

void OrmunCmtEvolutionMaterial::OnGo(float /*seconds*/) {
  const float end = Length() - ThirdTime;
  // With Length() 3, FirstTime 0.5 and ThirdTime 1 the value moves between 0.5 and 2, and is
  // halfway at 1.25. Outside that span the last value written stays. If both times fill the step,
  // this returns every time, so the division below never meets zero.
  if (elapsed_ <= FirstTime || elapsed_ >= end) return;
  const float value = engine::Lerp(StartValue, EndValue, (elapsed_ - FirstTime) / (end - FirstTime));
  for (const Part& part : parts_) {
    if (part.renderer) part.renderer->overrides.Edit().floats[ShaderProperty] = value;
  }
}

void OrmunCmtEvolutionMaterial::OnStop(bool /*force*/) {
  for (const Part& part : parts_) {
    if (!part.renderer) continue;
    // The override is removed even if materials is gone; left in place, it could act on the Normal
    // material too.
    part.renderer->overrides.Edit().floats.erase(ShaderProperty);
    if (part.materials) part.renderer->SetSharedMaterial(part.materials->Normal);
  }
  parts_.clear();
}

// ---- Templates.

void OrmunCmtAnimation::Describe(TypeOf<OrmunCmtAnimation>& type) {
  using Self = OrmunCmtAnimation;
  type.Base<OrmunCmtBase>().Field<&Self::m_Anim>().Field<&Self::FadeToNone>().Field<&Self::PlayForTarget>();
}

void OrmunCmtPauseAnimation::Describe(TypeOf<OrmunCmtPauseAnimation>& type) {
  type.Base<OrmunCmtBase>().Field<&OrmunCmtPauseAnimation::m_Anim>();
}

void OrmunCmtAudio::Describe(TypeOf<OrmunCmtAudio>& type) {
  using Self = OrmunCmtAudio;
  type.Base<OrmunCmtBase>()
      .Field<&Self::Audio>()
      .Field<&Self::Voice>()
      .Field<&Self::RandomVoice>()
      .Field<&Self::IsLoop>()
      .Field<&Self::PosType>()
      .Field<&Self::TimeScaleState>();
}

void EvolutionMaterial::Describe(TypeOf<EvolutionMaterial>& type) {
  type.Field<&EvolutionMaterial::Normal>().Field<&EvolutionMaterial::Evolution>();
}

void OrmunCmtEvolutionMaterial::Describe(TypeOf<OrmunCmtEvolutionMaterial>& type) {
  using Self = OrmunCmtEvolutionMaterial;
  type.Base<OrmunCmtBase>()
      .Field<&Self::m_eTarget>()
      .Field<&Self::ShaderProperty>()
      .Field<&Self::StartValue>()
      .Field<&Self::EndValue>()
      .Field<&Self::FirstTime>()
      .Field<&Self::ThirdTime>();
}

}  // namespace pelm

#pragma once

#include "battle/timeline/ormun_cmt_base.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "render/started_sound.h"

namespace pelm {

/// The fighter or the target does something.
class OrmunCmtAnimation : public OrmunCmtBase {
 public:
  AnimType m_Anim = AnimType::IDLE;
  bool FadeToNone = false;  // and nothing afterwards
  bool PlayForTarget = false;

  static void Describe(engine::TypeOf<OrmunCmtAnimation>& type);

 private:
  bool CanBegin() const override { return Actor(PlayForTarget); }
  void OnPlay() override;
  void OnStop(bool force) override;
};

/// The fighter stands still.
class OrmunCmtPauseAnimation : public OrmunCmtBase {
 public:
  AnimType m_Anim = AnimType::IDLE;  // kept with the template; it stands as in IDLE whatever this says

  void Show(bool show) override;
  static void Describe(engine::TypeOf<OrmunCmtPauseAnimation>& type);

 private:
  bool CanBegin() const override { return Owner(); }
  void OnPlay() override;
  void OnStop(bool force) override;
};

enum class AudioPosType { SELF, TARGET };
enum class AudioTimeScaleState { TRUE, FALSE };  // it is as fast as the game when it begins

/// A sound, or something that the fighter says.
class OrmunCmtAudio : public OrmunCmtBase {
 public:
  std::shared_ptr<engine::SoundClip> Audio;  // needed for a voice too
  VoiceType Voice = VoiceType::None;         // what the fighter says, in place of the sound
  VoiceType RandomVoice = VoiceType::None;   // if there is one, chance chooses between both voices
  bool IsLoop = false;                       // until the step ends; otherwise it ends by itself
  AudioPosType PosType = AudioPosType::SELF;
  AudioTimeScaleState TimeScaleState = AudioTimeScaleState::FALSE;

  void Pause(bool paused) override;
  static void Describe(engine::TypeOf<OrmunCmtAudio>& type);

 private:
  engine::SceneObject* Place() const { return PosType == AudioPosType::TARGET ? TargetObject() : OwnerObject(); }
  bool CanBegin() const override { return Audio && Place() && (Voice == VoiceType::None || Owner()); }
  void OnPlay() override;
  void OnStop(bool force) override;
  engine::SoundSource* Start(engine::Vector3 position);

  StartedSound sound_;
};

/// Beside the mesh of a figure that can evolve.
class EvolutionMaterial : public engine::Component {
 public:
  std::shared_ptr<engine::Material> Normal, Evolution;
  static void Describe(engine::TypeOf<EvolutionMaterial>& type);
};

enum class CmtTarget { SELF, TARGET };

/// The figure shines as it does while it evolves. A value of that material goes from the start to the end.
class OrmunCmtEvolutionMaterial : public OrmunCmtBase {
 public:
  CmtTarget m_eTarget = CmtTarget::SELF;
  std::string ShaderProperty;
  float StartValue = 0, EndValue = 0;
  float FirstTime = 0, ThirdTime = 0;  // seconds before and after, in which it stays

  static void Describe(engine::TypeOf<OrmunCmtEvolutionMaterial>& type);

 private:
  bool CanBegin() const override { return Actor(m_eTarget == CmtTarget::TARGET); }
  void OnPlay() override;
  void OnGo(float seconds) override;
  void OnStop(bool force) override;

  struct Part {
    engine::Ref<engine::SkinnedMeshRenderer> renderer;
    engine::Ref<EvolutionMaterial> materials;
  };
  std::vector<Part> parts_;
};

}  // namespace pelm

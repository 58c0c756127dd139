#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "actor/figure/voice_type.h"
#include "engine/audio/sound_source.h"

namespace pelm {

class AudioManager;

/// The voice of the character on its object.
class AudioCtrl : public engine::Behaviour {
 public:
  std::vector<std::shared_ptr<engine::SoundClip>> clips;  // "vo_", the character's name, and what it is: vo_mira_die

  void InitAudio();
  /// nullptr if the character has no such clip; the log says so, unless it is to be quiet.
  engine::SoundSource* Play(VoiceType voice, engine::Vector3 position = engine::kZero, bool loops = false,
                            bool quiet = false);

  static void Describe(engine::TypeOf<AudioCtrl>& type);

 private:
  engine::Ref<AudioManager> manager_;
  std::map<VoiceType, std::shared_ptr<engine::SoundClip>> voices_;
};

}  // namespace pelm

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/math/math.h"
#include "engine/tween/tween.h"
#include "framework/facade/manager.h"

namespace pelm {

enum class SoundType { BGM, SE, Skill };  // music, of which there is one piece at a time; sounds; what fighters do
void Describe(engine::TypeOf<SoundType>& type);

/// Music and sounds, by their numbers in the table "client/AudioConfig" or by clip.
class AudioManager : public Manager {
 public:
  static AudioManager* Find();  // null before the game's managers are there

  /// These return null if there is no such sound. A source ends by itself, or with Stop; then it is used again.
  engine::SoundSource* Play(SoundType type, int id);
  /// With a largest distance it is only heard so far away from there.
  engine::SoundSource* Play(SoundType type, int id, engine::Vector3 position, float max_distance = 0);
  engine::SoundSource* Play(SoundType type, std::shared_ptr<engine::SoundClip> clip, engine::Vector3 position,
                            bool loops);
  void Stop(engine::SoundSource* source);

  /// Brings the music to a part of its usual volume, quickly or slowly as the table says. Calls when it is there, or
  /// when the music or another fade has ended this one.
  void FadeBGMTo(float part, bool slowly, std::function<void()> done);

  // ---- Where the player hears from. The camera decides that, or whoever calls.
  static inline bool CameraModuleMode = false;
  static void SetAudioListenerPos(engine::Vector3 position);
  static void SetAudioListenerPosCameraModule(engine::Vector3 position);

  static void Describe(engine::TypeOf<AudioManager>& type);

 private:
  struct Sound {
    std::string asset_name;
    float volume = 1;
    float quick_fade = 0.3f, slow_fade = 1;  // seconds
  };

  void OnCreate() override;
  void Update() override;
  const Sound* FindSound(int id);
  engine::SoundSource& TakeSource();
  engine::SoundSource* Start(SoundType type, std::shared_ptr<engine::SoundClip> clip, engine::Vector3 position,
                             bool loops, const Sound& sound);
  void EndFade();

  std::map<int, Sound> sounds_;
  std::vector<engine::Ref<engine::SoundSource>> playing_, free_;
  engine::Ref<engine::SoundSource> music_;
  Sound music_sound_;
  engine::Tween fade_;  // of the music
  std::function<void()> when_faded_;
  engine::Ref<engine::SceneObject> listener_;
};

}  // namespace pelm

/*
 * Finds a character's voice clips by the last part of their names and plays them at a position.
 * InitAudio has to run before Play, because it fills the table that Play looks in and finds the
 * manager that makes the sound.
 */
#include "actor/figure/audio_ctrl.h"

#include <algorithm>

#include "config/log/debug_log.h"
#include "render/audio_manager.h"

namespace pelm {

static bool EqualButForCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

void AudioCtrl::InitAudio() {
  manager_ = AudioManager::Find();
  voices_.clear();
  for (const auto& clip : clips) {
    if (!clip || !clip->name.starts_with("vo_")) continue;
    // vo_mira_die gives "die". If two clips end alike, the later one in the list wins.
    const std::string_view kind = std::string_view(clip->name).substr(clip->name.rfind('_') + 1);
    for (const auto& [name, voice] : engine::Type::Of<VoiceType>().Constants()) {
      if (EqualButForCase(name, kind)) voices_[voice.As<VoiceType>()] = clip;
    }
  }
}

engine::SoundSource* AudioCtrl::Play(VoiceType voice, engine::Vector3 position, bool loops, bool quiet) {
  auto clip = voices_.find(voice);
  if (clip == voices_.end()) {
    if (!quiet) DebugLog::LogWarningFormat("找不到声音内容：{0}", voice);
    return nullptr;
  }
  return manager_ ? manager_->Play(SoundType::Skill, clip->second, position, loops) : nullptr;
}

void AudioCtrl::Describe(engine::TypeOf<AudioCtrl>& type) { type.Field<&AudioCtrl::clips>(); }

}  // namespace pelm

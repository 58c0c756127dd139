#include "engine/audio/sounds.h"

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "engine/object/scene_object.h"

namespace engine {

void Listener::TurnedOn() { The<Sounds>().listeners_.push_back(this); }
void Listener::TurnedOff() { std::erase(The<Sounds>().listeners_, this); }

void Sounds::Advance(float seconds) {
  for (SoundSource* source : sources_) source->Advance(seconds);
}

std::vector<Voice> Sounds::Voices() const {
  std::vector<Voice> voices;
  for (const SoundSource* source : sources_) {
    if (!source->is_playing_) continue;
    float volume = std::clamp(source->volume, 0.0f, 1.0f), side = 0;
    if (source->is_spatial && !listeners_.empty()) {
      const SceneObject& ear = listeners_.back()->object();
      Vector3 way = source->object().Position() - ear.Position();
      float distance = glm::length(way);
      volume *= source->Loudness(distance);
      side = glm::dot(way, ear.Right()) / std::max(distance, 1.0f);  // -1 to 1
    }
    voices.push_back({source->play_, source->clip, source->is_paused_ ? 0 : std::max(source->pitch, 0.0f),
                      volume * std::min(1 - side, 1.0f), volume * std::min(1 + side, 1.0f), source->loops});
  }
  return voices;
}

}  // namespace engine

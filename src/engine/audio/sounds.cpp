/*
 * Turns the playing sources into voices, with volume and side as the latest listener hears them.
 * Paused sources stay in the list at speed 0, so that they aren't taken for stopped.
 */
#include "engine/audio/sounds.h"

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "engine/base/frame_loop.h"
#include "engine/object/scene_object.h"

namespace engine {

void Listener::TurnedOn() { The<Sounds>().listeners_.Join(*this); }
void Listener::TurnedOff() { The<Sounds>().listeners_.Leave(*this); }

void Sounds::Advance(float seconds) {
  for (SoundSource* source : sources_.All()) source->Advance(seconds);
}

std::vector<Voice> Sounds::Voices() const {
  const bool all_pause = The<FrameLoop>().IsPaused();
  std::vector<Voice> voices;
  for (const SoundSource* source : sources_.All()) {
    if (!source->is_playing_) continue;
    float volume = std::clamp(source->volume, 0.0f, 1.0f), side = 0;
    // Without a listener, a spatial source sounds like any other.
    if (source->is_spatial && listeners_.Latest()) {
      const SceneObject& ear = listeners_.Latest()->object();
      Vector3 way = source->object().Position() - ear.Position();
      float distance = glm::length(way);
      volume *= source->Loudness(distance);
      // Closer than 1 the side shrinks towards the middle, instead of jumping as a source passes
      // through the ear.
      side = glm::dot(way, ear.Right()) / std::max(distance, 1.0f);  // -1 to 1
    }
    // Only the far ear gets quieter: a side of 0.25 gives 0.75 left and 1 right.
    voices.push_back({source->play_, source->clip, all_pause || source->is_paused_ ? 0 : std::max(source->pitch, 0.0f),
                      volume * std::min(1 - side, 1.0f), volume * std::min(1 + side, 1.0f), source->loops});
  }
  return voices;
}

}  // namespace engine

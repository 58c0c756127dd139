/*
 * Keeps a source's place in its clip by counting time, without touching audio itself. Play, Stop
 * and Pause set the state, Advance moves it on, and Sounds reads it to make voices. A source takes
 * part from TurnedOn to TurnedOff.
 */
#include "engine/audio/sound_source.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/sounds.h"
#include "engine/base/clock.h"
#include "engine/type/type_of.h"

namespace engine {

void SoundSource::Play() {
  static int plays = 0;
  // Serves as the voice's id, so playing again counts as a new sound while the old one fades out.
  play_ = ++plays;
  is_playing_ = clip && IsActive();
  is_paused_ = false;
  time_ = 0;
  started_ = The<Clock>().Frame();
}

void SoundSource::Stop() {
  is_playing_ = is_paused_ = false;
  time_ = 0;
}

void SoundSource::Pause(bool paused) { is_paused_ = is_playing_ && paused; }

void SoundSource::OnEnable() {
  if (plays_at_once) Play();
}

void SoundSource::TurnedOn() {
  Behaviour::TurnedOn();
  The<Sounds>().sources_.Join(*this);
}

void SoundSource::TurnedOff() {
  Stop();
  The<Sounds>().sources_.Leave(*this);
  Behaviour::TurnedOff();
}

void SoundSource::Advance(float seconds) {
  // The frame in which Play was called doesn't count, so the clip begins at 0.
  if (!IsPlaying() || started_ == The<Clock>().Frame()) return;
  if (!clip) return Stop();
  time_ += seconds * std::max(pitch, 0.0f);
  if (time_ + 1e-5f < clip->Length()) return;  // frame times don't add up exactly
  if (loops && clip->Length() > 0)
    time_ = std::fmod(time_, clip->Length());
  else
    Stop();
}

// With near at 1, ByHalf gives 0.25 at distance 4, and beyond far it stays at near / far. Evenly
// reaches 0 at far; if far isn't beyond near, the sound is cut off sharply after near.
float SoundSource::Loudness(float distance) const {
  if (fading == Fading::ByHalf) return near / std::clamp(distance, near, std::max(near, far));
  return far > near ? 1 - std::clamp((distance - near) / (far - near), 0.0f, 1.0f) : distance <= near;
}

void SoundSource::Describe(TypeOf<SoundSource>& type) {
  type.ForScripts("Engine")
      .Field<&SoundSource::clip>()
      .Field<&SoundSource::volume>()
      .Field<&SoundSource::pitch>()
      .Field<&SoundSource::loops>()
      .Field("playsAtOnce", &SoundSource::plays_at_once)
      .Field("isSpatial", &SoundSource::is_spatial)
      .Field<&SoundSource::fading>()
      .Field<&SoundSource::near>()
      .Field<&SoundSource::far>()
      .Method<&SoundSource::Play>()
      .Method<&SoundSource::Stop>()
      .Method<&SoundSource::Pause>()
      .Computed("isPlaying", &SoundSource::IsPlaying)
      .Computed("time", &SoundSource::Time);
}

}  // namespace engine

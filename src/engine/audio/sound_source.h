#pragma once

#include <memory>

#include "engine/audio/sound_clip.h"
#include "engine/object/behaviour.h"

namespace engine {

/// Where a sound comes from. It goes by real time, also while the game is slowed down or halted.
class SoundSource : public Behaviour {
 public:
  std::shared_ptr<SoundClip> clip;
  float volume = 1;  // 0 to 1
  float pitch = 1;   // 2 is an octave higher, and twice as fast
  bool loops = false;
  bool plays_at_once = false;

  /// Whether it depends on where the listener is, and how: full up to `near`, and from there fading evenly until `far`,
  /// or by half with each doubling of the distance.
  bool is_spatial = false;
  enum class Fading { ByHalf, Evenly };
  Fading fading = Fading::ByHalf;
  float near = 1, far = 500;

  void Play();  // from the start
  void Stop();
  void Pause(bool paused);
  bool IsPlaying() const { return is_playing_ && !is_paused_; }
  bool IsPaused() const { return is_paused_; }
  float Time() const { return time_; }  // seconds of the clip
  int PlayNumber() const { return play_; }  // a new one with each Play

  static void Describe(TypeOf<SoundSource>& type);

 protected:
  void OnEnable() override;
  void TurnedOn() override;
  void TurnedOff() override;

 private:
  friend class Sounds;
  void Advance(float seconds);
  float Loudness(float distance) const;

  bool is_playing_ = false, is_paused_ = false;
  float time_ = 0;
  uint64_t started_ = 0;  // the frame
  int play_ = 0;          // the number of the last Play, counted over all sources
};

}  // namespace engine

#pragma once

#include "engine/render/renderer.h"

namespace engine {

/// A stream of small pictures that fly out of its object, along its forward direction.
class ParticleSystem : public Renderer {
 public:
  float duration = 5;  // seconds in which new ones come
  bool loops = true;
  bool plays_at_once = true;

  float rate = 10;     // new ones in a second
  float lifetime = 2;  // seconds of each
  float speed = 2;     // units in a second
  float spread = 25;   // degrees to all sides
  float gravity = 0;   // units in a second, each second
  float size = 0.2f;
  engine::Color color;

  void Play();   // from the start, unless it is playing
  void Stop();   // no new ones come; those that are there go on
  void Clear();  // all are gone at once
  void Pause(bool paused);
  bool IsPlaying() const;  // whether new ones come
  bool IsAlive() const;    // whether some are still there

  /// Seconds of its own clock, which goes by the game's time.
  float Time() const;
  float PlaybackSpeed() const { return playback_speed_; }
  void SetPlaybackSpeed(float speed);

  Appearance SeenFrom(const Camera& camera) override;
  const Material& DefaultMaterial() const override;

  static void Describe(TypeOf<ParticleSystem>& type);

 protected:
  void OnEnable() override;

 private:
  void SetClock(float time, bool runs);

  float playback_speed_ = 1;
  bool runs_ = false;
  float time_ = 0;        // of its own clock
  double set_at_ = 0;     // by the game's
  float last_birth_ = 0;  // when new ones end or ended
};

}  // namespace engine

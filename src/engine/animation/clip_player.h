#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/clip.h"
#include "engine/animation/mixer.h"

namespace engine {

/// One of the clips of a ClipPlayer, and where it stands.
class ClipState : public Object {
 public:
  ClipState(std::string name, std::shared_ptr<Clip> clip) : name(std::move(name)), clip(std::move(clip)) {}

  const std::string name;
  const std::shared_ptr<Clip> clip;
  float time = 0;    // seconds; while it plays it grows on, beyond the length of a clip that loops or holds its end
  float speed = 1;   // 0 halts it
  float weight = 0;  // beside others on its layer
  Wrap wrap = Wrap::Default;
  int layer = 0;  // higher ones hide lower ones

  float Length() const { return clip->Length(); }
  bool IsPlaying() const { return is_playing_; }

  static void Describe(TypeOf<ClipState>& type);

 private:
  friend class ClipPlayer;
  void Start();
  void Stop();
  void FadeTo(float goal, float seconds);
  void Fade(float seconds);
  Wrap Ending() const;
  bool IsOver() const { return Ending() != Wrap::Loop && time + 1e-5f >= Length(); }

  bool is_playing_ = false;
  uint64_t started_ = 0;  // the frame
  float goal_ = 0, fade_left_ = 0;
  std::shared_ptr<const Mixer::Binding> binding_;  // made when it first plays
};

/// Plays clips on its object by their names, several at once if need be.
///
/// A clip that ends or is stopped stands at its start again; what it moved stays where it is.
class ClipPlayer : public Animated {
 public:
  std::string first;  // what Play() plays; if nothing is said, the first clip
  bool plays_at_once = true;

  void SetClips(std::vector<std::shared_ptr<Clip>> clips);
  std::vector<std::shared_ptr<Clip>> Clips() const;
  void Add(std::shared_ptr<Clip> clip, const std::string& name);  // in the place of one with that name
  void Remove(const std::string& name);
  ClipState* Find(const std::string& name) const;
  std::vector<ClipState*> States() const;  // in the order of adding

  // These go on from where the clip stands, and return false if there is none of that name.
  bool Play() { return Play(FirstName()); }
  bool Play(const std::string& name) { return CrossFade(name, 0); }  // ends the others on its layer
  bool CrossFade(const std::string& name, float seconds);
  bool Queue(const std::string& name, float fade_seconds);  // when all others have come to their end; then only this

  void Stop();  // those that play; the others keep the time that was set for them
  void Stop(const std::string& name);
  void Rewind();
  void Rewind(const std::string& name);
  void Restart() override;
  bool IsPlaying() const;
  bool IsPlaying(const std::string& name) const;

  static void Describe(TypeOf<ClipPlayer>& type);

 protected:
  void OnEnable() override;
  void Advance(float seconds) override;

 private:
  const std::string& FirstName() const;
  void Start(ClipState& state, float fade_seconds, bool on_all_layers);
  void StartQueued();
  void Pose();

  std::vector<std::unique_ptr<ClipState>> states_;
  Mixer mixer_;
  Ref<ClipState> queued_;
  float queued_fade_ = 0;
};

}  // namespace engine

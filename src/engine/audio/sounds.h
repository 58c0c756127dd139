#pragma once

#include <memory>
#include <vector>

#include "engine/base/service.h"
#include "engine/object/active_list.h"

namespace engine {

class SoundClip;
class SoundSource;

/// The ear in the world: the sounds of spatial sources come from where they are, as seen from its object. The latest
/// active one counts.
class Listener : public Component {
 public:
  static void Describe(TypeOf<Listener>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

/// One sound that is to be heard.
struct Voice {
  int id;  // the same from frame to frame while it goes on
  std::shared_ptr<const SoundClip> clip;
  float speed;  // 0 while it pauses
  float left, right;
  bool loops;
};

/// All that sounds. Sources play by the clock, whether somebody hears them or not; a sound card asks for the voices.
class Sounds {
 public:
  std::vector<Voice> Voices() const;

  /// Called by the frame loop.
  void Advance(float seconds);

 private:
  friend class SoundSource;
  friend class Listener;
  ActiveList<SoundSource> sources_;
  ActiveList<Listener> listeners_;
};

}  // namespace engine

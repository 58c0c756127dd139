#pragma once

#include <optional>

#include "actor/figure/figure_timeline.h"
#include "assets/held_template.h"

namespace pelm {

/// The steps of the player's own figure. They are loaded with the first one, and given back with this.
class WalkSound {
 public:
  ~WalkSound() { Stop(false); }

  void Start(engine::SceneObject& figure);  // as soon as the sound is loaded
  void Stop(bool force);
  bool IsPlaying() const { return static_cast<bool>(timeline_); }

 private:
  void Play();

  std::optional<HeldTemplate> sound_;
  bool is_loaded_ = false;
  engine::Ref<engine::SceneObject> figure_;  // that is to be heard
  Lent<FigureTimeline> timeline_;
};

}  // namespace pelm

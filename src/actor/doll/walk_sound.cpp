/*
 * Loads the sound at the first Start and plays it as a timeline on the figure. Loading may end
 * after Stop, so Play needs a figure that is still wanted, and a running timeline keeps repeated
 * starts from adding another.
 */
#include "actor/doll/walk_sound.h"

#include "engine/object/scene_object.h"

namespace pelm {

static constexpr const char* kSound = "SSS_BHeroAudio_Move";

void WalkSound::Start(engine::SceneObject& figure) {
  figure_ = figure;
  if (!sound_) {
    sound_.emplace(kSound, PoolRootType::OTHER, [this](GameObjectPool* pool) {
      is_loaded_ = pool;
      Play();
    });
  } else {
    Play();
  }
}

void WalkSound::Play() {
  if (is_loaded_ && figure_ && !timeline_) timeline_ = FigureTimeline::Play(kSound, *figure_);
}

void WalkSound::Stop(bool force) {
  figure_ = nullptr;
  if (timeline_) std::exchange(timeline_, nullptr)->Stop(force);
}

}  // namespace pelm

#pragma once

#include "engine/audio/sound_source.h"

namespace pelm {

/// A sound that the AudioManager has started for somebody. Its source plays for others later on; this is null then.
class StartedSound {
 public:
  StartedSound() = default;
  explicit StartedSound(engine::SoundSource* source) : source_(source), play_(source ? source->PlayNumber() : 0) {}

  engine::SoundSource* Get() const { return source_ && source_->PlayNumber() == play_ ? source_.Get() : nullptr; }
  engine::SoundSource* operator->() const { return Get(); }
  explicit operator bool() const { return Get(); }

 private:
  engine::Ref<engine::SoundSource> source_;
  int play_ = 0;
};

}  // namespace pelm

#pragma once

#include <memory>
#include <string>

#include "engine/type/object.h"

namespace engine {

struct AssetFile;

/// A noise, a voice, a piece of music: a WAV or Ogg Vorbis file. It stays packed until a sound card plays it.
class SoundClip : public SharedObject {
 public:
  std::string name;
  std::string bytes;

  float Length() const { return length_; }  // seconds

  /// Throws if it is neither.
  static std::shared_ptr<SoundClip> Read(const AssetFile& file);
  static void Describe(TypeOf<SoundClip>& type);

 private:
  float length_ = 0;
};

}  // namespace engine

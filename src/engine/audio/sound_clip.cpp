#include "engine/audio/sound_clip.h"

#include <cstdint>
#include <stdexcept>
#include <string_view>

#include "engine/asset/asset_readers.h"

namespace engine {

/// A number as both formats write it, the lowest byte first. Throws if the file ends before.
static int64_t Number(std::string_view bytes, size_t at, int size) {
  if (at > bytes.size() || bytes.size() - at < static_cast<size_t>(size))
    throw std::runtime_error("the sound is cut off");
  uint64_t number = 0;
  for (int i = size; i-- > 0;) number = number << 8 | static_cast<uint8_t>(bytes[at + i]);
  return static_cast<int64_t>(number);
}

/// A sound card gets all sounds at the same rate, so a damaged file could swell to gigabytes.
static double CheckedRate(int64_t samples_per_second) {
  if (samples_per_second < 4000 || samples_per_second > 200'000) throw std::runtime_error("no sound has such a rate");
  return static_cast<double>(samples_per_second);
}

/// Where the file was cut it says more than there is, and whoever unpacks it would make room for that: it is corrected.
static double WavSeconds(std::string& file) {
  const std::string_view bytes = file;
  double bytes_per_second = 0;
  for (size_t at = 12;;) {  // chunk after chunk: a name, a size, and so many bytes
    std::string_view name = bytes.substr(std::min(at, bytes.size()), 4);
    int64_t size = Number(bytes, at + 4, 4);
    if (name == "fmt ") {
      CheckedRate(Number(bytes, at + 12, 4));
      bytes_per_second = static_cast<double>(Number(bytes, at + 16, 4));
    }
    if (name == "data" && bytes_per_second > 0) {
      size = std::min<int64_t>(size, bytes.size() - at - 8);
      for (int i = 0; i < 4; ++i) file[at + 4 + i] = static_cast<char>(size >> 8 * i);
      return static_cast<double>(size) / bytes_per_second;
    }
    at += 8 + size + size % 2;
  }
}

static double OggSeconds(std::string_view bytes) {
  size_t header = bytes.find("\x01vorbis");
  size_t last_page = bytes.rfind("OggS");
  if (header == bytes.npos) throw std::runtime_error("the sound isn't Vorbis");
  int64_t samples = Number(bytes, last_page + 6, 8);
  if (samples < 0) throw std::runtime_error("the sound has no length");
  return static_cast<double>(samples) / CheckedRate(Number(bytes, header + 12, 4));
}

std::shared_ptr<SoundClip> SoundClip::Read(const AssetFile& file) {
  auto clip = std::make_shared<SoundClip>();
  clip->name = file.name;
  clip->bytes = file.bytes;
  if (clip->bytes.starts_with("RIFF"))
    clip->length_ = static_cast<float>(WavSeconds(clip->bytes));
  else if (clip->bytes.starts_with("OggS"))
    clip->length_ = static_cast<float>(OggSeconds(clip->bytes));
  else
    throw std::runtime_error("it is no sound");
  return clip;
}

void SoundClip::Describe(TypeOf<SoundClip>& type) {
  type.ForScripts("Engine").Field<&SoundClip::name>().Computed("length", &SoundClip::Length);
}

}  // namespace engine

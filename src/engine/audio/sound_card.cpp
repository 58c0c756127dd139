/*
 * Mixes the voices that Sounds reports into the sound card's stream. Once a frame Update matches
 * them by id with the list of what is playing, and has new clips unpacked on other threads. The
 * audio thread calls Fill, which adds up that same list at its own pace. The mutex guards the list
 * alone: the unpacked clips belong to the main thread, the mix buffer to the audio thread.
 */
#include "engine/audio/sound_card.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <map>
#include <mutex>
#include <stdexcept>
#include <vector>

#include "engine/audio/sound_clip.h"
#include "engine/audio/sounds.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"

namespace engine {

namespace {

constexpr int kRate = 44100, kBufferFrames = 1024;

// Has to match the opened format, stereo in signed 16 bits, because raw buffers are cast to it.
struct Frame {
  int16_t left, right;
};

/// A clip, unpacked into the sound card's format.
using Samples = std::shared_ptr<const std::vector<Frame>>;

Samples Unpack(const std::string& name, const std::string& bytes) {
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> chunk(Mix_LoadWAV_RW(file, 1), Mix_FreeChunk);
  if (!chunk) {
    The<Log>().Error("Sound " + name + " can't be heard: " + Mix_GetError());
    // Empty, not null, as null means that it is still being unpacked. An empty clip counts as
    // played to its end.
    return std::make_shared<std::vector<Frame>>();
  }
  const Frame* frames = reinterpret_cast<const Frame*>(chunk->abuf);
  return std::make_shared<std::vector<Frame>>(frames, frames + chunk->alen / sizeof(Frame));
}

struct Playing {
  Voice voice;
  Samples samples;           // empty while it is being unpacked
  float left, right;         // as loud as it is; changes take a buffer's time, so that they don't click
  double at = 0, speed = 1;  // in frames of the clip
  bool is_wanted = true, is_leaving = false;

  bool IsOver() const {
    if (is_wanted) return false;  // the clock may be a little behind
    if (is_leaving && left == 0 && right == 0) return true;
    return samples && !voice.loops && at >= static_cast<double>(samples->size());
  }
  void AddTo(std::vector<float>& mix);
};

// Moves the volume evenly from the last buffer's level to the wanted one: from 0.2 to 0.6, it is
// 0.4 halfway. Once a paused voice has faded to zero the loop is skipped, so it keeps its place in
// the clip.
void Playing::AddTo(std::vector<float>& mix) {
  bool is_silent = is_leaving || voice.speed == 0;
  float to_left = is_silent ? 0 : voice.left, to_right = is_silent ? 0 : voice.right;
  // A pause leaves the old speed in place, so that the fade still runs through the clip at its
  // pitch.
  if (voice.speed > 0) speed = voice.speed;
  if (samples && !samples->empty() && !(is_silent && left == 0 && right == 0)) {
    const std::vector<Frame>& clip = *samples;
    for (size_t i = 0; i < mix.size(); i += 2, at += speed) {
      if (at >= static_cast<double>(clip.size())) {
        if (!voice.loops) break;
        at = std::fmod(at, static_cast<double>(clip.size()));
      }
      // Places between two frames are blended: at 2.25, three quarters of frame 2 and one quarter
      // of frame 3. The last frame blends into the first if the clip loops, otherwise into itself.
      size_t now = static_cast<size_t>(at), next = now + 1 < clip.size() ? now + 1 : voice.loops ? 0 : now;
      float between = static_cast<float>(at - static_cast<double>(now));
      float part = static_cast<float>(i) / static_cast<float>(mix.size());
      auto sound = [&](int16_t Frame::*side) {
        return std::lerp(1.0f * (clip[now].*side), 1.0f * (clip[next].*side), between);
      };
      mix[i] += std::lerp(left, to_left, part) * sound(&Frame::left);
      mix[i + 1] += std::lerp(right, to_right, part) * sound(&Frame::right);
    }
  }
  left = to_left;
  right = to_right;
}

}  // namespace

/// The main thread says what is to be heard, and the sound card's thread takes it from here.
class SoundCard::Output {
 public:
  void Update();
  void Fill(int16_t* stream, size_t frames);

 private:
  struct Unpacked {
    std::weak_ptr<const SoundClip> clip;
    std::shared_future<Samples> samples;
  };
  Samples Find(const std::shared_ptr<const SoundClip>& clip);  // null while it is being unpacked

  std::map<const SoundClip*, Unpacked> unpacked_;
  std::mutex mutex_;
  std::vector<Playing> playing_;
  std::vector<float> mix_;
};

SoundCard::SoundCard() : output_(std::make_shared<Output>()) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) throw std::runtime_error(SDL_GetError());
  // With no changes allowed, SDL converts for a device that differs, and the rate and Frame stay
  // true.
  if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, 2, kBufferFrames, nullptr, 0) != 0) {
    std::string reason = Mix_GetError();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    throw std::runtime_error(reason);
  }
  Mix_Init(MIX_INIT_OGG);
  auto fill = [](void* output, uint8_t* stream, int size) {
    static_cast<Output*>(output)->Fill(reinterpret_cast<int16_t*>(stream), size / sizeof(Frame));
  };
  Mix_SetPostMix(fill, output_.get());
  // The frame loop keeps its calls for good, so this one holds the output weakly and does nothing
  // once the card is gone.
  The<FrameLoop>().At(FrameLoop::Phase::Sound, [output = std::weak_ptr(output_)] {
    if (auto open = output.lock()) open->Update();
  });
}

SoundCard::~SoundCard() {
  // The order matters: Fill mustn't be called on a destroyed output, and unpacking needs the mixer
  // to be open.
  Mix_SetPostMix(nullptr, nullptr);
  output_.reset();  // waits for what is being unpacked
  Mix_CloseAudio();
  Mix_Quit();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Samples SoundCard::Output::Find(const std::shared_ptr<const SoundClip>& clip) {
  Unpacked& entry = unpacked_[clip.get()];
  // A new clip may lie at the address of a freed one; the weak pointer tells them apart.
  if (entry.clip.lock() != clip) {
    entry.clip = clip;
    entry.samples = std::async(std::launch::async, Unpack, clip->name, clip->bytes);
  }
  bool is_ready = entry.samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  return is_ready ? entry.samples.get() : nullptr;
}

void SoundCard::Output::Update() {
  constexpr double kLastBit = 0.5 * kRate;  // the clock may also be a little ahead, and mustn't cut this off
  std::erase_if(unpacked_, [](const auto& entry) { return entry.second.clip.expired(); });
  std::vector<Voice> voices = The<Sounds>().Voices();
  std::vector<Playing> ended;  // freed after the sound card may go on
  std::lock_guard lock(mutex_);
  for (Playing& playing : playing_) {
    auto voice = std::ranges::find(voices, playing.voice.id, &Voice::id);
    if (voice != voices.end()) {
      playing.voice = std::move(*voice);
      voices.erase(voice);
      if (!playing.samples) playing.samples = Find(playing.voice.clip);
    } else {
      playing.is_wanted = false;
      // A voice that is gone was either stopped or has reached its end. Of a clip with 44100
      // frames, one at 30000 is within the last 22050 and may play out; one at 20000 fades within
      // a buffer.
      bool ends_by_itself = playing.samples && !playing.voice.loops &&
                            playing.at + kLastBit >= static_cast<double>(playing.samples->size());
      if (!ends_by_itself) playing.is_leaving = true;
    }
  }
  auto over = std::ranges::stable_partition(playing_, [](const Playing& playing) { return !playing.IsOver(); });
  std::ranges::move(over, std::back_inserter(ended));
  playing_.erase(over.begin(), over.end());
  // Those left over are new. They start at their own volume instead of fading in.
  for (Voice& voice : voices) {
    Samples samples = Find(voice.clip);
    float left = voice.left, right = voice.right;
    playing_.push_back({std::move(voice), std::move(samples), left, right});
  }
}

void SoundCard::Output::Fill(int16_t* stream, size_t frames) {
  mix_.assign(frames * 2, 0);
  {
    std::lock_guard lock(mutex_);
    for (Playing& playing : playing_) playing.AddTo(mix_);
  }
  // Sums can leave the 16-bit range: 30000 and 10000 become 32767 rather than wrapping round.
  std::ranges::transform(mix_, stream,
                         [](float sum) { return static_cast<int16_t>(std::clamp(sum, -32768.0f, 32767.0f)); });
}

}  // namespace engine

/*
 * Plays a hum made by Wav, first without a sound card, where the frames alone move the time on,
 * then through SDL's disk driver, whose output file shows how loud it really is. The fixture puts
 * the hum into a source, and the tests change that source and watch its state, its voice or the
 * written samples. Broken files have to be refused on loading, with a log line that names them.
 */
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>

#include "engine/audio/sound_card.h"
#include "engine/audio/sound_source.h"
#include "engine/audio/sounds.h"
#include "engine/object/scene_object.h"
#include "engine/register.h"
#include "engine/tween/tween.h"
#include "tests/support/commands.h"
#include "tests/support/world.h"

namespace engine {
namespace {

// Writes the lowest byte first, as WAV and Ogg files want it: Bytes(8000, 4) gives the bytes 40 1F
// 00 00 in hexadecimal.
std::string Bytes(uint32_t number, int size) {
  std::string bytes;
  for (int i = 0; i < size; ++i, number >>= 8) bytes += static_cast<char>(number & 255);
  return bytes;
}

/// A hum in 8-bit mono.
std::string Wav(float seconds) {
  constexpr uint32_t kRate = 8000;
  std::string samples(static_cast<size_t>(seconds * kRate), ' ');
  // 8-bit samples have no sign and rest at 128, so these run from 28 to 228.
  for (size_t i = 0; i < samples.size(); ++i) samples[i] = static_cast<char>(128 + 100 * std::sin(i * 0.3));
  uint32_t size = static_cast<uint32_t>(samples.size());
  // The header takes 44 bytes. The first size leaves out the 8 bytes up to and including itself,
  // hence 36 more than the samples; at one byte per sample, bytes per second equal the rate.
  return "RIFF" + Bytes(36 + size, 4) + "WAVEfmt " + Bytes(16, 4) + Bytes(1, 2) + Bytes(1, 2) + Bytes(kRate, 4) +
         Bytes(kRate, 4) + Bytes(1, 2) + Bytes(8, 2) + "data" + Bytes(size, 4) + samples;
}

class SoundTest : public tests::World {
 protected:
  SoundTest() {
    RegisterEngine();
    files["hum.wav"] = Wav(1);
    source = Make("Radio").Add<SoundSource>();
    source->clip = The<Resources>().Load<SoundClip>("hum");
  }

  Ref<SoundSource> source;
};

TEST_F(SoundTest, AClipTakesItsTimeWithoutASoundCard) {
  The<Clock>().SetTimeScale(0);  // sound doesn't mind
  source->Play();
  // Three quarters of a second are over. The nine frames of the pause don't count, so one more
  // frame ends the clip.
  Frames(3, 0.25f);
  EXPECT_TRUE(source->IsPlaying());
  source->Pause(true);
  Frames(9, 0.25f);
  EXPECT_FALSE(source->IsPlaying());
  source->Pause(false);
  EXPECT_TRUE(source->IsPlaying());
  Frames(1, 0.25f);
  EXPECT_FALSE(source->IsPlaying());

  source->loops = true;
  source->pitch = 2;
  source->Play();
  Frames(5, 0.25f);
  EXPECT_TRUE(source->IsPlaying());
  // Five quarters at double pitch are 2.5 seconds of a clip that lasts one: two full rounds and a
  // half.
  EXPECT_FLOAT_EQ(source->Time(), 0.5f);
  source->object().SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, BrokenFilesAreNoSounds) {
  std::string ogg = "OggS" + std::string(24, '\0') + "\x01vorbis" + std::string(5, '\0') + Bytes(44100, 4);
  // The last page says at which sample the music ends: 88200 at 44100 a second makes 2 seconds.
  std::string last_page = "OggS" + Bytes(0, 2) + Bytes(88200, 4) + Bytes(0, 4);
  // The rate stands at byte 24 of the header. At one sample a second the hum would last 8000
  // seconds.
  std::string slow = Wav(1).replace(24, 4, Bytes(1, 4));  // would take gigabytes to play
  // "cut.ogg" ends before its rate, which begins at byte 40, and "short.wav" ends inside the
  // header. "half.wav" promises a second but has samples for half of one, which is still playable.
  files = {{"music.ogg", ogg + last_page},
           {"cut.ogg", ogg.substr(0, 38)},
           {"half.wav", Wav(1).substr(0, Wav(0.5f).size())},
           {"empty.wav", ""},
           {"short.wav", Wav(1).substr(0, 30)},
           {"slow.wav", slow}};
  EXPECT_EQ(The<Resources>().Load<SoundClip>("music")->Length(), 2);
  auto half = The<Resources>().Load<SoundClip>("half");
  EXPECT_EQ(half->Length(), 0.5f);
  // Byte 40 is where the size of the samples stands, so that must have been corrected too.
  EXPECT_EQ(half->bytes.substr(40), Wav(0.5f).substr(40)) << "nobody makes room for what is missing";
  for (const char* name : {"cut", "empty", "short", "slow"}) {
    EXPECT_FALSE(The<Resources>().Load<SoundClip>(name)) << name;
    ExpectLogged(name);
  }
}

TEST_F(SoundTest, IsHeardFromWhereItIs) {
  SceneObject& ear = Make("Ear");
  ear.Add<Listener>();
  source->is_spatial = true;
  source->fading = SoundSource::Fading::Evenly;
  source->near = 0;
  source->far = 10;
  source->Play();
  struct {
    Vector3 place;
    // Between near 0 and far 10, a distance of 5 leaves half the volume. Straight ahead both ears
    // get it, at the side just the nearer one, and at 20 nothing is left.
    float left, right;
  } rows[] = {
      {{0, 0, 5}, 0.5f, 0.5f}, {{5, 0, 0}, 0, 0.5f}, {{-5, 0, 0}, 0.5f, 0}, {{0, 0, -20}, 0, 0}, {{0, 0, 0}, 1, 1},
  };
  EXPECT_EQ(tests::Tell("sounds"), "hum: 100% left, 100% right");
  for (const auto& row : rows) {
    source->object().SetPosition(row.place);
    Voice voice = The<Sounds>().Voices().at(0);
    EXPECT_FLOAT_EQ(voice.left, row.left) << row.place.x << ' ' << row.place.z;
    EXPECT_FLOAT_EQ(voice.right, row.right) << row.place.x << ' ' << row.place.z;
  }
}

/// SDL can write into a file what a sound card would get.
TEST_F(SoundTest, ASoundCardPlaysIt) {
  // The process number keeps tests that run at the same time out of each other's file.
  std::string path = testing::TempDir() + "client-sound-" + std::to_string(getpid());
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
  // A moment of sound takes 4 bytes, two channels of 16 bits, so 4410 of them are a tenth of a
  // second. Rounding the size drops a moment that is half written. While the file is missing or
  // too short, the answer is 0.
  auto loudest = [&] {  // of the last tenth of a second
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    int64_t size = file.tellg() / 4 * 4, part = 4410 * 4;
    if (size < part) return 0;
    std::vector<int16_t> samples(part / 2);
    file.seekg(size - part);
    file.read(reinterpret_cast<char*>(samples.data()), part);
    return static_cast<int>(*std::ranges::max_element(samples));
  };
  {
    // The card has to be made after the variables are set, and its block ends before the file is
    // removed.
    SoundCard card;
    source->loops = true;
    source->Play();
    WaitUntil([&] { return loudest() > 20000; });
    // The hum's peak is 100 of 128, about 25600 in 16 bits; a quarter of that is 6400, between the
    // two limits.
    source->volume = 0.25f;
    WaitUntil([&] { return loudest() < 8000; });
    EXPECT_GT(loudest(), 4000);
    The<FrameLoop>().SetPaused(true);
    WaitUntil([&] { return loudest() == 0; });
    The<FrameLoop>().SetPaused(false);
    WaitUntil([&] { return loudest() > 4000; });
    source->Stop();
    WaitUntil([&] { return loudest() == 0; });
  }
  std::remove(path.c_str());
}

}  // namespace
}  // namespace engine

/*
 * Plays one-second WAV files listed in a config table, both made up in memory, and lets time pass
 * to see what still plays and how loud. The Sound fixture puts the audio readers, the table and
 * the files in place before a test calls Play. Sources are used again once they are free, so some
 * tests check that an old fade or stop doesn't reach the sound that came after.
 */
#include "actor/camera/control/head_look_camera_config_obj.h"
#include "actor/figure/audio_ctrl.h"
#include "engine/asset/resources.h"
#include "engine/audio/register.h"
#include "framework/facade/app_facade.h"
#include "render/audio_manager.h"
#include "tests/support/bundles.h"
#include "tests/support/world.h"

namespace {

using engine::SoundSource;
using engine::The;
using pelm::AudioManager;
using pelm::SoundType;

/// A quiet WAV file of so many seconds.
std::string Silence(int seconds) {
  auto number = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<const char*>(&value), bytes); };
  // One channel of 8 bits at 8000 Hz takes 8000 bytes a second. The RIFF size leaves out the first
  // 8 of the 44 header bytes, hence 36 + size, and 0x80 is silence for unsigned samples.
  const uint32_t size = 8000 * seconds;
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(8000, 4) +
         number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) + std::string(size, '\x80');
}

class Sound : public tests::World {
 protected:
  // Declared before manager, so that the object exists when the manager is added.
  engine::SceneObject& holder = Make("GameManager");
  AudioManager& manager = pelm::AppFacade::Instance().AddManager<AudioManager>("AudioMgr");

  Sound() {
    engine::RegisterAudio();  // who reads the files
    // The lists are columns: id 1 is the song at volume 0.8, id 2 the click at 0.5, and a slow
    // fade takes one second.
    tests::StartBundles({{"lua_config_client/AudioConfig.json",
                          R"({"id": [1, 2], "asset_name": ["sounds/song", "sounds/click"], "volume": [0.8, 0.5],
                              "quick_fade": [0, 0], "slow_fade": [1, 1]})"}});
    The<engine::Resources>().AddSource(
        {[](const std::string& path) -> std::optional<std::string> {
           if (path == "sounds/song.wav" || path == "sounds/click.wav") return Silence(1);
           return std::nullopt;
         },
         [](const std::string& folder) {
           return folder == "sounds" ? std::vector<std::string>{"click.wav", "song.wav"} : std::vector<std::string>();
         }});
  }
};

TEST_F(Sound, MusicGoesOnAndSoundsEnd) {
  SoundSource* song = manager.Play(SoundType::BGM, 1);
  SoundSource* click = manager.Play(SoundType::SE, 2);
  ASSERT_TRUE(song && click);
  EXPECT_EQ(song->volume, 0.8f);
  Seconds(1.5f);
  EXPECT_TRUE(song->IsPlaying());
  EXPECT_FALSE(click->IsPlaying());
  EXPECT_EQ(manager.Play(SoundType::Skill, 2), click);  // is used again
  manager.Play(SoundType::BGM, 2);
  EXPECT_FALSE(song->IsPlaying());  // there is one piece of music at a time
  EXPECT_EQ(manager.Play(SoundType::SE, 99), nullptr);
  ExpectLogged("Can't play audio for id=99");
}

TEST_F(Sound, MusicFadesByTheTimesOfItsTable) {
  int done = 0;
  manager.FadeBGMTo(0.5f, true, [&] { ++done; });
  EXPECT_EQ(done, 1);  // nothing plays
  SoundSource* song = manager.Play(SoundType::BGM, 1);
  manager.FadeBGMTo(0.5f, true, [&] { ++done; });
  // The target is a share of the table's volume: 0.5 * 0.8 = 0.4, so halfway down from 0.8 it is
  // 0.6.
  Seconds(0.5f);
  EXPECT_NEAR(song->volume, 0.6f, 0.03f);
  Seconds(0.6f);
  EXPECT_FLOAT_EQ(song->volume, 0.4f);
  EXPECT_EQ(done, 2);
  manager.FadeBGMTo(1, false, {});  // at once
  EXPECT_FLOAT_EQ(song->volume, 0.8f);

  manager.FadeBGMTo(0, true, [&] { ++done; });
  Seconds(0.2f);
  // The replaced fade reports at once, and Stop makes the second one report in the same way.
  manager.FadeBGMTo(1, true, [&] { ++done; });  // in its place
  EXPECT_EQ(done, 3);
  manager.Stop(song);
  EXPECT_EQ(done, 4);
  Frames(1);
  ASSERT_EQ(manager.Play(SoundType::SE, 1), song);
  // The song's source now plays a sound, and a fade left over would still change its volume.
  Seconds(0.5f);
  EXPECT_FLOAT_EQ(song->volume, 0.8f);
}

TEST_F(Sound, MusicThatFollowsAFadeIsReplacedToo) {
  SoundSource* next = nullptr;
  manager.Play(SoundType::BGM, 1);
  manager.FadeBGMTo(0, true, [&] { next = manager.Play(SoundType::BGM, 1); });
  // Play ends the fade, whose callback starts music of its own within this call. Exactly one of
  // the two may go on.
  SoundSource* other = manager.Play(SoundType::BGM, 2);  // meanwhile
  ASSERT_TRUE(next && other);
  EXPECT_NE(next->IsPlaying(), other->IsPlaying());
}

TEST_F(Sound, APlaceStopsOnlyWhatItPlays) {
  auto& place = Make("pier").Add<pelm::HeadLookCameraConfigObj>();
  place.m_Config->m_AudioID = 2;
  place.PlaySound();
  Seconds(1.5f);  // it is over, and its source plays for somebody else
  const SoundSource* other = manager.Play(SoundType::SE, 2);
  place.StopSound();
  EXPECT_TRUE(other->IsPlaying());
}

TEST_F(Sound, VoicesAreFoundByTheNamesOfTheirClips) {
  auto& voice = Make("mira").Add<pelm::AudioCtrl>();
  for (const char* name : {"vo_mira_die", "vo_mira_skill10", "mira_idle1"}) {
    auto clip = std::make_shared<engine::SoundClip>();
    clip->name = name;
    voice.clips.push_back(clip);
  }
  voice.InitAudio();
  EXPECT_EQ(voice.Play(pelm::VoiceType::Die)->clip, voice.clips[0]);
  EXPECT_EQ(voice.Play(pelm::VoiceType::Skill10)->clip, voice.clips[1]);
  // A clip mira_idle1 is there but, unlike the two that are found, it has no vo_ in front.
  EXPECT_EQ(voice.Play(pelm::VoiceType::Idle1, {}, false, true), nullptr);
  voice.Play(pelm::VoiceType::Idle1);
  ExpectLogged("找不到声音内容：Idle1");
}

}  // namespace

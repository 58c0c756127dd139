/*
 * Plays sounds through a pool of sources that are children of the manager's object. The Play
 * overloads end in Start, which takes a source from free_ or adds one, and Update moves it back
 * from playing_ when it has ended. Music is a source like the others that music_ also points to,
 * and a fade works on that one. Whatever ends a fade goes through EndFade or FadeBGMTo, so that
 * its callback runs once.
 */
#include "render/audio_manager.h"

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/log/debug_log.h"
#include "engine/audio/sounds.h"
#include "engine/data/json.h"
#include "engine/object/scene_object.h"
#include "framework/facade/app_facade.h"

namespace pelm {

using engine::SoundSource;
using engine::Vector3;

void Describe(engine::TypeOf<SoundType>& type) { type.ForScripts().AllConstants(); }

AudioManager* AudioManager::Find() { return AppFacade::Instance().GetManager<AudioManager>("AudioMgr"); }

void AudioManager::OnCreate() {
  listener_ = object().AddChild("Listener");
  listener_->Add<engine::Listener>();
}

// Loads the table at the first call. While it is still empty, each further call tries again. The
// result points into the map, whose entries stay where they are when others are added.
const AudioManager::Sound* AudioManager::FindSound(int id) {
  if (sounds_.empty()) {
    const auto file = ResourceManager::LoadConfigBytes("client/AudioConfig");
    if (!file) return nullptr;  // the table comes with the game's other ones
    engine::Guard("client/AudioConfig", [&] {
      ConfigTable table = JsonManager::ParseConfigRows(*file);
      for (const ConfigRow& row : table) {
        // A column that is missing or holds no number gets the default, so a row without "volume"
        // plays at 1.
        auto number = [&](const char* column, float otherwise) {
          return row.Contains(column) && row[column].is_number() ? row[column].get<float>() : otherwise;
        };
        sounds_[row.GetInt("id")] = {row.GetText("asset_name"), number("volume", 1), number("quick_fade", 0.3f),
                                     number("slow_fade", 1)};
      }
    });
  }
  auto sound = sounds_.find(id);
  if (sound != sounds_.end()) return &sound->second;
  DebugLog::LogWarningFormat("Can't play audio for id={0}", id);
  return nullptr;
}

SoundSource& AudioManager::TakeSource() {
  // A Ref becomes null when its source is destroyed, and such entries can't be lent again.
  std::erase(free_, nullptr);
  if (free_.empty()) free_.emplace_back(object().AddChild("Sound").Add<SoundSource>());
  SoundSource& source = *free_.back();
  free_.pop_back();
  playing_.emplace_back(source);
  // A used source still has the settings of its last sound. Start sets the clip, loop, volume and
  // position anew, and these two are reset here.
  source.pitch = 1;
  source.is_spatial = false;
  return source;
}

SoundSource* AudioManager::Start(SoundType type, std::shared_ptr<engine::SoundClip> clip, Vector3 position, bool loops,
                                 const Sound& sound) {
  if (!clip) return nullptr;
  SoundSource& source = TakeSource();
  source.clip = std::move(clip);
  source.loops = loops;
  source.volume = sound.volume;
  source.object().SetPosition(position);
  source.Play();
  if (type != SoundType::BGM) return &source;
  // music_ already names the new piece when the former one stops. The former source stays in
  // playing_ until the next Update collects it.
  if (const auto former = std::exchange(music_, source)) former->Stop();
  music_sound_ = sound;
  EndFade();  // last, since a routine that waits for it may play something else
  return &source;
}

SoundSource* AudioManager::Play(SoundType type, std::shared_ptr<engine::SoundClip> clip, Vector3 position, bool loops) {
  // The empty Sound means volume 1 and fades of 0.3 and 1 seconds, which later fades use too if
  // this is music.
  return Start(type, std::move(clip), position, loops, {});
}

SoundSource* AudioManager::Play(SoundType type, int id) { return Play(type, id, engine::kZero); }

SoundSource* AudioManager::Play(SoundType type, int id, Vector3 position, float max_distance) {
  const Sound* sound = FindSound(id);
  if (!sound) return nullptr;
  auto clip = ResourceManager::LoadFromLocalRes<engine::SoundClip>(sound->asset_name);
  SoundSource* source = Start(type, std::move(clip), position, type == SoundType::BGM, *sound);
  if (!source) return nullptr;
  // With a distance of 0 the sound isn't spatial, so its position makes no difference. Otherwise
  // it fades evenly from full volume at the source down to the largest distance.
  source->is_spatial = max_distance > 0;
  source->fading = SoundSource::Fading::Evenly;
  source->near = 0;
  source->far = max_distance;
  return source;
}

void AudioManager::Stop(SoundSource* source) {
  if (!source) return;
  source->Stop();  // the next update takes it back
  if (music_ == source) EndFade();
}

// Paused sources stay in playing_, ended ones go to free_, and destroyed ones are just dropped.
void AudioManager::Update() {
  std::erase_if(playing_, [&](const engine::Ref<SoundSource>& source) {
    if (source && (source->IsPlaying() || source->IsPaused())) return false;
    if (source) free_.push_back(source);
    if (source == music_) music_ = nullptr;
    return true;
  });
  // Comes after the loop, since the callback may start a sound and so change playing_, which
  // erase_if is still walking through before.
  if (!music_) EndFade();
}

// Empties when_faded_ before the call, so that the callback can begin a new fade, with a callback
// of its own, that isn't lost or called too early.
void AudioManager::EndFade() {
  fade_.Stop();
  if (const auto done = std::exchange(when_faded_, {})) done();
}

// The part refers to the table's volume, not to the current one: with a volume of 0.8, a part of
// 0.5 leads to 0.4, and a part of 1 always brings back 0.8. Without music, or with a time of 0, it
// is done at once, and done is called before this returns.
void AudioManager::FadeBGMTo(float part, bool slowly, std::function<void()> done) {
  // The old tween has to stop first, or it would go on writing the volume. Its callback is set
  // aside below, so the EndFade of the new fade can't call it.
  fade_.Stop();
  const auto former = std::exchange(when_faded_, std::move(done));
  const float seconds = slowly ? music_sound_.slow_fade : music_sound_.quick_fade, volume = music_sound_.volume * part;
  if (music_ && seconds > 0) {
    fade_ = FadeTo(*music_, volume, seconds).Unscaled();
    fade_.Then([this] { EndFade(); });
  } else {
    if (music_) music_->volume = volume;
    EndFade();
  }
  if (former) former();  // last, for it may begin another one
}

// The callers pass the member pointer because listener_ is private and this function, outside of
// the class, can't name it.
static void MoveListener(Vector3 position, const engine::Ref<engine::SceneObject> AudioManager::*listener) {
  AudioManager* manager = AudioManager::Find();
  if (manager && manager->*listener) (manager->*listener)->SetPosition(position);
}

// CameraModuleMode lets just one of the two setters through, so that they don't pull the listener
// to and fro.
void AudioManager::SetAudioListenerPos(Vector3 position) {
  if (!CameraModuleMode) MoveListener(position, &AudioManager::listener_);
}

void AudioManager::SetAudioListenerPosCameraModule(Vector3 position) {
  if (CameraModuleMode) MoveListener(position, &AudioManager::listener_);
}

void AudioManager::Describe(engine::TypeOf<AudioManager>& type) {
  using Type = SoundType;
  // Play is overloaded, so its versions are given as lambdas with exact parameters, where a plain
  // member pointer would be ambiguous.
  type.ForScripts().Base<Manager>()
      .Method("Play", [](AudioManager& self, Type type, int id) { return self.Play(type, id); })
      .Method("Play", [](AudioManager& self, Type type, int id, Vector3 position,
                         float max_distance) { return self.Play(type, id, position, max_distance); })
      .Method("Play", [](AudioManager& self, Type type, std::shared_ptr<engine::SoundClip> clip, Vector3 position,
                         bool loops) { return self.Play(type, clip, position, loops); })
      .Method<&AudioManager::Stop>()
      .Method<&AudioManager::FadeBGMTo>()
      .StaticField<&AudioManager::CameraModuleMode>()
      .Static<&AudioManager::SetAudioListenerPos>();
}

}  // namespace pelm

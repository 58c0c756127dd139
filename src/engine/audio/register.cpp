/*
 * Makes .ogg and .wav files readable as sound clips, and registers the audio types so that they
 * can be described to scripts.
 */
#include "engine/audio/register.h"

#include "engine/asset/asset_readers.h"
#include "engine/audio/sound_source.h"
#include "engine/audio/sounds.h"

namespace engine {

void Listener::Describe(TypeOf<Listener>& type) { type.ForScripts("Engine"); }

void RegisterAudio() {
  for (const char* ending : {".ogg", ".wav"}) The<AssetReaders>().Add<SoundClip>(ending, SoundClip::Read);
  Type::Register<SoundClip, SoundSource, Listener>();
}

}  // namespace engine

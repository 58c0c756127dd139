/*
 * Answers the "sounds" command with one line for each voice, giving its clip's name and its volume
 * on either side, or with "silence" if there are no voices.
 */
#include "engine/audio/sound_clip.h"
#include "engine/audio/sounds.h"
#include "engine/control/commands.h"
#include "engine/data/format.h"

namespace engine {

static RoutineOf<std::string> ListSounds(Words) {
  std::string lines;
  for (const Voice& voice : The<Sounds>().Voices()) {
    // A voice with speed 0 counts as paused, whatever its volumes are.
    std::string volume = voice.speed == 0 ? "paused" : Format("{0:0%} left, {1:0%} right", voice.left, voice.right);
    lines += (lines.empty() ? "" : "\n") + voice.clip->name + ": " + volume;
  }
  co_return lines.empty() ? "silence" : lines;
}

void AddSoundsCommand(Commands& commands) { commands.Add("sounds", "", "tells what is to be heard", ListSounds); }

}  // namespace engine

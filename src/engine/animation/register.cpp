/*
 * Tells the engine which file endings become clips and state charts, and registers the animation
 * types.
 */
#include "engine/animation/register.h"

#include "engine/animation/clip_file.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/state_machine.h"
#include "engine/asset/asset_readers.h"

namespace engine {

void RegisterAnimation() {
  auto& readers = The<AssetReaders>();
  // The order is free for these endings, because the longest one that fits a path decides.
  readers.Add<Clip>(".clip", ReadClipBytes);
  readers.Add<Clip>(".clip.json", ReadClipText);
  readers.Add<StateChart>(".states.json", StateChart::Read);
  Type::Register<Clip, ClipPlayer, ClipState, StateChart, StateMachine>();
}

}  // namespace engine

/*
 * Gives a button one click handler, which runs the caller's action first and plays the click sound
 * after it.
 */
#include "script/behaviour/on_click.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "render/audio_manager.h"
#include "script/behaviour/sound_id.h"

namespace pelm {

void OnClick(engine::SceneObject* button, std::function<void(engine::SceneObject& button)> action) {
  auto* control = button ? button->Get<engine::Button>() : nullptr;
  if (!control || !action) return;
  control->on_click.RemoveAll();
  control->on_click.Add([button = engine::Ref(button), action = std::move(action)] {
    action(*button);
    auto* audio = AudioManager::Find();
    // The action may have made the button go away, so the reference is tested again before its
    // SoundID is read.
    if (!button || !audio) return;
    const auto* own = button->Get<SoundID>();
    audio->Play(SoundType::SE, own ? own->soundID : 201);
  });
}

}  // namespace pelm

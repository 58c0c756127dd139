#pragma once

#include <functional>

namespace engine {
class SceneObject;
}

namespace pelm {

/// Does that when the button is clicked, and plays the sound of the click: the button's own, if it has a SoundID. Takes
/// the place of what it did before.
void OnClick(engine::SceneObject* button, std::function<void(engine::SceneObject& button)> action);

}  // namespace pelm

#pragma once

namespace engine {

class Camera;
class Picture;

/// Adds all that a camera sees: renderers, and the canvases that it shows.
void AddView(Picture& picture, const Camera& camera);

}  // namespace engine

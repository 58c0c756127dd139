#pragma once

namespace engine {

/// How much the drawing may cost: The<Quality>().
struct Quality {
  int frames_per_second = 60;
  int texture_limit = 0;  // how often textures are halved
  int samples = 0;        // for each pixel of a scene, against steps at edges; 0 is one
  int shader_level = 600;
};

}  // namespace engine

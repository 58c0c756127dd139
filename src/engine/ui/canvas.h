#pragma once

#include "engine/object/behaviour.h"
#include "engine/object/ref.h"

namespace engine {

class Camera;

/// The surface that graphics below it are shown on: the screen itself, a plane before a camera, or a place in the
/// world.
class Canvas : public Component {
 public:
  enum class Mode { Screen, Camera, World };
  Mode mode = Mode::Screen;
  Ref<engine::Camera> camera;  // of the modes Camera and World
  float plane_distance = 100;
  int order = 0;           // higher ones are in front
  bool own_order = false;  // for one below another canvas: sort by `order`, not by place in the tree

  /// Units of the canvas are the screen's pixels divided by this. Set by the CanvasScaler.
  float scale = 1;

  static void Describe(TypeOf<Canvas>& type);
};

/// Lets a canvas keep a reference size on every screen.
class CanvasScaler : public Component {
 public:
  Vector2 reference{1334, 750};
  float match = 0;  // 0 keeps the reference's width, 1 its height, between them a blend

  static void Describe(TypeOf<CanvasScaler>& type);
};

}  // namespace engine

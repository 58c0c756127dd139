#pragma once

#include "engine/math/math.h"
#include "engine/object/component.h"

namespace engine {

class Camera;

/// The surface that graphics below it are shown on: the screen itself, a plane before a camera, or a place in the
/// world. One below another canvas is a layer of it.
class Canvas : public Component {
 public:
  enum class Mode { Screen, Camera, World };
  Mode mode = Mode::Screen;
  Ref<engine::Camera> camera;  // of the modes Camera and World
  float plane_distance = 100;  // before the camera
  int order = 0;               // higher ones are in front
  bool own_order = false;      // for a layer: sort by `order`, not by place in the tree

  /// Itself, or the canvas that it is a layer of.
  Canvas& Outermost();
  /// Whether it is as large as what it is shown on, whatever else wants to size it.
  bool FillsScreen();
  /// The camera that shows it; null if the screen does.
  engine::Camera* Eye() const;
  /// The screen's pixels for one unit of the canvas; 1 for one in the world.
  float Scale() const { return view_.scale; }

  /// How what lies on it comes to the target, as it was when the canvas was fitted last. For an outermost one.
  struct View {
    Matrix4 to_pixels{1};  // from the world, with depth from -1 to 1
    Rect pixels;           // the part of the target that it may cover
    uint32_t layers = ~0u;
    float scale = 1;
    bool operator==(const View&) const = default;
  };
  const View& GetView() const { return view_; }

  /// Takes its size and place from the screen. Done when it is enabled and before every frame is drawn.
  void Fit();

  static void Describe(TypeOf<Canvas>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
  void Detached() override;

  void FitTo(const engine::Camera* eye, View& view);

  View view_;
};

/// Lets the canvas of its object keep a reference size on every screen.
class CanvasScaler : public Component {
 public:
  Vector2 reference{1334, 750};
  float match = 0;              // 0 keeps the reference's width, 1 its height, between them a blend
  float pixels_per_unit = 100;  // sprites with as many are shown in their own size

  float ScaleFor(Vector2 screen) const;

  static void Describe(TypeOf<CanvasScaler>& type);
};

}  // namespace engine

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
  bool own_order = false;      // for one below another canvas: sort by `order`, not by place in the tree

  /// Itself, or the canvas that it is a layer of.
  Canvas& Outermost() const;
  /// The camera that shows it; none if the screen does.
  engine::Camera* Eye() const;
  /// The screen's pixels for one unit of the canvas.
  float Scale() const;

  /// Takes its size and place from the screen. Done when it is enabled and before every frame is drawn.
  void Fit();

  static void Describe(TypeOf<Canvas>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

/// Lets a canvas keep a reference size on every screen.
class CanvasScaler : public Component {
 public:
  Vector2 reference{1334, 750};
  float match = 0;              // 0 keeps the reference's width, 1 its height, between them a blend
  float pixels_per_unit = 100;  // sprites with as many are shown in their own size

  static void Describe(TypeOf<CanvasScaler>& type);
};

/// Fades everything at and below its object, or lets pointers through it.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool blocks_pointer = true;
  bool ignores_outer = false;  // groups further up have no say here

  // Together with the groups further up.
  float TotalAlpha() const;
  bool TotallyBlocksPointer() const;

  static void Describe(TypeOf<CanvasGroup>& type);

 private:
  friend class Canvases;
  const CanvasGroup* outer_ = nullptr;
};

/// Hides what sticks out: what is below its object is seen and touched only within it.
class Mask : public Component {
 public:
  enum class By { Rectangle, Graphic };  // the object's area, or the opaque part of its graphic
  By by = By::Rectangle;
  bool show_graphic = true;

  const Mask* Outer() const { return outer_; }  // which cuts this one

  static void Describe(TypeOf<Mask>& type);

 private:
  friend class Canvases;
  const Mask* outer_ = nullptr;
};

}  // namespace engine

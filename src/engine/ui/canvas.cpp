/*
 * Fits an outermost canvas to the screen or to its camera and records in a View how its world maps
 * to pixels. Fit runs when the canvas is turned on and whenever Canvases fits all: it builds a new
 * View, lets FitTo set size and pose, and reports a change only if the View differs from the last.
 * Canvases below another one are layers and skip all this.
 */
#include "engine/ui/canvas.h"

#include <cmath>

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvases.h"

namespace engine {

void Canvas::TurnedOn() {
  Area::Enter(*this, &Area::Parts::canvas);
  The<Canvases>().Add(*this);
  Fit();
}

// The area keeps its pointer until Detached, so that gathering meets the switched-off canvas and
// leaves out everything below it.
void Canvas::TurnedOff() { The<Canvases>().Remove(*this); }

void Canvas::Detached() { Area::Leave(*this, &Area::Parts::canvas); }

Canvas& Canvas::Outermost() {
  Canvas* outermost = this;
  // Goes on to the root, so the highest canvas wins, even a switched-off one.
  for (SceneObject* at = &object(); at; at = at->Parent()) {
    const Area* area = Area::Of(*at);
    if (area && area->parts.canvas) outermost = area->parts.canvas;
  }
  return *outermost;
}

bool Canvas::FillsScreen() { return IsActive() && mode != Mode::World && &Outermost() == this; }

Camera* Canvas::Eye() const {
  if (mode == Mode::Screen) return nullptr;
  // A World canvas without a camera falls back to the main one. In mode Camera it gets null
  // instead and is fitted to the screen.
  return camera || mode == Mode::Camera ? camera.Get() : Camera::Main();
}

/// Gives an object a pose in the world, unless it has it already.
static void Pose(SceneObject& object, Vector3 position, Quaternion rotation, float scale) {
  if (object.LocalScale() != Vector3(scale)) object.SetLocalScale(Vector3(scale));
  if (object.Rotation() != rotation) object.SetRotation(rotation);
  if (object.Position() != position) object.SetPosition(position);
}

void Canvas::Fit() {
  if (&Outermost() != this) return;
  const engine::Camera* eye = Eye();
  View view{.scale = view_.scale};
  view.pixels = eye ? eye->PixelRect() : Rect{0, 0, The<Screen>().Size().x, The<Screen>().Size().y};
  FitTo(eye, view);
  if (eye) {
    // Read after FitTo, because a camera below the canvas moves when the canvas is scaled.
    view.to_pixels = eye->ToPixels();
    view.layers = eye->culling_mask;
  } else {
    view.to_pixels[2][2] = 0;  // the world of these canvases is the screen, however far from it they lie
  }
  if (view == view_) return;
  view_ = view;
  The<Canvases>().ChangeAll(*this);
}

void Canvas::FitTo(const engine::Camera* eye, View& view) {
  if (mode == Mode::World) return;  // each text there is as fine as it is near

  Area& area = Area::On(object());
  Vector2 pixels(view.pixels.width, view.pixels.height);
  const CanvasScaler* scaler = object().Get<CanvasScaler>();
  view.scale = scaler ? scaler->ScaleFor(pixels) : 1;
  // 1920 x 1080 pixels at a scale of 1.5 make 1280 x 720 units.
  if (area.Size() != pixels / view.scale) area.SetSize(pixels / view.scale);
  if (!eye) {
    // One world unit is one pixel here, and a pivot in the middle belongs in the middle of the
    // screen.
    Pose(object(), {pixels / 2.0f, 0}, kNoRotation, view.scale);
    return;
  }
  Vector3 center = eye->ViewportToWorld({0.5f, 0.5f, plane_distance});
  // Twice the way from the center to the upper edge is the height that the camera sees at that
  // distance.
  float height = glm::distance(eye->ViewportToWorld({0.5f, 1, plane_distance}), center) * 2;
  bool carries_its_camera = eye->object().IsBelow(object());  // which then can't lead it
  // World height per pixel times pixels per unit. A view 10 high on 1000 pixels at scale 2 gives
  // 0.02, and the canvas of 500 units is again 10 high.
  Pose(object(), carries_its_camera ? object().Position() : center,
       carries_its_camera ? object().Rotation() : eye->object().Rotation(), height * view.scale / pixels.y);
}

float CanvasScaler::ScaleFor(Vector2 screen) const {
  if (reference.x <= 0 || reference.y <= 0) return 1;
  Vector2 scale = screen / reference;
  // Blends by powers, so that double and half cancel out. A screen of 2668 x 750 against 1334 x
  // 750 gives (2, 1): 2 for match 0, 1 for match 1, about 1.41 for 0.5.
  return std::pow(scale.x, 1 - match) * std::pow(scale.y, match);
}

void Canvas::Describe(TypeOf<Canvas>& type) {
  type.ForScripts("Engine.UI")
      .Field<&Canvas::mode>()
      .Field<&Canvas::camera>()
      .Field("planeDistance", &Canvas::plane_distance)
      .Field<&Canvas::order>()
      .Field("ownOrder", &Canvas::own_order)
      .Computed("scale", &Canvas::Scale);
}

void CanvasScaler::Describe(TypeOf<CanvasScaler>& type) {
  type.ForScripts("Engine.UI")
      .Field<&CanvasScaler::reference>()
      .Field<&CanvasScaler::match>()
      .Field("pixelsPerUnit", &CanvasScaler::pixels_per_unit);
}

}  // namespace engine

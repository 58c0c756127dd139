#include "ui/layout/ui_screen_adapter.h"

#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"

namespace pelm {

using engine::Vector2;

namespace {

/// Where the two touch. Points count from the middle of each: (-1, 1) is the upper left corner.
struct Place {
  Vector2 target;
  Vector2 window[3];      // tried in this order
  engine::Axis has_room;  // the window must be on the screen without a push along this axis
};

constexpr Place kPlaces[] = {
    {{1, 1}, {{-1, 1}, {-1, 0}, {-1, -1}}, engine::kHorizontal},
    {{1, 0}, {{-1, 1}, {-1, 0}, {-1, -1}}, engine::kHorizontal},
    {{1, -1}, {{-1, 1}, {-1, 0}, {-1, -1}}, engine::kHorizontal},
    {{-1, 1}, {{1, 1}, {1, 0}, {1, -1}}, engine::kHorizontal},
    {{-1, 0}, {{1, 1}, {1, 0}, {1, -1}}, engine::kHorizontal},
    {{-1, -1}, {{1, 1}, {1, 0}, {1, -1}}, engine::kHorizontal},
    {{0, 1}, {{0, -1}, {-1, -1}, {1, -1}}, engine::kVertical},
    {{0, -1}, {{0, 1}, {-1, 1}, {1, 1}}, engine::kVertical},
};

/// The way that brings a window onto the screen, whose middle is 0.
Vector2 PushInto(Vector2 screen, Vector2 centre, Vector2 half) {
  Vector2 push{0, 0};
  for (int axis : {engine::kHorizontal, engine::kVertical}) {
    const float edge = screen[axis] / 2;
    if (centre[axis] - half[axis] < -edge)
      push[axis] = half[axis] - edge - centre[axis];
    else if (centre[axis] + half[axis] > edge)
      push[axis] = edge - half[axis] - centre[axis];
  }
  return push;
}

Vector2 HalfOf(const engine::Rect& rect) { return {rect.width / 2, rect.height / 2}; }

}  // namespace

void UIScreenAdapter::AdaptScreen(const engine::SceneObject& target) {
  const auto* scaler = object().GetAbove<engine::CanvasScaler>();
  if (!scaler) return DebugLog::LogErrorFormat("root is null");
  const engine::SceneObject& canvas = scaler->object();
  const Vector2 pixels = engine::The<engine::Screen>().Size();
  const int axis = scaler->match == 1 ? engine::kVertical : engine::kHorizontal;
  const Vector2 screen = pixels * (scaler->reference[axis] / pixels[axis]);  // in units of the canvas
  const engine::Rect there = engine::Area::Bounds(target, canvas), own = engine::Area::Bounds(object(), canvas);
  for (const Place& place : kPlaces) {
    for (Vector2 point : place.window) {
      const Vector2 centre = there.Center() + place.target * HalfOf(there) - point * HalfOf(own);
      const Vector2 push = PushInto(screen, centre, HalfOf(own));
      if (push[place.has_room] != 0) continue;
      const Vector2 way = centre + push - own.Center();
      object().SetPosition(canvas.ToWorld(canvas.ToLocal(object().Position()) + engine::Vector3(way, 0)));
      return;
    }
  }
}

void UIScreenAdapter::Describe(engine::TypeOf<UIScreenAdapter>& type) {
  type.ForScripts().Method<&UIScreenAdapter::AdaptScreen>();
}

}  // namespace pelm

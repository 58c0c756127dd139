#pragma once

#include <string_view>

#include "engine/math/math.h"
#include "engine/object/ref.h"
#include "engine/object/scene_object.h"

namespace engine {

class Camera;

/// What a handler learns about the finger or mouse that acts on it.
struct PointerEvent {
  int finger = 0;
  Vector2 position{0, 0};  // pixels from the lower left corner of the screen
  Vector2 delta{0, 0};     // since the last event
  Vector2 pressed_at{0, 0};
  Ref<SceneObject> hit;        // what lies under it now
  Ref<SceneObject> pressed;    // what took the press
  Ref<SceneObject> dragged;    // what takes the drag, once there is one
  Ref<engine::Camera> camera;  // that shows what was pressed
  bool may_click = true;       // a handler can clear it so that the release is no click
  bool is_dragging = false;
};

/// Anything on an object that wants pointer events implements those that it wants; all handlers of an object get them.
struct PointerEnterHandler {
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct PointerExitHandler {
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct PointerDownHandler {
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct PointerUpHandler {
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct PointerClickHandler {
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct BeginDragHandler {
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct DragHandler {
  virtual void OnDrag(PointerEvent& event) = 0;
  /// A press that may become a drag, also when something within took it. What glides stops under the finger.
  virtual void OnPressBeforeDrag(PointerEvent& /*event*/) {}
};
struct EndDragHandler {
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct DropHandler {
  virtual void OnDrop(PointerEvent& event) = 0;
};
struct WheelHandler {
  virtual void OnWheel(PointerEvent& event, Vector2 notches) = 0;  // up and right are positive
};
struct SelectHandler {
  virtual void OnSelect(bool selected) = 0;
};
struct SubmitHandler {
  virtual void OnSubmit() = 0;
};

/// What a keyboard does to a text, besides adding to it.
enum class EditKey { Backspace, Delete, Left, Right, Start, End, Enter };

/// The selected object gets what is typed. A phone shows its keyboard for it.
struct TypingHandler {
  virtual void OnType(std::string_view text) = 0;  // UTF-8; also what is pasted
  virtual void OnEditKey(EditKey key) = 0;
};

/// Lets clicks through where it says so: the hole of a mask.
struct HitFilter {
  virtual bool IsHit(Vector2 pixel, const engine::Camera* camera) const = 0;
};

}  // namespace engine

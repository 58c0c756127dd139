#pragma once

#include <string_view>

#include "engine/input/key.h"
#include "engine/math/math.h"
#include "engine/object/scene_object.h"
#include "engine/type/ref.h"

namespace engine {

class Camera;
class Value;

/// What a handler learns about the finger or mouse that acts on it.
struct PointerEvent {
  static constexpr int kNoFinger = -2;  // a script calls a handler by itself
  int finger = kNoFinger;
  Vector2 position{0, 0};  // pixels from the lower left corner of the screen
  Vector2 delta{0, 0};     // since the last event
  Vector2 pressed_at{0, 0};
  Ref<SceneObject> hit;        // what lies under it now
  Ref<SceneObject> pressed;    // what took the press
  Ref<SceneObject> dragged;    // what takes the drag, once there is one
  Ref<engine::Camera> camera;  // that shows what was pressed
  bool may_click = true;       // a handler can clear it so that the release is no click
  bool is_dragging = false;

  static void Describe(TypeOf<PointerEvent>& type);
};

template <class T>
struct Convert;

/// Scripts call handlers without an event, too. It says nothing then.
template <>
struct Convert<PointerEvent> {
  static bool From(const Value& value, PointerEvent& to);
  static Value To(const PointerEvent& from);
};

/// Components that want pointer events implement those that they want; all active handlers of an object get them.
///
/// Each event goes to the nearest object, at or above the hit, that handles it. On release come up, then click or drop,
/// then the end of the drag.
struct PointerEnterHandler {  // the finger is over the object or something below it
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct PointerExitHandler {
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct PointerDownHandler {
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct PointerUpHandler {  // wherever the finger is by then; also when another object takes the drag
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct PointerClickHandler {
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct BeginDragHandler {  // only beside a DragHandler
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct DragHandler {
  virtual void OnDrag(PointerEvent& event) = 0;
  /// Whether a drag that sets off this way is meant for it. Otherwise the next handler above is asked. If nobody wants
  /// the drag, the nearest handler gets it.
  virtual bool WantsDrag(Vector2 /*way*/) const { return true; }
  /// A press that may become a drag, also when something within took it. What glides stops under the finger.
  virtual void OnPressBeforeDrag(PointerEvent& /*event*/) {}
};
struct EndDragHandler {
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct DropHandler {
  virtual void OnDrop(PointerEvent& event) = 0;
};

/// The component was switched off while a finger was over it, pressed it or dragged it. None of the events above tells
/// of that end, since they would look like a release. It may also come when the finger had already let go.
struct PointerLostHandler {
  virtual void OnPointerLost(PointerEvent& event) = 0;
};
struct WheelHandler {
  virtual void OnWheel(PointerEvent& event, Vector2 notches) = 0;  // up and right are positive
};

/// One object is selected at a time: that of the last press that has a SelectHandler. A press elsewhere selects none.
struct SelectHandler {
  virtual void OnSelect(bool selected) = 0;
};
struct SubmitHandler {  // the Enter key, where no TypingHandler takes it
  virtual void OnSubmit() = 0;
};

/// The selected object gets what is typed. A phone shows its keyboard for it.
struct TypingHandler {
  virtual void OnType(std::string_view text) = 0;  // UTF-8; also what is pasted
  virtual void OnEditKey(EditKey key) = 0;         // again and again while it is held
};

/// Lets clicks through where it says so: the hole of a mask.
struct HitFilter {
  virtual bool IsHit(Vector2 pixel, const engine::Camera* camera) const = 0;
};

}  // namespace engine

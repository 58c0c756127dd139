/*
 * Turns the fingers, mouse, wheel and typing of a frame into calls of handlers on scene objects.
 * Update has Follow find what lies under each finger and tell of entering and leaving; Press, Drag
 * and Release then work on the targets chosen at the press. Each finger has a Pointer that keeps
 * these between frames. Handlers may switch off or destroy objects at any time, so targets are
 * held as Ref and ForgetWhatIsOff sorts them out before a pointer is used again.
 */
#include "engine/input/pointers.h"

#include <algorithm>
#include <map>
#include <string>

#include "engine/input/collider_hits.h"
#include "engine/input/input.h"
#include "engine/input/send.h"
#include "engine/render/camera.h"

namespace engine {

void PointerEvent::Describe(TypeOf<PointerEvent>& type) {
  type.ForScripts("Engine.Events")
      .Field<&PointerEvent::finger>()
      .Field<&PointerEvent::position>()
      .Field<&PointerEvent::delta>()
      .Field("pressedAt", &PointerEvent::pressed_at)
      .Field<&PointerEvent::hit>()
      .Field<&PointerEvent::pressed>()
      .Field<&PointerEvent::dragged>()
      .Field<&PointerEvent::camera>()
      .Field("mayClick", &PointerEvent::may_click)
      .Field("isDragging", &PointerEvent::is_dragging);
}

bool Convert<PointerEvent>::From(const Value& value, PointerEvent& to) {
  std::map<std::string, Value> members;
  return Convert<decltype(members)>::From(value, members) &&
         detail::FillFrom({members.begin(), members.end()}, Type::Of<PointerEvent>(), &to);
}
Value Convert<PointerEvent>::To(const PointerEvent& from) { return detail::MapOf(Type::Of<PointerEvent>(), &from); }

// Pointers keeps plain pointers to its raycasters, and Under would call a dead one if it stayed in
// the list.
Raycaster::~Raycaster() { std::erase(The<Pointers>().raycasters_, this); }

std::vector<PointerHit> Pointers::Under(Vector2 pixel) const {
  std::vector<PointerHit> hits;
  for (Raycaster* raycaster : raycasters_) raycaster->FindHits(pixel, hits);
  AddColliderHits(pixel, hits);
  // The interface goes before all colliders, whatever their distance. Stable, so the order within
  // both groups is kept.
  std::ranges::stable_partition(hits, &PointerHit::is_interface);
  return hits;
}

bool Pointers::IsOverInterface(Vector2 pixel) const {
  return std::ranges::any_of(Under(pixel), &PointerHit::is_interface);
}

// Only a pointer that is down holds something; one that merely hovers doesn't count.
bool Pointers::IsHeld(const SceneObject& object) const {
  const auto is_here = [&](const Ref<SceneObject>& held) { return held && held->IsBelow(object); };
  return std::ranges::any_of(pointers_, [&](const auto& known) {
    const Pointer& pointer = known.second;
    return pointer.is_down &&
           (is_here(pointer.event.pressed) || is_here(pointer.event.dragged) || is_here(pointer.click_target));
  });
}

void Pointers::Select(SceneObject* object) {
  if (selected_ == object) return;
  Ref<SceneObject> former = std::exchange(selected_, object);
  if (former) SendTo(*former, &SelectHandler::OnSelect, false);
  // The former object's handler may have selected something else by now. Then this object isn't
  // told, since it is no longer the selected one.
  if (object && selected_ == object) SendTo(*object, &SelectHandler::OnSelect, true);
}

void Pointers::Update() {
  if (!is_enabled) return EndAll();
  const Input& input = The<Input>();
  for (const Finger& finger : input.Fingers()) {
    Pointer& pointer = Follow(finger.id, finger.position);
    if (finger.went_down) Press(pointer);
    // Comes before the release, so that a finger that moved in its last frame is dragged to its
    // final place before it drops.
    if (finger.delta != Vector2(0, 0)) Drag(pointer);
    if (finger.went_up) Release(pointer);
    // A lifted finger is gone, so it leaves what it was over. The mouse stays known, because it
    // goes on hovering.
    if (finger.went_up && finger.id != Input::kMouse) {
      Enter(pointer, nullptr);
      ForgetWhatIsOff(pointer);
      pointers_.erase(finger.id);
    }
  }
  if (input.Hover()) Follow(Input::kMouse, *input.Hover());
  if (input.Wheel() != Vector2(0, 0)) TurnWheel(input.Wheel());
  PassOnTyping();
}

static void TellLost(const std::vector<Ref<Component>>& listeners, PointerEvent& event) {
  for (const auto& listener : listeners) {
    auto* handler = dynamic_cast<PointerLostHandler*>(listener.Get());
    if (handler) Guard("An input event", [&] { handler->OnPointerLost(event); });
  }
}

template <class Handler>
void Pointers::Begin(Pointer& pointer, SceneObject& object, void (Handler::*call)(PointerEvent&)) {
  // Listeners are noted before the call. A handler that switches its own component off is then
  // already on the list and gets told of the loss.
  for (Component* component : object.Components()) {
    const bool listens = component->IsActive() && dynamic_cast<PointerLostHandler*>(component);
    if (listens && !std::ranges::count(pointer.listeners, component)) pointer.listeners.emplace_back(component);
  }
  SendTo(object, call, pointer.event);
}

template <class... Handlers>
static void ForgetIfOff(Ref<SceneObject>& object) {
  if (object && !(Handles<Handlers>(*object) || ...)) object = nullptr;
}

// Drops what was switched off or destroyed since the pointer was last used. The lost listeners are
// taken out first and told last, when the event no longer names targets that are off.
void Pointers::ForgetWhatIsOff(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  const auto is_on = [](const Ref<Component>& listener) { return listener && listener->IsActive(); };
  const auto off = std::ranges::stable_partition(pointer.listeners, is_on);
  const std::vector<Ref<Component>> lost(off.begin(), off.end());
  pointer.listeners.erase(off.begin(), off.end());

  std::erase_if(pointer.entered, [](const Ref<SceneObject>& object) { return !object || !object->IsActive(); });
  ForgetIfOff<PointerClickHandler>(pointer.click_target);
  ForgetIfOff<DragHandler>(pointer.drag_target);
  ForgetIfOff<PointerDownHandler, PointerUpHandler, PointerClickHandler>(event.pressed);
  ForgetIfOff<DragHandler>(event.dragged);
  // The dragged object is gone in the middle of the drag. Clearing the drag target as well keeps
  // the same press from starting another drag.
  if (event.is_dragging && !event.dragged) {
    event.is_dragging = false;
    pointer.drag_target = nullptr;
  }
  // What is neither pressed, dragged nor entered any more has nothing to lose and leaves the list
  // untold. Dead listeners were taken out above, so each one left can be dereferenced.
  std::erase_if(pointer.listeners, [&](const Ref<Component>& listener) {
    SceneObject* object = &listener->object();
    return event.pressed != object && event.dragged != object && !std::ranges::count(pointer.entered, object);
  });
  TellLost(lost, event);
}

Pointers::Pointer& Pointers::Follow(int finger, Vector2 position) {
  auto [known, is_new] = pointers_.try_emplace(finger);
  Pointer& pointer = known->second;
  ForgetWhatIsOff(pointer);
  PointerEvent& event = pointer.event;
  event.finger = finger;
  // A new pointer has no earlier position, and its first delta would otherwise be measured from
  // the corner of the screen.
  event.delta = is_new ? Vector2(0, 0) : position - event.position;
  event.position = position;

  std::vector<PointerHit> hits = Under(position);
  PointerHit front = hits.empty() ? PointerHit() : hits.front();
  event.hit = front.object;
  // While it is down, the camera stays the one that showed the pressed object, even if the finger
  // moves over another.
  if (!pointer.is_down) event.camera = front.camera;
  Enter(pointer, front.object.Get());
  return pointer;
}

// Compares the chain from the hit up to its root with the former one. From one button to its
// neighbour on the same panel, the first button exits and the second is entered, while the panel
// is in both chains and hears nothing. Null leaves everything.
void Pointers::Enter(Pointer& pointer, SceneObject* over) {
  if (over && !pointer.entered.empty() && pointer.entered.front() == over) return;
  std::vector<Ref<SceneObject>> now;
  for (SceneObject* object = over; object; object = object->Parent()) now.emplace_back(object);
  std::vector<Ref<SceneObject>> former = std::exchange(pointer.entered, now);
  for (const auto& object : former) {
    if (object && !std::ranges::count(now, object)) SendTo(*object, &PointerExitHandler::OnPointerExit, pointer.event);
  }
  for (const auto& object : now) {
    if (object && !std::ranges::count(former, object)) Begin(pointer, *object, &PointerEnterHandler::OnPointerEnter);
  }
}

void Pointers::Press(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  event.pressed_at = event.position;
  event.delta = {0, 0};
  event.may_click = true;
  pointer.is_down = true;

  SceneObject* hit = event.hit.Get();
  // Click, drag and press each look for their own nearest handler, so a button in a list can take
  // the press and the click while the list is kept for a drag.
  pointer.click_target = NearestThatHandles<PointerClickHandler>(hit);
  pointer.drag_target = NearestThatHandles<DragHandler>(hit);
  event.pressed = NearestThatHandles<PointerDownHandler, PointerUpHandler>(hit);
  // An object that handles only clicks still counts as pressed.
  if (!event.pressed) event.pressed = pointer.click_target;

  Select(NearestThatHandles<SelectHandler>(hit));
  if (event.pressed) Begin(pointer, *event.pressed, &PointerDownHandler::OnPointerDown);
  for (SceneObject* any = pointer.drag_target.Get(); any; any = NearestThatHandles<DragHandler>(any->Parent()))
    SendTo(*any, &DragHandler::OnPressBeforeDrag, event);
}

// Every active drag handler of the object has to agree; one refusal passes the drag on to the next
// object above.
static bool WantsDrag(const SceneObject& object, Vector2 way) {
  return std::ranges::all_of(object.Components(), [&](Component* component) {
    const auto* handler = component->IsActive() ? dynamic_cast<DragHandler*>(component) : nullptr;
    return !handler || handler->WantsDrag(way);
  });
}

/// The drag begins where the finger crossed the threshold, however far it has come since then.
bool Pointers::BeginDrag(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  const Vector2 now = event.position, way = now - event.pressed_at;
  const float length = glm::length(way);
  // The test for zero matters when the threshold is 0, since the length is divided by below.
  if (length < drag_threshold || length == 0) return false;

  event.is_dragging = true;
  event.dragged = pointer.drag_target;
  // If all refuse, dragged keeps the nearest handler that it was set to before the loop.
  for (SceneObject* any = event.dragged.Get(); any; any = NearestThatHandles<DragHandler>(any->Parent())) {
    if (!WantsDrag(*any, way)) continue;
    event.dragged = any;
    break;
  }
  // Pressed at x = 100, now at 130 and with a threshold of 10, the drag begins at 110. The
  // remaining 20 become the delta of the first OnDrag.
  event.position = event.pressed_at + way * (drag_threshold / length);
  Begin(pointer, *event.dragged, &BeginDragHandler::OnBeginDrag);
  event.delta = now - event.position;
  event.position = now;
  // The pressed object is let go without a click. If one object takes both press and drag, the
  // click target stays.
  if (event.pressed != event.dragged) {  // a list that is dragged by one of its buttons
    LetGo(event);
    pointer.click_target = nullptr;
  }
  return true;
}

void Pointers::Drag(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  if (!pointer.drag_target || (!event.is_dragging && !BeginDrag(pointer))) return;
  // Asked again because the handlers called in BeginDrag may have destroyed the object.
  if (event.dragged) SendTo(*event.dragged, &DragHandler::OnDrag, event);
}

void Pointers::Release(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  LetGo(event);
  SceneObject* hit = event.hit.Get();
  // A click needs the release to find the same click handler as the press did. Sliding off a
  // button and back still clicks; letting go beside it doesn't. A drop is told only if there was
  // no click.
  if (event.may_click && pointer.click_target && pointer.click_target == NearestThatHandles<PointerClickHandler>(hit))
    SendTo(*pointer.click_target, &PointerClickHandler::OnPointerClick, event);
  else if (event.is_dragging)
    SendToNearest(hit, &DropHandler::OnDrop, event);
  EndDrag(event);
  pointer.is_down = false;
}

/// The press is over for the object that took it.
void Pointers::LetGo(PointerEvent& event) {
  if (event.pressed) SendTo(*event.pressed, &PointerUpHandler::OnPointerUp, event);
  // Cleared so that the release doesn't tell it again after a drag has already let it go.
  event.pressed = nullptr;
}

void Pointers::EndDrag(PointerEvent& event) {
  if (event.dragged) SendTo(*event.dragged, &EndDragHandler::OnEndDrag, event);
  event.dragged = nullptr;
  event.is_dragging = false;
}

void Pointers::EndAll() {
  // The map is emptied before anyone is told, so the calls while switched off find nothing more to
  // end. A finger that is still down afterwards gets a fresh pointer without targets and does
  // nothing until its next press.
  for (auto& [finger, pointer] : std::exchange(pointers_, {})) {
    Enter(pointer, nullptr);
    TellLost(pointer.listeners, pointer.event);
  }
}

void Pointers::TurnWheel(Vector2 notches) {
  PointerEvent& event = pointers_[Input::kMouse].event;
  // The wheel goes to whatever the mouse was last found over, or the nearest handler above that.
  SendToNearest(event.hit.Get(), &WheelHandler::OnWheel, event, notches);
}

void Pointers::PassOnTyping() {
  for (const Input::Typed& typed : The<Input>().TypedNow()) {
    // Read anew for each entry, because a key may move the selection and what follows belongs to
    // the new object. The copy stays the same while its handlers run.
    Ref<SceneObject> selected = selected_;
    if (!selected) return;
    if (!typed.key)
      SendTo(*selected, &TypingHandler::OnType, typed.text);
    else if (!SendTo(*selected, &TypingHandler::OnEditKey, *typed.key) && typed.key == EditKey::Enter)
      SendTo(*selected, &SubmitHandler::OnSubmit);
  }
}

}  // namespace engine

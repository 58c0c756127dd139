/*
 * Acts on the running client as a finger and a keyboard would: it works out the pixel of an
 * object, checks that a press there would get to it, and feeds presses, moves and keys into Input.
 * The routines then wait until Input is idle, so whoever awaits them goes on after that. WriteInto
 * builds on Press: it presses the field to get it selected, clears it and types the new text.
 */
#include "engine/control/hand.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/nearest.h"
#include "engine/control/find_object.h"
#include "engine/input/input.h"
#include "engine/input/pointers.h"
#include "engine/input/send.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"

namespace engine {

/// Where people touch a thing of the scene: its origin may lie beside it, or at its feet.
static Vector3 MiddleInWorld(const SceneObject& object) {
  const Collider* collider = object.GetBelow<Collider>();
  const std::vector<Vector3> corners = collider ? collider->Triangles() : std::vector<Vector3>();
  if (corners.empty()) return object.Position();
  Vector3 least = corners.front(), most = least;
  for (const Vector3& corner : corners) {
    least = glm::min(least, corner);
    most = glm::max(most, corner);
  }
  // This is the middle of the surrounding box, not the mean of the corners: x values of 0, 0 and 4
  // give 2, however many triangles crowd at one side.
  return (least + most) / 2.0f;
}

std::optional<Vector2> MiddleOnScreen(const SceneObject& object) {
  Vector3 middle;
  const Camera* eye = Camera::Main();
  if (const Area* area = object.Get<Area>()) {
    Canvas* canvas = object.GetAbove<Canvas>();
    if (!canvas) return std::nullopt;
    auto corners = area->Corners();
    middle = (corners[0] + corners[2]) / 2.0f;
    eye = canvas->Outermost().Eye();
    if (!eye) return Vector2(middle);  // it lies on the screen itself
  } else {
    middle = MiddleInWorld(object);
  }
  if (!eye) return std::nullopt;
  Vector3 pixel = eye->WorldToScreen(middle);
  // Behind the camera z isn't positive, and a pixel computed there means nothing even if it falls
  // inside the screen.
  return pixel.z > 0 ? std::optional<Vector2>(pixel) : std::nullopt;
}

static std::runtime_error Refuse(const SceneObject& object, const std::string& why) {
  return std::runtime_error('"' + object.Path() + "\" " + why);
}

Vector2 WhereToTouch(const SceneObject& object) {
  if (!object.IsActive()) throw Refuse(object, "is not active");
  std::optional<Vector2> pixel = MiddleOnScreen(object);
  Vector2 screen = The<Screen>().Size();
  if (!pixel || !Rect{0, 0, screen.x, screen.y}.Contains(*pixel)) throw Refuse(object, "is not on the screen");
  return *pixel;
}

static SceneObject* WhoTakesPress(SceneObject* object) {
  return NearestThatHandles<PointerDownHandler, PointerUpHandler, PointerClickHandler>(object);
}

Vector2 WhereToPress(SceneObject& object) {
  Vector2 pixel = WhereToTouch(object);
  SceneObject* wanted = WhoTakesPress(&object);
  if (!wanted) return pixel;  // but somebody may wait for a tap there
  std::vector<PointerHit> hits = The<Pointers>().Under(pixel);
  if (hits.empty()) throw Refuse(object, "lets every touch through");
  SceneObject& front = *hits.front().object;
  // The handlers are compared, not the objects: a label in front of its button is no cover if both
  // lead to the same handler.
  if (WhoTakesPress(&front) != wanted) throw Refuse(object, "is covered by \"" + front.Path() + '"');
  return pixel;
}

/// A finger that is on the screen for as long as it lives.
class Touching {
 public:
  explicit Touching(Vector2 pixel) { The<Input>().Press(kFinger, pixel); }
  // This also lifts the finger when a routine is left by an exception or destroyed while it waits.
  // All instances share one finger, so two must not live at the same time.
  ~Touching() { The<Input>().Lift(kFinger); }
  Touching(const Touching&) = delete;

  void MoveTo(Vector2 pixel) { The<Input>().Move(kFinger, pixel); }

 private:
  static constexpr int kFinger = 0;
};

/// How much stands in a field.
static size_t LengthOfText(const SceneObject& field) {
  for (const Component* component : field.Components()) {
    if (!component->GetType().FindField("text")) continue;
    std::string text = GetField(*component, "text").As<std::string>();
    // Bytes of the form 10xxxxxx continue a letter and aren't counted: "é" is C3 A9 and counts as
    // 1.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });  // letters, in UTF-8
  }
  return 0;
}

static Routine UntilTold() {
  co_await Until([] { return The<Input>().IsIdle(); });
}

Routine Press(Vector2 pixel, float seconds) {
  {
    Touching finger(pixel);
    if (seconds > 0) co_await UnscaledSeconds(seconds);
  }
  // The block above has ended, so the lift is already part of the input that is waited for here.
  co_await UntilTold();
}

Routine Drag(Vector2 from, Vector2 to, float seconds) {
  {
    Touching finger(from);
    double begin = The<Clock>().UnscaledTime();
    for (float part = 0; part < 1;) {
      co_await NextFrame();
      // 0.1 seconds into a drag of 0.4, part is 0.25. Without a duration it is 1 after one frame,
      // and a single move leads to the end.
      part = seconds > 0 ? static_cast<float>((The<Clock>().UnscaledTime() - begin) / seconds) : 1;
      finger.MoveTo(Lerp(from, to, part));
    }
  }
  co_await UntilTold();
}

Routine WriteInto(Ref<SceneObject> field, std::string text) {
  Vector2 pixel = WhereToPress(*field);
  co_await Press(pixel);
  SceneObject* selected = The<Pointers>().Selected();
  if (!selected || !Handles<TypingHandler>(*selected)) throw Refuse(*field, "is no field to write into");

  Input& input = The<Input>();
  size_t length = LengthOfText(*selected);
  // The caret may stand anywhere after the press, so each side gets as many strokes as the whole
  // text has letters. With "abcd" and the caret behind "a", 1 Backspace and 3 Deletes have
  // something to remove.
  for (EditKey key : {EditKey::Backspace, EditKey::Delete}) {  // before the caret and behind it
    for (size_t i = 0; i < length; ++i) input.Type(key);
  }
  input.Type(std::move(text));
  co_await UntilTold();
}

Routine PressKey(std::string name) {
  if (!name.empty()) name[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(name[0])));
  Key key;
  EditKey edit_key;
  // A name may fit both enumerations or just one, so key and edit_key may only be read where their
  // flag is true.
  bool is_key = Convert<Key>::From(name, key);
  bool is_edit_key = Convert<EditKey>::From(name, edit_key);
  if (!is_key && !is_edit_key) {
    std::vector<std::string> names;
    for (const Type* type : {&Type::Of<Key>(), &Type::Of<EditKey>()}) {
      for (const auto& [known, value] : type->Constants()) names.push_back(known);
    }
    throw NotFound("there is no key \"" + name + '"' + Nearest(name, names));
  }
  Input& input = The<Input>();
  if (is_edit_key) input.Type(edit_key);
  if (is_key) input.PressKey(key);
  if (is_key) input.LiftKey(key);
  co_await UntilTold();
}

}  // namespace engine

/*
 * Turns a pan into the direction and strength of a joystick. The first event of a pan presses it,
 * which places the base and fades the pictures in; that event and the later ones move the knob,
 * update direction_ and power_, set the input axes and call OnJoystickMoveFunc. The end of the pan
 * or OnDisable releases it. Positions are worked out in the base's own space through the UI
 * camera, so without a base neither pressing nor moving does anything.
 */
#include "script/widgets/ui_joystick_ctrl.h"

#include "engine/input/gestures.h"
#include "engine/input/input.h"
#include "engine/object/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/image.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Vector2;
using engine::Vector3;

static constexpr float kFaint = 0.15f;

static void Fade(const engine::Ref<engine::Image>& image, float from, float to, float seconds) {
  if (!image) return;
  engine::Color color = image->GetColor();
  // The starting alpha is set at once, so a fade doesn't go on from where the last one stopped.
  // From 0 to 0 in no time, as in OnCreate, simply hides the picture.
  color.a = from;
  image->SetColor(color);
  FadeTo(*image, to, seconds);
}

void UI_Joystick_Ctrl::OnCreate() {
  UIManager::GetInst();
  FitCollider();
  Fade(Image_Bg, 0, 0, 0);
  Fade(Image_Fg, 0, 0, 0);
  if (Image_Point) Image_Point->object().SetActive(false);
}

void UI_Joystick_Ctrl::OnEnable() {
  const auto move = [this](const engine::PanGesture& pan) {
    // Only the first event of a pan presses; is_pressed_ then stays set until Release.
    if (!is_pressed_) Press(pan.Position());
    MoveKnob(engine::The<engine::Input>().PointerPosition());
  };
  pan_ = engine::The<engine::Gestures>().OnPan(
      move, [this](const engine::PanGesture&) { Release(); }, engine::Gestures::From::Anywhere);
  pan_->least_cm = 0.1f;
  pan_->tells_at_rest = true;
}

void UI_Joystick_Ctrl::OnDisable() {
  pan_ = nullptr;
  // Without this a joystick disabled in the middle of a pan would leave its axes at their last
  // values.
  Release();
}

void UI_Joystick_Ctrl::SetImage(engine::Ref<engine::Image> base, engine::Ref<engine::Image> knob,
                                engine::Ref<engine::Image> pointer) {
  Image_Bg = std::move(base);
  Image_Fg = std::move(knob);
  Image_Point = std::move(pointer);
  // The new base may lie in an area of another size.
  FitCollider();
}

/// As large as what the base lies in.
void UI_Joystick_Ctrl::FitCollider() {
  if (!Image_Bg) return;
  const engine::Area* around = Image_Bg->area().Outer();
  if (around) object().GetOrAdd<engine::BoxCollider>().SetSize({around->Size(), 0});
}

Vector2 UI_Joystick_Ctrl::OnBase(Vector2 pixel) const {
  const engine::Camera* camera = UIManager::UICamera();
  if (!camera) return {0, 0};
  const Vector3 point = camera->ScreenToWorld({pixel, 0});
  // The point gets the depth of the base before it goes into the base's space. Image_Bg must not
  // be null here; Press and MoveKnob check it first.
  return Image_Bg->object().ToLocal({point.x, point.y, Image_Bg->object().Position().z});
}

void UI_Joystick_Ctrl::MoveBase(Vector3 way) {
  engine::SceneObject& base = Image_Bg->object();
  base.SetLocalPosition(base.LocalPosition() + way);
  // The collider belongs to this object and not to the base, so its centre has to be moved along.
  if (auto* collider = object().Get<engine::BoxCollider>()) collider->SetCenter(collider->Center() + way);
}

void UI_Joystick_Ctrl::Press(Vector2 pixel) {
  if (!Image_Bg) return;
  if (m_eMode != JoystickModeEnum::JME_Fix) MoveBase({OnBase(pixel), 0});
  for (const auto& image : {Image_Bg, Image_Fg, Image_Point}) Fade(image, kFaint, 1, m_HideTime);
  is_pressed_ = true;
}

void UI_Joystick_Ctrl::MoveKnob(Vector2 pixel) {
  if (!Image_Bg || !Image_Fg) return;
  Vector2 knob = OnBase(pixel);
  const float distance = glm::length(knob);
  // With a radius of 80 and the finger at (120, 0), the knob stops at (80, 0), and in JME_Follow
  // the base moves by the other 40.
  if (distance > m_Radium) {
    const Vector2 on_rim = knob / distance * m_Radium;
    if (m_eMode == JoystickModeEnum::JME_Follow) MoveBase({knob - on_rim, 0});
    knob = on_rim;
  }
  Image_Fg->object().SetLocalPosition({knob, 0});
  ShowPointer(knob);

  const Vector3 way = engine::Normalized({knob, 0});
  // Up on the screen becomes z on the ground. With a radius of 80, a knob at (0, 40) gives
  // direction (0, 0, 1) and strength 50, so Vertical is 0.5.
  direction_ = {way.x, 0, way.y};
  power_ = glm::length(knob) * 100 / m_Radium;
  SetAxes();
  if (OnJoystickMoveFunc) OnJoystickMoveFunc(direction_, power_);
}

void UI_Joystick_Ctrl::SetAxes() const {
  auto& input = engine::The<engine::Input>();
  input.SetAxis("Horizontal", direction_.x * power_ / 100);
  input.SetAxis("Vertical", direction_.z * power_ / 100);
}

/// From the middle of the base to the knob.
void UI_Joystick_Ctrl::ShowPointer(Vector2 knob) {
  if (!Image_Point) return;
  const bool is_seen = knob.x != 0 && knob.y != 0;
  Image_Point->object().SetActive(is_seen);
  if (!is_seen) return;
  engine::Area& area = Image_Point->area();
  // The width spans the distance and the height stays. A knob at (30, 30) lies at 45 degrees, so
  // the picture is turned to -135.
  area.SetSize({glm::length(knob), area.Height()});
  area.object().SetLocalEuler({0, 0, std::atan2(knob.y, knob.x) * engine::kDegrees - 180});
}

void UI_Joystick_Ctrl::Release() {
  // Both the end of the pan and OnDisable come here; the exchange lets only the first of them act.
  if (!std::exchange(is_pressed_, false)) return;
  if (Image_Fg) Image_Fg->object().SetLocalPosition(engine::kZero);
  direction_ = engine::kZero;
  // power_ keeps its last value, but the zero direction brings both axes to 0.
  SetAxes();
  Fade(Image_Bg, kFaint, 0, m_HideTime);
  Fade(Image_Fg, kFaint, 0, m_HideTime);
  if (Image_Point) Image_Point->object().SetActive(false);
}

void UI_Joystick_Ctrl::Describe(engine::TypeOf<UI_Joystick_Ctrl>& type) {
  type.Field<&UI_Joystick_Ctrl::m_eMode>()
      .Field<&UI_Joystick_Ctrl::m_HideTime>()
      .Field<&UI_Joystick_Ctrl::m_Radium>()
      .Field<&UI_Joystick_Ctrl::Image_Bg>()
      .Field<&UI_Joystick_Ctrl::Image_Fg>()
      .Field<&UI_Joystick_Ctrl::Image_Point>()
      .Field<&UI_Joystick_Ctrl::OnJoystickMoveFunc>()
      .Computed("Direction", &UI_Joystick_Ctrl::Direction)
      .Computed("Power", &UI_Joystick_Ctrl::Power)
      .Method<&UI_Joystick_Ctrl::SetImage>();
}

}  // namespace pelm

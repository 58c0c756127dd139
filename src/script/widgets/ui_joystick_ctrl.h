#pragma once

#include <functional>
#include <memory>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Area;
class Image;
class PanGesture;
}  // namespace engine

namespace pelm {

enum class JoystickModeEnum {
  JME_Fix,     // the base stays where it is
  JME_Free,    // the base jumps under the finger
  JME_Follow,  // the base also comes along when the finger leaves it
};

/// A joystick on the screen. Any pan moves it, wherever it begins. It sets the axes "Horizontal" and "Vertical" of the
/// input.
class UI_Joystick_Ctrl : public engine::Behaviour {
 public:
  /// Called while a finger is down: the way on the ground (y is 0), and how far the knob is out, in percent.
  std::function<void(engine::Vector3 direction, float strength)> OnJoystickMoveFunc;
  engine::Vector3 Direction() const { return direction_; }  // zero when it is let go
  float Power() const { return power_; }                    // the last strength, also then

  void SetImage(engine::Ref<engine::Image> base, engine::Ref<engine::Image> knob, engine::Ref<engine::Image> pointer);

  static void Describe(engine::TypeOf<UI_Joystick_Ctrl>& type);

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  void Press(engine::Vector2 pixel);
  void MoveKnob(engine::Vector2 pixel);
  void Release();
  void SetAxes() const;
  void MoveBase(engine::Vector3 way);
  void FitCollider();
  void ShowPointer(engine::Vector2 knob);
  engine::Vector2 OnBase(engine::Vector2 pixel) const;

  JoystickModeEnum m_eMode = JoystickModeEnum::JME_Follow;
  float m_HideTime = 0.5f;  // seconds to fade in or out
  float m_Radium = 80;      // how far the knob goes
  engine::Ref<engine::Image> Image_Bg, Image_Fg, Image_Point;

  std::shared_ptr<engine::PanGesture> pan_;
  bool is_pressed_ = false;
  engine::Vector3 direction_{0, 0, 0};
  float power_ = 0;
};

}  // namespace pelm

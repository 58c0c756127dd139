#pragma once

#include <optional>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "engine/tween/tween.h"

namespace engine {
class Button;
class ScrollBar;
}  // namespace engine

namespace pelm {

/// Arrows beside a scroll view, which slide its content by a step. Each is shown only while there is more in its
/// direction.
class UI_ScrollerCtrl : public engine::Behaviour {
 public:
  engine::Ref<engine::Button> button_L, button_R, button_U, button_D;
  engine::Ref<engine::SceneObject> obj_Content;
  float move_offset = 200;  // a step

  static void Describe(engine::TypeOf<UI_ScrollerCtrl>& type);

 private:
  void OnStart() override;
  void Follow(const engine::Ref<engine::ScrollBar>& bar, float fills, engine::Ref<engine::Button> towards_start,
              engine::Ref<engine::Button> towards_end);
  void MoveOnClick(const engine::Ref<engine::Button>& button, engine::Vector3 way);
  void Slide(engine::Vector3 way);

  std::optional<engine::Tween> slide_;
};

}  // namespace pelm

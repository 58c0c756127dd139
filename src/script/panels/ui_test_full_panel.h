#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Camera;
class Text;
}  // namespace engine

namespace pelm {

/// Says where a button of a full-screen panel sits, for those who lay panels out.
class UI_TestFull_Panel : public engine::Behaviour {
 public:
  engine::Ref<engine::Text> Text_Desc;  // says it
  engine::Ref<engine::SceneObject> Button_Close;
  engine::Ref<engine::Text> Text_Close, Text_Change;
  engine::Ref<engine::Camera> UI_Camera;

  static void Describe(engine::TypeOf<UI_TestFull_Panel>& type);

 private:
  void Update() override;
};

}  // namespace pelm

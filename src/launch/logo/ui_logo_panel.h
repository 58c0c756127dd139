#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Text;
}

namespace pelm {

/// The first picture: a logo, who holds the rights, and advice for players. The package's settings choose among its
/// layouts.
class UI_Logo_Panel : public engine::Behaviour {
 public:
  static UI_Logo_Panel* GetInst();  // null before its first frame, and once it is closed

  void ShowBlackBG();  // and nothing else
  void CloseUI();

  static void Describe(engine::TypeOf<UI_Logo_Panel>& type);

 private:
  void OnCreate() override;
  void OnStart() override;

  engine::Ref<engine::SceneObject> m_NodeType1, m_NodeType2;
  engine::Ref<engine::Text> m_TextInfoB;
};

}  // namespace pelm

#pragma once

#include <functional>
#include <string>

#include "engine/object/behaviour.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace pelm {

/// The panel that tells players their place in the queue for the game server. LoginQueueManager opens it.
class UI_LoginQueue_Panel_Update : public engine::Behaviour {
 public:
  using ClickAction = std::function<void(engine::SceneObject& button)>;
  void ShowContent(const std::string& text, ClickAction action);  // without an action, a click closes the panel
  void UpdateContent(const std::string& text);
  void CloseUI();

  static void Describe(engine::TypeOf<UI_LoginQueue_Panel_Update>& type);

 private:
  engine::Ref<engine::Text> m_TextContent, m_TextBtn;
  engine::Ref<engine::Button> m_Btn;
};

}  // namespace pelm

#pragma once

#include <functional>
#include <string>

#include "engine/object/behaviour.h"

namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

namespace pelm {

/// Asks for the code that makes a new account good. UI_Activation_Controller opens it.
class UI_Activation_Panel : public engine::Behaviour {
 public:
  void OpenUI(bool open);                                                // what was typed stays
  void SetTitleTips(const std::string& title, const std::string& tips);  // else those of the template

  void SetClickCancel(std::function<void()> callback) { callback_cancel_ = std::move(callback); }
  void SetClickConfirm(std::function<void(const std::string& code)> callback) {
    callback_confirm_ = std::move(callback);
  }

  static void Describe(engine::TypeOf<UI_Activation_Panel>& type);

 private:
  void OnCreate() override;

  engine::Ref<engine::Text> text_title, text_tips;
  engine::Ref<engine::Button> btn_confirm, btn_cancel, btn_cancel_bg;  // btn_cancel_bg lies around the dialogue
  engine::Ref<engine::InputField> input;
  std::function<void()> callback_cancel_;
  std::function<void(const std::string& code)> callback_confirm_;
};

}  // namespace pelm

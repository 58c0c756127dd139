/*
 * Connects the buttons of the activation dialogue with callbacks that others set. Confirm passes
 * on the typed text and leaves the panel open, so closing it is up to the callback; both cancel
 * buttons call theirs, if there is one, and hide the panel.
 */
#include "login/activation/ui_activation_panel.h"

#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/on_click.h"

namespace pelm {

using engine::SceneObject;

// The buttons have to be set before this runs. The callbacks don't: each is looked up at the
// click.
void UI_Activation_Panel::OnCreate() {
  OnClick(&btn_confirm->object(), [this](SceneObject&) {
    if (const auto callback = callback_confirm_) callback(input->GetText());  // a copy: it may set another
  });
  for (const auto& button : {btn_cancel, btn_cancel_bg}) {
    OnClick(&button->object(), [this](SceneObject&) {
      // Copied as for confirm, so that the function outlives a call of SetClickCancel from within
      // it.
      if (const auto callback = callback_cancel_) callback();
      OpenUI(false);
    });
  }
}

void UI_Activation_Panel::OpenUI(bool open) { object().SetActive(open); }

void UI_Activation_Panel::SetTitleTips(const std::string& title, const std::string& tips) {
  text_title->SetText(title);
  text_tips->SetText(tips);
}

void UI_Activation_Panel::Describe(engine::TypeOf<UI_Activation_Panel>& type) {
  type.Field<&UI_Activation_Panel::text_title>()
      .Field<&UI_Activation_Panel::text_tips>()
      .Field<&UI_Activation_Panel::btn_confirm>()
      .Field<&UI_Activation_Panel::btn_cancel>()
      .Field<&UI_Activation_Panel::btn_cancel_bg>()
      .Field<&UI_Activation_Panel::input>();
}

}  // namespace pelm

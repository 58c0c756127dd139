/*
 * Fills the template of a message box and turns clicks into the callbacks of the box it shows.
 * OnCreate connects the four buttons to OnButtonClick, Show takes a MessageBox and sets texts and
 * visible parts from it, and CloseUI closes the panel and hands the box back. A MessageBox that is
 * destroyed unanswered tells its waiter through GoneFunc.
 */
#include "script/boxes/ui_message_box_update.h"

#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/on_click.h"
#include "script/panels/panel_manager.h"

namespace pelm {

MessageBox::~MessageBox() {
  if (!is_answered && info.GoneFunc) engine::Guard("Who waited for a message box", info.GoneFunc);
}

void UI_MessageBox_Update::OnCreate() {
  // Show doesn't switch the close button or the title object on again.
  btn_close->SetActive(false);
  text_title_obj->SetActive(false);
  for (const auto& button : {btn_ok, btn_cancel, btn_close, btn_bg}) {
    OnClick(button.Get(), [this](const engine::SceneObject& clicked) { OnButtonClick(clicked); });
  }
}

// The box mustn't be null, as its info is read at once.
void UI_MessageBox_Update::Show(std::shared_ptr<MessageBox> box) {
  box_ = std::move(box);
  const UI_MessageBox_Info& info = box_->info;
  text_title->SetText(info.TitleText);
  text_content->SetText(info.ContentText);
  btn_ok->SetActive(info.OkBtnShow);
  btn_cancel->SetActive(info.CancelBtnShow);
  btn_bg->SetActive(info.BGBtnShow);
  text_btn_ok->SetText(info.OkBtnText.empty() ? StringConst::GetText(106) : info.OkBtnText);
  text_btn_cancel->SetText(info.CancelBtnText.empty() ? StringConst::GetText(107) : info.CancelBtnText);
  image_btn_icon_obj->SetActive(info.IsShowOkBtnIcon);
}

// Moving box_ out leaves it null, so Shown returns null and OnButtonClick ignores a late click.
std::shared_ptr<MessageBox> UI_MessageBox_Update::CloseUI() {
  PanelManager::ClosePanelUI(&object(), true);
  return std::move(box_);
}

void UI_MessageBox_Update::OnButtonClick(const engine::SceneObject& clicked) {
  if (!box_) return;
  const UI_MessageBox_Info& info = box_->info;
  // The action is copied because it may close the box, which can destroy the MessageBox and the
  // function stored in it during the call.
  const UI_MessageBox_Info::Action action = btn_ok == &clicked       ? info.OkFunc
                                            : btn_cancel == &clicked ? info.CancelFunc
                                            : btn_close == &clicked  ? info.CloseFunc
                                                                     : info.BGFunc;
  // A button without an action does nothing, and the box still counts as unanswered.
  if (!action) return;
  // Set before the call, or an action that closes the box would set off GoneFunc as well.
  box_->is_answered = true;
  action();
}

void UI_MessageBox_Update::Describe(engine::TypeOf<UI_MessageBox_Update>& type) {
  type.Field<&UI_MessageBox_Update::node_dialog>()
      .Field<&UI_MessageBox_Update::btn_bg>()
      .Field<&UI_MessageBox_Update::btn_close>()
      .Field<&UI_MessageBox_Update::btn_ok>()
      .Field<&UI_MessageBox_Update::btn_cancel>()
      .Field<&UI_MessageBox_Update::text_btn_ok>()
      .Field<&UI_MessageBox_Update::text_btn_cancel>()
      .Field<&UI_MessageBox_Update::image_btn_icon_obj>()
      .Field<&UI_MessageBox_Update::image_btn_icon>()
      .Field<&UI_MessageBox_Update::text_title_obj>()
      .Field<&UI_MessageBox_Update::text_title>()
      .Field<&UI_MessageBox_Update::text_content>();
}

}  // namespace pelm

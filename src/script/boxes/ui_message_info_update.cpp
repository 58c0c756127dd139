/*
 * Shows a notice that lasts as long as its animation. SetMessageInfoText switches it on and starts
 * the animation, and the icon methods show or hide its pictures. Update watches for the animation
 * to stop and then calls FinishEvent, which hides or destroys the notice as m_CompleteType says
 * and calls the function that was set for the end.
 */
#include "script/boxes/ui_message_info_update.h"

#include "assets/ui_config.h"
#include "engine/animation/clip_player.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "script/ui/ui_tools.h"

namespace pelm {

void UI_MessageInfo_Update::OnCreate() {
  object().SetLocalScale(engine::kOne);
  // The task and head pictures stay as the template has them until their setters are called.
  if (m_ImageIcon) m_ImageIcon->object().SetActive(false);
}

void UI_MessageInfo_Update::SetMessageInfoText(const std::string& text) {
  if (m_ani) m_ani->Rewind();
  // A notice that was hidden at its last end comes back here, so with Hide one object can show
  // many texts in turn.
  object().SetActive(true);
  if (m_Text) m_Text->SetText(text);
  if (m_Image_BG) m_Image_BG->object().SetLocalPosition(engine::kZero);
  if (m_ani) m_ani->Play();
}

// With id 5 the picture is switched on and gets sprite 5 of that type; with 0 it is switched off
// and keeps its old sprite.
static void ShowIcon(const engine::Ref<engine::Image>& icon, int type, int id) {
  if (!icon) return;
  icon->object().SetActive(id > 0);
  if (id > 0) UITools::SetImageSprite(icon.Get(), type, id);
}

void UI_MessageInfo_Update::SetMessageInfoIcon(int type, int id) { ShowIcon(m_ImageIcon, type, id); }
void UI_MessageInfo_Update::SetMessageTaskIcon(int type, int id) { ShowIcon(m_ImageTask, type, id); }
void UI_MessageInfo_Update::SetMessageHeadIcon(int id) { ShowIcon(m_ImageHead, int(UIConfigTypeEnum::Icon), id); }

void UI_MessageInfo_Update::Update() {
  // Without m_ani a notice doesn't end by itself, and FinishEvent has to be called from outside.
  if (m_ani && object().IsActive() && !m_ani->IsPlaying()) FinishEvent();
}

void UI_MessageInfo_Update::FinishEvent() {
  if (m_CompleteType == CompleteEventTypeEnum::Destory) object().Destroy();
  if (m_CompleteType == CompleteEventTypeEnum::Hide) object().SetActive(false);
  // Called after the hiding, so a function that shows the notice again isn't undone by it. The
  // local copy lets the function set another one through SetCompleteFunc while it runs.
  if (const engine::Callable function = m_CompleteFunc) function();
}

void UI_MessageInfo_Update::Describe(engine::TypeOf<UI_MessageInfo_Update>& type) {
  type.ForScripts()
      .Field<&UI_MessageInfo_Update::m_Image_BG>()
      .Field<&UI_MessageInfo_Update::m_Text>()
      .Field<&UI_MessageInfo_Update::m_ani>()
      .Field<&UI_MessageInfo_Update::m_ImageIcon>()
      .Field<&UI_MessageInfo_Update::m_ImageTask>()
      .Field<&UI_MessageInfo_Update::m_ImageHead>()
      .Field<&UI_MessageInfo_Update::m_Button>()
      .Field<&UI_MessageInfo_Update::m_CompleteType>()
      .Method<&UI_MessageInfo_Update::SetMessageInfoText>()
      .Method<&UI_MessageInfo_Update::SetMessageInfoIcon>()
      .Method<&UI_MessageInfo_Update::SetMessageTaskIcon>()
      .Method<&UI_MessageInfo_Update::SetMessageHeadIcon>()
      .Method("SetMessageButton", [](UI_MessageInfo_Update&, int, engine::Callable) {})  // there is nothing to press
      .Method<&UI_MessageInfo_Update::SetCompleteFunc>()
      .Method<&UI_MessageInfo_Update::FinishEvent>()
      .Method<&UI_MessageInfo_Update::Update>();
}

}  // namespace pelm

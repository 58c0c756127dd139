/*
 * Runs the privacy panel: an optional dialog first, then the pages of the privacy text. SetWin
 * must come first, since it stores the texts that the other methods read and connects all five
 * buttons to Clicked. Agreeing is reported to PrivacyResMgr and closes the panel; refusing leads
 * to a question and, if confirmed, ends the program.
 */
#include "launch/privacy/ui_privacy_res_panel_update.h"

#include <algorithm>

#include "config/log/debug_log.h"
#include "engine/base/frame_loop.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/on_click.h"
#include "script/boxes/question.h"
#include "script/panels/panel_manager.h"

namespace pelm {

static void Write(engine::Text* label, const std::string& text) {
  // An empty text keeps what the template has.
  if (label && !text.empty()) label->SetText(text);
}

void UI_PrivacyRes_Panel_Update::SetWin(PrivacyResMgr::PrivacyCfg texts) {
  texts_ = std::move(texts);
  if (texts_.blackBGAlpha >= 0) {
    // Scales 0 to 255 down to 0 to 1: 128 gives about 0.5, and 300 is capped to 1.
    m_Image_BlackBG->SetColor({0, 0, 0, static_cast<float>(std::min(texts_.blackBGAlpha, 255)) / 255});
  }
  if (!texts_.dialogTitle.empty()) m_Dialog_Title_Root->SetActive(true);
  Write(m_Dialog_Title.Get(), texts_.dialogTitle);
  Write(m_Dialog_Content.Get(), texts_.dialogContent);
  Write(m_Privacy_Title.Get(), texts_.privacyTitle);

  // strOk labels two buttons, the dialog's second and the first of the pages, because both of them
  // mean agreement.
  const std::pair<Part, std::string> buttons[] = {{m_Dialog_Btn_1, texts_.dialogBtn1Str},
                                                  {m_Dialog_Btn_2, texts_.strOk},
                                                  {m_Privacy_Btn_1, texts_.strOk},
                                                  {m_Privacy_Btn_2, texts_.strRefuse},
                                                  {m_Privacy_Btn_3, texts_.strNext}};
  for (const auto& [button, label] : buttons) {
    Write(button->GetBelow<engine::Text>(true), label);
    OnClick(button.Get(), [this](const engine::SceneObject& clicked) { Clicked(clicked); });
  }
  // Without a dialog text the pages show at once.
  ShowPages(texts_.dialogContent.empty());
  // An empty first page discards all the pages, even if later ones have text. The template's own
  // content then stays.
  if (!texts_.privacyContent.empty() && texts_.privacyContent[0].empty()) texts_.privacyContent.clear();
  if (!texts_.privacyContent.empty()) ShowPage(0);
}

void UI_PrivacyRes_Panel_Update::ShowPages(bool shown) {
  m_Node_Privacy->SetActive(shown);
  m_Node_Dialog->SetActive(!shown);
}

/// After the last page comes the first one again.
void UI_PrivacyRes_Panel_Update::ShowPage(size_t page) {
  const auto& pages = texts_.privacyContent;
  // With three pages, the click on the last one asks for page 3, which is out of range and becomes
  // 0.
  page_ = page < pages.size() ? page : 0;
  if (pages.size() == 1) m_Privacy_Btn_3->SetActive(false);
  auto* label = m_Privacy_Btn_3->GetBelow<engine::Text>(true);
  // Pages in between keep the label they find. Of three pages, the first sets strNext, the second
  // leaves it, and the third sets strFirst.
  if (label && page_ == 0)
    label->SetText(texts_.strNext);
  else if (label && page_ + 1 == pages.size())
    label->SetText(texts_.strFirst);
  // A click on the button gets here even when there are no pages.
  if (pages.empty()) return;
  m_Privacy_Content->SetText(pages[page_]);
  // Undoes the scrolling, or the new page would open at the place where the last one was left.
  m_Privacy_Content_rt->SetAnchoredPosition({0, 0});
}

void UI_PrivacyRes_Panel_Update::Clicked(const engine::SceneObject& clicked) {
  DebugLog::LogFormat("ButtonFunc:{0}", clicked.name);
  // Buttons are told apart by identity, so their names serve only the log.
  if (m_Dialog_Btn_1 == &clicked) {
    ShowPages(true);
  } else if (m_Dialog_Btn_2 == &clicked || m_Privacy_Btn_1 == &clicked) {
    // The agreement is stored before the panel goes away.
    PrivacyResMgr::PrivacyOk();
    CloseUI();
  } else if (m_Privacy_Btn_3 == &clicked) {
    ShowPage(page_ + 1);
  } else if (m_Privacy_Btn_2 == &clicked) {
    // Needs a routine of its own, since it waits for the player's answer.
    StartRoutine(Refuse());
  }
}

engine::Routine UI_PrivacyRes_Panel_Update::Refuse() {
  UI_MessageBox_Info question;
  question.ContentText = texts_.strRefuseMsg;
  const Answer answer = co_await Ask(std::move(question));
  // Any other answer leaves the panel open, and the player can choose again.
  if (answer != Answer::Ok) co_return;
  CloseUI();
  // Nothing was stored, so the next start asks again.
  engine::The<engine::FrameLoop>().Quit();
}

void UI_PrivacyRes_Panel_Update::CloseUI() { PanelManager::ClosePanelUI(&object(), true); }

void UI_PrivacyRes_Panel_Update::Describe(engine::TypeOf<UI_PrivacyRes_Panel_Update>& type) {
  using Self = UI_PrivacyRes_Panel_Update;
  type.Field<&Self::m_Image_BlackBG>()
      .Field<&Self::m_Node_Privacy>()
      .Field<&Self::m_Privacy_Title>()
      .Field<&Self::m_Privacy_Content>()
      .Field<&Self::m_Privacy_Content_rt>()
      .Field<&Self::m_Privacy_Btn_1>()
      .Field<&Self::m_Privacy_Btn_2>()
      .Field<&Self::m_Privacy_Btn_3>()
      .Field<&Self::m_Node_Dialog>()
      .Field<&Self::m_Dialog_Title_Root>()
      .Field<&Self::m_Dialog_Title>()
      .Field<&Self::m_Dialog_Content>()
      .Field<&Self::m_Dialog_Btn_1>()
      .Field<&Self::m_Dialog_Btn_2>();
}

}  // namespace pelm

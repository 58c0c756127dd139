/*
 * Fills the notice window and handles its button and links. ShowByNoticeInfo completes what the
 * caller left empty from the notice and passes it to ShowByCustom, which sets the title, the
 * content and the button. ShowContent puts the content into a single text or, if the template has
 * a list, into one item for each paragraph. Links inside the text open by OpenLink in both cases.
 */
#include "update/notice/ui_login_notice_panel_update.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/device/device.h"
#include "engine/ui/controls/button.h"
#include "script/behaviour/on_click.h"
#include "text/text_pic.h"
#include "ui/lists/ui_diff_size_warp_content.h"

namespace pelm {

using engine::The;

static void OpenLink(const std::string& link) { The<engine::Device>().OpenAddress(link); }

// Kept in links_, which OnDisable ends, so that opening the window again doesn't add a second
// handler.
void UI_LoginNotice_Panel_Update::OnEnable() { links_ = m_TextContent->onHrefClick.Subscribe(OpenLink); }

/// A line that begins with a bar begins a paragraph.
static std::vector<std::string> Paragraphs(const std::string& content) {
  constexpr std::string_view kBar = "\n|";
  std::vector<std::string> paragraphs;
  for (size_t start = 0; start <= content.size();) {
    // Without another bar this is the end of the content. "A\n|B\nC" gives "A" and "B\nC": a plain
    // line break stays inside its paragraph. Empty paragraphs are dropped, so an empty content
    // gives none.
    const size_t end = std::min(content.find(kBar, start), content.size());
    if (end > start) paragraphs.push_back(content.substr(start, end - start));
    start = end + kBar.size();
  }
  return paragraphs;
}

void UI_LoginNotice_Panel_Update::ShowContent(const std::string& content) {
  // With a list this text is hidden and serves as a ruler for the items.
  m_TextContent->object().SetActive(!m_ContentWarp);
  if (!m_ContentWarp) return m_TextContent->SetText(content);
  const auto paragraphs = Paragraphs(content);
  // Takes its own copy of the paragraphs, since the list calls it after this method has returned
  // too. The index is the one given to AddItem below.
  m_ContentWarp->onInitializeItem = [paragraphs](const engine::SceneObject& item, int index) {
    item.Get<engine::Text>()->SetText(paragraphs[index]);
    if (auto* text = item.Get<TextPic>()) {
      text->onHrefClick.RemoveAll();  // the list uses its items again
      text->onHrefClick.Add(OpenLink);
    }
  };
  m_ContentWarp->ClearItems();
  for (size_t i = 0; i < paragraphs.size(); ++i) {
    m_TextContent->SetText(paragraphs[i]);  // it only measures
    m_ContentWarp->AddItem(static_cast<int>(i), {m_TextContent->area().Size().x, m_TextContent->PreferredHeight()});
  }
}

void UI_LoginNotice_Panel_Update::ShowByNoticeInfo(const NoticeInfo& notice, NoticeManager::Action action,
                                                   std::string buttonText, std::string buttonLink) {
  // The client's texts go together: for a forced update that uses them, even a text from the
  // caller is replaced.
  if (buttonText.empty() || notice.UsesClientTexts()) buttonText = notice.ButtonText();
  if (buttonLink.empty()) buttonLink = notice.url;
  ShowByCustom(notice.Title(), notice.Content(), buttonText, buttonLink, std::move(action), notice.skip);
}

void UI_LoginNotice_Panel_Update::ShowByCustom(const std::string& title, const std::string& content,
                                               const std::string& buttonText, const std::string& buttonLink,
                                               NoticeManager::Action action, bool skip) {
  m_TextTitle->SetText(title);
  ShowContent(content);
  m_TextBtn->SetText(buttonText);
  m_ButtonGoto->object().SetActive(!buttonText.empty());
  // The action goes first, then the window closes if `skip` is set. The link is only opened when
  // there is no action, so a caller that gives one has to open it itself.
  OnClick(&m_ButtonGoto->object(), [=](engine::SceneObject& button) {
    if (action) action(&button);
    if (skip) NoticeManager::Instance().CloseNoticeUI();
    if (!action && !buttonLink.empty()) The<engine::Device>().OpenAddress(buttonLink);
  });
}

void UI_LoginNotice_Panel_Update::Describe(engine::TypeOf<UI_LoginNotice_Panel_Update>& type) {
  // The list is the one part that ShowContent can do without; the others are used unchecked.
  type.Field<&UI_LoginNotice_Panel_Update::m_TextTitle>()
      .Field<&UI_LoginNotice_Panel_Update::m_TextContent>()
      .Field<&UI_LoginNotice_Panel_Update::m_ContentWarp>()
      .Field<&UI_LoginNotice_Panel_Update::m_TextBtn>()
      .Field<&UI_LoginNotice_Panel_Update::m_ButtonGoto>();
}

}  // namespace pelm

#pragma once

#include <string>

#include "engine/event/event.h"
#include "engine/object/behaviour.h"
#include "update/notice/notice_manager.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace pelm {

class TextPic;
class UIDiffSizeWarpContent;

/// The window of a notice: a title, a text with links in it, and a button. On the root of its template, which names its
/// parts; if it has a list, that shows the text in paragraphs. The NoticeManager opens it.
class UI_LoginNotice_Panel_Update : public engine::Behaviour {
 public:
  /// An empty text or link is the notice's own.
  void ShowByNoticeInfo(const NoticeInfo& notice, NoticeManager::Action action, std::string buttonText,
                        std::string buttonLink);
  /// The button is there if it has a text. Without an action it opens its link; with `skip` it also closes the window.
  void ShowByCustom(const std::string& title, const std::string& content, const std::string& buttonText,
                    const std::string& buttonLink, NoticeManager::Action action, bool skip);

  static void Describe(engine::TypeOf<UI_LoginNotice_Panel_Update>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { links_.End(); }

  void ShowContent(const std::string& content);

  engine::Ref<engine::Text> m_TextTitle, m_TextBtn;
  engine::Ref<TextPic> m_TextContent;
  engine::Ref<UIDiffSizeWarpContent> m_ContentWarp;
  engine::Ref<engine::Button> m_ButtonGoto;

  engine::Subscription links_;
};

}  // namespace pelm

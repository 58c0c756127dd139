#pragma once

#include <functional>
#include <map>
#include <string>

#include "config/servers/json_config_base.h"
#include "engine/routine/routine.h"
#include "script/panels/owned_panel.h"
#include "update/notice/notice_info.h"

namespace pelm {

class UI_LoginNotice_Panel_Update;

/// notice.json of a server group: what its operators want the players to know. One notice of each type counts.
class NoticeManager : public JsonConfigBase {
 public:
  const char* FileName() const override { return "notice.json"; }

  static NoticeManager& Instance();

  bool CheckNoticeExist(NoticeInfoType type) const;  // and is to be shown
  bool HasButtonText(NoticeInfoType type) const;     // a panel shows no button without one

  /// Gets the pressed button; null if it was that of a message box.
  using Action = std::function<void(engine::SceneObject* button)>;
  /// False if it isn't shown: some only come once a day, unless they are forced. An empty text or link is the notice's.
  bool ShowNoticeUI(NoticeInfoType type, Action action, const std::string& buttonText = "",
                    const std::string& buttonLink = "", bool force = false);
  /// The same for a routine that waits until the player has read it. One that isn't shown, or goes away, counts as
  /// read.
  engine::Routine Confirm(NoticeInfoType type, std::string buttonText, std::string buttonLink);
  /// Any other texts, in the same panel.
  void ShowNoticeUICustom(const std::string& title, const std::string& content, const std::string& buttonText,
                          const std::string& buttonLink, Action action, bool skip);
  void CloseNoticeUI();

  static void ClearNoticeVersion();  // all are new again

 private:
  void Parse(const engine::Json& document) override;
  bool IsDue(const NoticeInfo& notice, bool force) const;
  bool ShowBox(const NoticeInfo& notice, const Action& action, const std::string& link);
  /// In the one that is open, if there is one.
  void ShowPanel(bool is_local, std::function<void(UI_LoginNotice_Panel_Update& panel)> show);

  std::map<NoticeInfoType, NoticeInfo> notices_;
  std::map<NoticeInfoType, bool> is_shown_;
  OwnedPanel local_panel_{"UIPrefab/UI_ServerNotice_Panel", true}, panel_{"UI_ServerNotice2_Panel"};
};

}  // namespace pelm

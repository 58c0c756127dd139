/*
 * Keeps one notice of each type, decides whether it is due, and shows it in a message box or a
 * panel. Parse fills notices_ and is_shown_ together. ShowNoticeUI looks a notice up there, asks
 * IsDue, which reads and updates what is stored for the player, and hands it to ShowBox or
 * ShowPanel. Confirm wraps that for routines. Two panels exist, and ShowPanel chooses between
 * them.
 */
#include "update/notice/notice_manager.h"

#include "assets/resource_manager.h"
#include "config/data/json_reading.h"
#include "config/data/player_prefs_x.h"
#include "config/log/debug_log.h"
#include "config/texts/string_const.h"
#include "engine/data/json.h"
#include "script/boxes/ui_message_box_manager.h"
#include "update/notice/ui_login_notice_panel_update.h"

namespace pelm {

// Holds a list with one entry for each type, as IsNew writes it.
static constexpr const char* kVersions = "NoticePrefsKey";
// One key for all types, so they share the day.
static constexpr const char* kDay = "LoginNoticeDataTimeTick";  // on which one that comes once a day was shown

NoticeManager& NoticeManager::Instance() { return engine::The<NoticeManager>(); }

// Collects into locals and moves them over at the end, so an entry that throws leaves the earlier
// notices as they were. A null document empties both maps.
void NoticeManager::Parse(const engine::Json& document) {
  std::map<NoticeInfoType, NoticeInfo> notices;
  std::map<NoticeInfoType, bool> is_shown;
  if (document.is_null()) DebugLog::LogErrorFormat("Notice Parse Error:base node is not list");
  for (const engine::Json& entry : document.is_null() ? std::vector<engine::Json>() : ToList(document)) {
    if (entry.is_null()) continue;
    NoticeInfo notice(entry);
    // Copied out, since the notice is moved from below while its type is still needed.
    const NoticeInfoType type = notice.type;
    // With two entries of a type the first gives the texts, but either can switch it on: show 0
    // and then show 1 makes the first one shown.
    is_shown[type] = is_shown[type] || notice.show;
    if (!notices.emplace(type, std::move(notice)).second) {
      DebugLog::LogErrorFormat("ShowNoticeUI Error: Notice Type [{0}] is exist!", type);
    }
  }
  notices_ = std::move(notices);
  is_shown_ = std::move(is_shown);
}

// The type comes from a number in the file by a plain cast, so the maps can hold ones outside the
// enum. An unreadable type is 0, which is None and never counts.
bool NoticeManager::CheckNoticeExist(NoticeInfoType type) const {
  const auto shown = is_shown_.find(type);
  return type > NoticeInfoType::None && type < NoticeInfoType::Num && shown != is_shown_.end() && shown->second;
}

bool NoticeManager::HasButtonText(NoticeInfoType type) const {
  const auto notice = notices_.find(type);
  return notice != notices_.end() && !notice->second.ButtonText().empty();
}

// ---- Which are shown.

namespace {

/// The version of a type that the player has seen.
struct NoticeVersion {
  int type = 0;
  std::string version;

  static void Describe(engine::TypeOf<NoticeVersion>& type) {
    type.Lenient().Field<&NoticeVersion::type>().Field<&NoticeVersion::version>();
  }
};

std::vector<NoticeVersion> SeenVersions() {
  std::vector<NoticeVersion> versions;
  // Assigned after the whole read, so a read that throws leaves the list empty.
  engine::Guard(kVersions,
                [&] { versions = PlayerPrefsX::Get<std::vector<NoticeVersion>>(kVersions).value_or(versions); });
  return versions;
}

/// And remembers it then.
bool IsNew(const NoticeInfo& notice) {
  // Without a version nothing is stored, and only the day decides.
  if (notice.noticeversion.empty()) return false;
  std::vector<NoticeVersion> versions = SeenVersions();
  const int type = static_cast<int>(notice.type);
  auto seen = std::ranges::find(versions, type, &NoticeVersion::type);
  if (seen != versions.end() && IsNoticeSeen(notice.noticeversion, seen->version)) return false;
  // Inserting can move the list's memory, so the iterator has to be taken from the insert.
  if (seen == versions.end()) seen = versions.insert(seen, {type});
  seen->version = notice.noticeversion;
  PlayerPrefsX::Set(kVersions, versions);
  return true;
}

}  // namespace

// The day stays stored, so a notice without a version still waits for the next one.
void NoticeManager::ClearNoticeVersion() { PlayerPrefsX::DeleteKey(kVersions); }

// A version not seen before is due even on a day that already had its notice. If "1.0.1" was seen
// and "1.0.2" comes, it is shown at once, and "1.0.2" is remembered.
bool NoticeManager::IsDue(const NoticeInfo& notice, bool force) const {
  if (!notice.onceoneday) return true;
  // Asked before `force` is looked at, because it also stores the version: a forced notice counts
  // as seen. The day is left alone then.
  const bool is_new = IsNew(notice);
  if (force) return true;
  if (!is_new && !PlayerPrefsX::ChecIsNewDayByKey(kDay)) return false;
  PlayerPrefsX::SaveNowTickByKey(kDay);
  return true;
}

// ---- Showing them.

bool NoticeManager::ShowNoticeUI(NoticeInfoType type, Action action, const std::string& buttonText,
                                 const std::string& buttonLink, bool force) {
  const auto known = notices_.find(type);
  if (known == notices_.end()) {
    DebugLog::LogErrorFormat("ShowNoticeUI Error: can't find _eNoticeType[{0}]", type);
    return false;
  }
  const NoticeInfo& notice = known->second;
  // This writes to the player's storage, so a second call for the same notice can answer
  // differently.
  if (!IsDue(notice, force)) return false;

  // These two types have a template that doesn't wait for ResourceLoadOk. The others need it: a
  // login notice that comes before goes into a message box, whatever its own setting.
  const bool is_local = type == NoticeInfoType::CloseServerNotice || type == NoticeInfoType::ForceUpdateNotice;
  const bool has_template = is_local || ResourceManager::GetInst().ResourceLoadOk;
  if (notice.messagebox || !has_template) return ShowBox(notice, action, buttonLink);
  // The capture copies the notice itself, not the reference, so the panel doesn't depend on
  // notices_, which Parse replaces.
  ShowPanel(is_local, [=](UI_LoginNotice_Panel_Update& panel) {
    panel.ShowByNoticeInfo(notice, action, buttonText, buttonLink);
  });
  return true;
}

engine::Routine NoticeManager::Confirm(NoticeInfoType type, std::string buttonText, std::string buttonLink) {
  // Shared with the action. If the notice isn't shown, the action is gone when ShowNoticeUI
  // returns, the count is 1, and the loop below ends without waiting.
  const auto was_read = std::make_shared<bool>(false);
  ShowNoticeUI(
      type, [was_read](engine::SceneObject*) { *was_read = true; }, buttonText, buttonLink);
  // The notice holds it too. When only we are left, there is nothing to press any more.
  while (!*was_read && was_read.use_count() > 1) co_await engine::NextFrame();
  // The button closes the panel itself only if the notice has `skip`.
  CloseNoticeUI();
}

/// The client's own text about a download has its size in it, which comes as the link.
bool NoticeManager::ShowBox(const NoticeInfo& notice, const Action& action, const std::string& link) {
  const bool is_download = notice.type == NoticeInfoType::UpdateNotice && !notice.stringconst;
  const std::string text = is_download ? StringConst::GetText(301) : notice.Content();
  char* end = nullptr;
  // "12.5" is read to its end and goes in as a number, so a number format in the text applies.
  // "12.5 MB" stops at the blank and stays text. An empty link also ends at once, hence the
  // separate test for it.
  const double number = std::strtod(link.c_str(), &end);
  const bool is_number = !link.empty() && *end == '\0';
  return UI_MessageBox_Manager::GetInst().ShowMessageBox_OK(
      {.ContentText = is_number ? engine::Format(text, number) : engine::Format(text, link),
       .OkFunc =
           [action] {
             UI_MessageBox_Manager::GetInst().CloseUI();  // first, as the action may show the next one
             if (action) action(nullptr);
           },
       .IsShowOkBtnIcon = false});
}

void NoticeManager::ShowNoticeUICustom(const std::string& title, const std::string& content,
                                       const std::string& buttonText, const std::string& buttonLink, Action action,
                                       bool skip) {
  // Asks for the local template, so these texts can be shown before the resources are loaded.
  ShowPanel(true, [=](UI_LoginNotice_Panel_Update& panel) {
    panel.ShowByCustom(title, content, buttonText, buttonLink, action, skip);
  });
}

void NoticeManager::ShowPanel(bool is_local, std::function<void(UI_LoginNotice_Panel_Update& panel)> show) {
  // An open panel is used again, so that two don't lie over each other: a notice that prefers the
  // local one still goes into panel_ if only that is open.
  const bool uses_local = local_panel_.Get() || (is_local && !panel_.Get());
  (uses_local ? local_panel_ : panel_).Show([show](const engine::SceneObject& object) {
    if (auto* panel = object.Get<UI_LoginNotice_Panel_Update>()) show(*panel);
  });
}

void NoticeManager::CloseNoticeUI() {
  // Either may have been used, and callers don't know which.
  for (OwnedPanel* panel : {&local_panel_, &panel_}) panel->Close(true);
}

}  // namespace pelm

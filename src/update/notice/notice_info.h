#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/data/json_forward.h"

namespace pelm {

enum class NoticeInfoType { None, CloseServerNotice, UpdateNotice, LoginNotice, ForceUpdateNotice, Num };

/// A notice that the operators of a server group publish:
///
///     { "type": 3, "show": 1, "title": "Welcome", "content": "The harbour is open.", "btntext": "Ahoy",
///       "multilingual": { "German": { "title": "Willkommen" } } }
class NoticeInfo {
 public:
  explicit NoticeInfo(const engine::Json& entry);  // throws BadValue; what is missing is 0 or empty

  NoticeInfoType type;
  bool show;                  // else it is only kept ready
  bool skip;                  // its button also closes it
  bool onceoneday;            // at most, unless it has a new version
  bool messagebox;            // in place of a panel
  bool stringconst;           // the texts are its own, also where the client has some for that type
  std::string url;            // where its button leads
  std::string noticeversion;  // "1.0.2"; "0.0.0" is new each time

  /// The client has texts of its own for a forced update.
  bool UsesClientTexts() const { return type == NoticeInfoType::ForceUpdateNotice && !stringconst; }
  // The client's, or else the notice's: in the player's language, if it has them.
  std::string Title() const;
  std::string Content() const;
  std::string ButtonText() const;

 private:
  struct Texts {
    std::optional<std::string> title, content, btntext;
  };
  static Texts ReadTexts(const engine::Json& entry);
  std::string Find(std::optional<std::string> Texts::*text) const;

  Texts texts_;
  std::map<std::string, Texts> languages_;
};

/// Whether a version was seen already. What is no number counts as 0.
bool IsNoticeSeen(const std::string& version, const std::string& seen);

}  // namespace pelm

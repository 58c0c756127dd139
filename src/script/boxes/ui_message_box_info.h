#pragma once

#include <functional>
#include <string>

namespace pelm {

/// What a message box shows, and what it calls for each answer. No answer closes the box by itself: these functions
/// call CloseUI of the UI_MessageBox_Manager.
struct UI_MessageBox_Info {
  using Action = std::function<void()>;

  std::string TitleText, ContentText;
  Action OkFunc, CancelFunc, CloseFunc, BGFunc;
  bool CancelBtnShow = true;
  std::string OkBtnText, CancelBtnText;  // empty: the usual words
  bool IsShowOkBtnIcon = true;
  bool NeedUnique = true;  // isn't shown while there is another one with its text

  Action GoneFunc;  // the box went away without an answer

  bool OkBtnShow = true, BGBtnShow = false;  // the last is as large as the screen
};

}  // namespace pelm

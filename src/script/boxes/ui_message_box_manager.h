#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/type/ref.h"
#include "script/boxes/ui_message_box_info.h"

namespace pelm {

struct MessageBox;
class UI_MessageBox_Update;

/// The client's one dialog, which also works before any content is loaded:
///
///     UI_MessageBox_Manager::GetInst().ShowMessageBox_OK({.ContentText = text, .OkFunc = TryAgain});
///
/// A new box takes the place of the one on screen, which comes back when the new one is closed. These return false if
/// there is no new box: there is one with that text already, or it can't be shown.
class UI_MessageBox_Manager {
 public:
  static UI_MessageBox_Manager& GetInst();

  bool ShowMessageBox_OKCancel(UI_MessageBox_Info box);
  bool ShowMessageBox_OK(UI_MessageBox_Info box);
  bool ShowMessageBox_Tips(std::string contentText, UI_MessageBox_Info::Action bgFunc);  // a press anywhere answers

  void CloseUI();                              // the box on screen
  void Close(const std::string& contentText);  // the box with this text, also if it waits to come back
  void ClearAll();                             // also those that would come back

 private:
  bool IsOnScreen(const std::string& text) const;
  bool HasText(const std::string& text) const;
  bool Show(std::shared_ptr<MessageBox> box);
  std::shared_ptr<MessageBox> TakeFromScreen();

  engine::Ref<UI_MessageBox_Update> panel_;
  std::vector<std::shared_ptr<MessageBox>> saved_;  // the next to come back is the last
};

}  // namespace pelm

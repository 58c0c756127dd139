#pragma once

namespace pelm {

/// Fades the screen out and in. It can't do so yet.
class UI_FadeInOut_Manager {
 public:
  static bool IsExist() { return false; }
  static UI_FadeInOut_Manager& GetInst();
  void CloseUI() {}
};

}  // namespace pelm

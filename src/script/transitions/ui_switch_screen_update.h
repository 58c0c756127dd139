#pragma once

namespace pelm {

/// Shows the last picture of one screen while the next one gets ready. It can't do so yet.
class UI_SwitchScreen_Update {
 public:
  static void ReleaseAll() {}
};

}  // namespace pelm

#pragma once

namespace pelm {

/// The picture that suits this machine. Nothing chooses one yet.
class DeviceTool {
 public:
  static void KeepResolution() {}  // puts the chosen size back if the display has lost it
};

}  // namespace pelm

#pragma once

#include <string>

namespace pelm {

/// Brings the client's resources up to date. It can't do so yet.
class ResourceUpdateModule {
 public:
  static ResourceUpdateModule* GetInst() { return nullptr; }  // none but while there is an update

  void ReleaseModule() {}  // the game has begun

  // The pictures that change while it downloads, and the buttons over them.
  void SetLoadingImageState(int /*buttons*/, const std::string& /*link_1*/, const std::string& /*link_2*/,
                            int /*seconds*/) {}
  void StartPlayLoadingImage(bool /*keepTimer*/) {}
};

}  // namespace pelm

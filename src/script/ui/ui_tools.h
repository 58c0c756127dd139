#pragma once

#include <string>

namespace engine {
class Image;
}

namespace pelm {

/// What scripts do with the parts of a panel. So far it can only show pictures of the package.
class UITools {
 public:
  /// Shows a picture file of the package. False, with a line in the log, if it can't be read.
  static bool SetImageOverrideSpriteByLocalPath(engine::Image& image, const std::string& path);
};

}  // namespace pelm

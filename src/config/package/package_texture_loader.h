#pragma once

#include <memory>
#include <string>

#include "engine/material/texture.h"

namespace engine {
class Image;
}

namespace pelm {

/// Reads pictures that lie in the package as they are, outside of any asset bundle.
class PackageTextureLoader {
 public:
  /// A PNG or JPEG file, by its path within the package. Throws std::runtime_error if it can't be read.
  static std::shared_ptr<engine::Texture> LoadBundleTexture(std::string path);
  /// False, with a line in the log, if it can't be read.
  static bool Show(engine::Image& image, const std::string& path);
};

}  // namespace pelm

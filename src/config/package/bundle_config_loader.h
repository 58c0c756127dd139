#pragma once

#include <optional>
#include <string>

#include "config/data/json_manager.h"

namespace pelm {

/// Reads the settings that came with the package: JSON files beside its resources.
class BundleConfigLoader {
 public:
  /// Empty if the file just says null. Throws if it can't be read or deciphered.
  template <class T>
  static std::optional<T> LoadBundleConfig(const std::string& file) {
    return JsonManager::Deserialize<T>(ReadText(file));
  }

 private:
  static std::string ReadText(const std::string& file);
};

}  // namespace pelm

#pragma once

#include <memory>
#include <optional>
#include <string>

namespace engine {
class Bundle;
}

namespace pelm {

/// Reads files of the package at once. What can't be read is empty, with an error in the log.
class StreamingAssetsLoader {
 public:
  static std::optional<std::string> WebRequestLoadSync(const std::string& path);
  /// An enciphered text is deciphered with the client's key for files; throws std::runtime_error if it can't be.
  static std::optional<std::string> LoadString(const std::string& path, bool isEncrypted);
  /// A bundle whose file was changed with a key, see XORFileStream. Throws std::runtime_error if it isn't one.
  static std::shared_ptr<engine::Bundle> LoadXORBundle(const std::string& path, int key);
};

}  // namespace pelm

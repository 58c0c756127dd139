#pragma once

#include <memory>
#include <string>

namespace engine {
class Bundle;
}

namespace pelm {

class ClientConfig;

/// How a package keeps its asset bundles: under which names, and how they are enciphered. What loads them and what
/// packs them both ask here. Bundles that were downloaded are plain.
class BundleCipher {
 public:
  explicit BundleCipher(const ClientConfig& settings) : settings_(settings) {}

  /// The name of the file in which this client's package has a bundle. Throws std::runtime_error if it has none.
  std::string NameOf(const std::string& bundle) const;
  /// Throws std::runtime_error if it is no bundle.
  std::shared_ptr<engine::Bundle> Open(const std::string& path) const;

  // For a package that is being made.
  bool HidesNames() const;  // then the package needs a list of them
  std::string NewNameFor(const std::string& bundle) const;
  void Encipher(std::string& bytes) const;

 private:
  const ClientConfig& settings_;
};

}  // namespace pelm

#pragma once

#include <string>

#include "config/client/client_config.h"

namespace pelm {

/// How a package keeps its lists and settings: as they are, or enciphered and under other names. Whoever reads a
/// package asks here, and so does whoever writes one.
class PackageCipher {
 public:
  PackageCipher();  // of the package that this client has
  explicit PackageCipher(const ClientConfig& settings) : settings_(settings) {}

  static constexpr const char* kBundleNames = "ABDESNameDict.json";  // says which file is which asset bundle

  bool IsOn() const;
  bool Covers(const std::string& file) const;  // some files stay as they are
  /// The name under which a file lies in the package: "extra.json", or what stands for it.
  std::string NameOf(const std::string& file) const;

  // These throw std::runtime_error if the keys or the text are damaged.
  std::string Encipher(const std::string& text) const;
  std::string Decipher(const std::string& text) const;

 private:
  const ClientConfig& settings_;
};

}  // namespace pelm

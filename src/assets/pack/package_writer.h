#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json_forward.h"

namespace pelm {

struct BundleSource;
class ClientConfig;

/// Writes a package, in the form that its settings ask for: enciphered, or as it is.
class PackageWriter {
 public:
  PackageWriter(std::string folder, const engine::Json& settings);

  void AddFiles(const std::string& source) const;  // what the package's sources hold as it is
  void AddServerFiles(const std::string& source) const;
  void AddBundles(const std::vector<BundleSource>& bundles) const;  // with their lists

 private:
  void AddText(const std::string& folder, const std::string& name, const std::string& text) const;

  const std::string folder_, platform_;
  std::shared_ptr<ClientConfig> settings_;
};

}  // namespace pelm

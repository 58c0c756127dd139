#pragma once

#include <string>
#include <vector>

#include "config/servers/json_config_base.h"

namespace pelm {

/// Builds of the client: "org.example.client" stands for all of that application, "org.example.client@120" for the one
/// with this version code.
struct BuildList {
  std::vector<std::string> packages;
  bool HasPackage(const std::string& build) const;
};

/// package.json: gives builds a number, by which they find their group of servers.
///
///     [{ "id": 1, "name": "demo", "packages": ["org.example.client", "org.example.client@120"] }]
class PackageConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "package.json"; }

  struct Group : BuildList {
    int id = 0;
    std::string name;
  };

  void Clear() { groups_.clear(); }
  /// The group of the running build of an application. One that names its version code goes before all others.
  const Group* FindPackage(const std::string& application) const;

 private:
  void Parse(const engine::Json& document) override;

  std::vector<Group> groups_;
};

/// package_config.json: says which ProductConfig a build gets.
///
///     [{ "surl": "https://content.example.com/product.json", "ids": ["org.example.client"] }]
class EnhancedPackageConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "package_config.json"; }

  struct ProductUrlGroup : BuildList {
    std::string productUrl;
  };

  static EnhancedPackageConfig& Instance();

  /// The entry of the running build, found as above.
  const ProductUrlGroup* FindProductPackage() const;

 private:
  void Parse(const engine::Json& document) override;

  std::vector<ProductUrlGroup> groups_;
};

}  // namespace pelm

/*
 * Finds the entry of the running build in two lists, one of package groups and one of product
 * URLs. Both kinds of entry derive from BuildList, so FindBuild serves both. Each Parse replaces
 * its list as a whole at the end, which makes pointers found earlier invalid.
 */
#include "config/servers/package_config.h"

#include <algorithm>

#include "config/data/json_reading.h"
#include "engine/base/service.h"
#include "engine/data/json.h"
#include "engine/device/device.h"

namespace pelm {

using engine::Json;
using engine::The;

bool BuildList::HasPackage(const std::string& build) const {
  return std::ranges::find(packages, build) != packages.end();
}

template <class Group>
static const Group* FindBuild(const std::vector<Group>& groups, const std::string& application) {
  const std::string version_code = std::to_string(The<engine::Device>().version_code);
  // The exact build is sought in all groups before the bare name is tried. With version code 120,
  // a group listing "org.example.client@120" wins over an earlier one that lists
  // "org.example.client".
  for (const std::string& build : {application + "@" + version_code, application}) {
    const auto found = std::ranges::find_if(groups, [&](const Group& group) { return group.HasPackage(build); });
    if (found != groups.end()) return &*found;
  }
  return nullptr;
}

const PackageConfig::Group* PackageConfig::FindPackage(const std::string& application) const {
  return FindBuild(groups_, application);
}

void PackageConfig::Parse(const Json& document) {
  std::vector<Group> groups;
  for (const Json& entry : ToList(document)) {
    groups.push_back(
        {{WrittenList(Member(entry, "packages"))}, ToInt(Member(entry, "id")), Written(MemberIfAny(entry, "name"))});
  }
  groups_ = std::move(groups);
}

EnhancedPackageConfig& EnhancedPackageConfig::Instance() { return The<EnhancedPackageConfig>(); }

const EnhancedPackageConfig::ProductUrlGroup* EnhancedPackageConfig::FindProductPackage() const {
  return FindBuild(groups_, The<engine::Device>().application);
}

void EnhancedPackageConfig::Parse(const Json& document) {
  std::vector<ProductUrlGroup> groups;
  for (const Json& entry : ToList(document)) {
    // An entry without a "surl" is passed over before its ids are read, so a build listed there
    // can still match a later entry.
    if (ToObject(entry).contains("surl"))
      groups.push_back({{WrittenList(Member(entry, "ids"))}, Written(entry["surl"])});
  }
  groups_ = std::move(groups);
}

}  // namespace pelm

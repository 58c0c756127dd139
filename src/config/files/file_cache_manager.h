#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/type/object.h"

namespace pelm {

/// Small text files that scripts keep from run to run, by folder and name, in the data folder.
///
/// No name leads out of it: what tries throws BadValue.
class FileCacheManager : public engine::SharedObject {
 public:
  /// For files that all lie in one folder of the data folder, and must not lead out of that: "chatcache".
  explicit FileCacheManager(std::string home = "") : home_(std::move(home)) {}
  static FileCacheManager& Instance();

  /// The path of a file, which is made if need be.
  std::string GetFilePath(const std::string& folder, const std::string& name);
  std::string Provide(const std::string& file);     // the same for a name with its ending
  std::string GetContent(const std::string& path);  // without its line breaks
  void WriteContent(const std::string& path, const std::string& text);  // makes no folder that was deleted
  void DeleteFile(const std::string& folder, const std::string& name);

  /// Empty if there is no such folder.
  std::optional<std::vector<std::string>> GetChildFolders(const std::string& folder);
  void DeleteFolder(const std::string& folder);  // with all that is in it; an empty name deletes nothing

  static void Describe(engine::TypeOf<FileCacheManager>& type);

 private:
  std::string Root() const;
  std::string Below(const std::string& name) const;
  std::string Known(const std::string& path) const;

  const std::string home_;
};

}  // namespace pelm

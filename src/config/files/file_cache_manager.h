#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/object.h"

namespace pelm {

/// Small text files that scripts keep from run to run, by folder and name, in the data folder.
///
/// No name leads out of it: what tries throws.
class FileCacheManager : public engine::SharedObject {
 public:
  static FileCacheManager& Instance();

  std::string GetFilePath(const std::string& folder, const std::string& name);  // of the file, which is made if need be
  std::string GetContent(const std::string& path);                              // without its line breaks
  void WriteContent(const std::string& path, const std::string& text);
  void DeleteFile(const std::string& folder, const std::string& name);

  std::optional<std::vector<std::string>> GetChildFolders(
      const std::string& folder);                // none if there is no such folder
  void DeleteFolder(const std::string& folder);  // with all that is in it; an empty name deletes nothing

  static void Describe(engine::TypeOf<FileCacheManager>& type);
};

}  // namespace pelm

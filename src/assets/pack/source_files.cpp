/*
 * Reads a folder tree into memory, each folder's own files before those of its subfolders.
 */
#include "assets/pack/source_files.h"

#include "engine/device/files.h"

namespace pelm {

static void AddFiles(const std::string& root, const std::string& folder, SourceFiles& files) {
  for (const std::string& name : engine::FilesIn(root + folder)) {
    files.emplace_back(folder + name, engine::Must(engine::ReadFile(root + folder + name)));
  }
  // The slash lets names be appended directly: "a/" and "b.json" give "a/b.json", without the
  // root.
  for (const std::string& name : engine::FoldersIn(root + folder)) AddFiles(root, folder + name + "/", files);
}

SourceFiles ReadSourceFiles(const std::string& folder) {
  SourceFiles files;
  AddFiles(folder + "/", "", files);
  return files;
}

}  // namespace pelm

/*
 * Replaces meshes written as text by their packed bytes: PackIfMesh does it for one path and its
 * bytes in memory, PackMeshesIn for the files of a folder tree on disk.
 */
#include "assets/pack/packed_meshes.h"

#include <stdexcept>

#include "engine/asset/asset_readers.h"
#include "engine/device/files.h"
#include "engine/material/mesh.h"
#include "engine/material/mesh_file.h"

namespace pelm {

void PackIfMesh(std::string& path, std::string& bytes) {
  constexpr std::string_view kText = ".mesh.json", kBytes = ".mesh";
  if (!path.ends_with(kText)) return;
  const std::string start = path.substr(0, path.size() - kText.size());
  // Reads the path before the next line changes it. "props/crate.mesh.json" gives the name
  // "crate".
  bytes = engine::WriteMeshBytes(*engine::ReadMeshText({path, bytes, {}, start.substr(start.rfind('/') + 1)}));
  path = start + std::string(kBytes);
}

void PackMeshesIn(const std::string& folder) {
  for (const std::string& name : engine::FilesIn(folder)) {
    const std::string text = folder + "/" + name;
    if (!text.ends_with(".mesh.json")) continue;
    std::string path = text, bytes = engine::Must(engine::ReadFile(text));
    try {
      PackIfMesh(path, bytes);
    } catch (const std::exception& error) {
      // Puts the file's path in front of the message, to show which mesh is broken.
      throw std::runtime_error(text + ": " + error.what());
    }
    // The text goes only once its bytes are written.
    engine::Must(engine::WriteFileSoon(path, bytes));
    engine::Must(engine::DeleteFile(text));
  }
  for (const std::string& name : engine::FoldersIn(folder)) PackMeshesIn(folder + "/" + name);
}

}  // namespace pelm

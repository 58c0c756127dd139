/*
 * Replaces meshes and clips written as text by their packed bytes. PackAsBytes picks the kind by
 * the path's ending and changes path and bytes together; PackAsBytesIn applies it to a folder tree
 * and takes a changed path as the sign that something was packed.
 */
#include "assets/pack/packed_assets.h"

#include <stdexcept>

#include "engine/animation/clip.h"
#include "engine/animation/clip_file.h"
#include "engine/asset/asset_readers.h"
#include "engine/device/files.h"
#include "engine/material/mesh.h"
#include "engine/material/mesh_file.h"

namespace pelm {

static std::string BytesOfMesh(const engine::AssetFile& text) {
  return engine::WriteMeshBytes(*engine::ReadMeshText(text));
}

static std::string BytesOfClip(const engine::AssetFile& text) {
  return engine::WriteClipBytes(*engine::ReadClipText(text));
}

void PackAsBytes(std::string& path, std::string& bytes) {
  static constexpr struct {
    std::string_view text, bytes;
    std::string (*pack)(const engine::AssetFile& text);
  } kKinds[] = {{".mesh.json", ".mesh", BytesOfMesh}, {".clip.json", ".clip", BytesOfClip}};
  for (const auto& kind : kKinds) {
    if (!path.ends_with(kind.text)) continue;
    const std::string start = path.substr(0, path.size() - kind.text.size());
    // For "props/crate.mesh.json" the start is "props/crate" and the asset's name "crate". Without
    // a slash rfind gives npos, and npos + 1 is 0, so the whole start is the name.
    bytes = kind.pack({path, bytes, {}, start.substr(start.rfind('/') + 1)});
    path = start + std::string(kind.bytes);
    return;
  }
}

void PackAsBytesIn(const std::string& folder) {
  for (const std::string& name : engine::FilesIn(folder)) {
    const std::string text = folder + "/" + name;
    if (!name.ends_with(".json")) continue;
    std::string path = text, bytes = engine::Must(engine::ReadFile(text));
    try {
      PackAsBytes(path, bytes);
    } catch (const std::exception& error) {
      throw std::runtime_error(text + ": " + error.what());
    }
    // Some other JSON file, which stays as it is.
    if (path == text) continue;
    // Written before the text is deleted, so a failed write doesn't cost the mesh or clip.
    engine::Must(engine::WriteFileSoon(path, bytes));
    engine::Must(engine::DeleteFile(text));
  }
  for (const std::string& name : engine::FoldersIn(folder)) PackAsBytesIn(folder + "/" + name);
}

}  // namespace pelm

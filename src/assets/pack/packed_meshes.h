#pragma once

#include <string>

namespace pelm {

/// People write meshes as text, which takes long to read. Makes the bytes of one that are packed, and the path that
/// says so: "crate.mesh.json" becomes "crate.mesh". Leaves other files as they are. Throws std::runtime_error if a mesh
/// is broken.
void PackIfMesh(std::string& path, std::string& bytes);

/// The same for all files in a folder.
void PackMeshesIn(const std::string& folder);

}  // namespace pelm

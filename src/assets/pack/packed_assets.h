#pragma once

#include <string>

namespace pelm {

/// People write meshes and clips as text, which takes long to read. Makes the bytes of one that are packed, and the
/// path that says so: "crate.mesh.json" becomes "crate.mesh". Leaves other files as they are. Throws std::runtime_error
/// if the text is broken.
void PackAsBytes(std::string& path, std::string& bytes);

/// The same for all files in a folder.
void PackAsBytesIn(const std::string& folder);

}  // namespace pelm

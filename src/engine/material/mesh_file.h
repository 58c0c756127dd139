#pragma once

#include <memory>
#include <string>

namespace engine {

struct AssetFile;
class Mesh;

// People write meshes as text, "crate.mesh.json". Packages hold them as bytes, "crate.mesh", which are read many times
// faster. These throw std::runtime_error that says what is wrong if a file can't be read.

std::shared_ptr<Mesh> ReadMeshText(const AssetFile& file);
std::shared_ptr<Mesh> ReadMeshBytes(const AssetFile& file);

/// All numbers are little-endian:
///
///     6 bytes  "Mesh 1"
///     text     its name                                   a text is a size of 2 bytes, and so many in UTF-8
///     lists    vertices, normals, uvs, colors, weights    a list is a size of 4 bytes, and so many elements
///              (for each vertex the numbers of four bones, 2 bytes each, and their parts)
///     4        number of parts, and a list of indices for each
///     4        number of bones, and for each its name, position and rotation
///     4        checksum (CRC-32) of all that
std::string WriteMeshBytes(const Mesh& mesh);

}  // namespace engine

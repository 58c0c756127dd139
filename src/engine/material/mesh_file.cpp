/*
 * Writes meshes as sealed bytes and reads them back from bytes or text. Both readers end in
 * CheckMesh, so that a broken file fails with a reason before anyone gets the mesh. The bytes
 * carry no field names: ReadMeshBytes must read in just the order and widths in which
 * WriteMeshBytes writes.
 */
#include "engine/material/mesh_file.h"

#include <stdexcept>

#include "engine/asset/asset_readers.h"
#include "engine/data/binary.h"
#include "engine/data/sealed.h"
#include "engine/material/mesh.h"

namespace engine {

static constexpr std::string_view kMeshMark = "Mesh 1";

/// What a painter relies on, whoever has written the file.
static void CheckMesh(const Mesh& mesh) {
  for (const std::vector<int>& part : mesh.parts) {
    for (int index : part) {
      if (index < 0 || static_cast<size_t>(index) >= mesh.vertices.size()) {
        throw std::runtime_error("it has no vertex " + std::to_string(index) + ", which a triangle wants");
      }
    }
  }
  // A differing count would make IsBent() false, and the bones would be ignored without a word.
  if (!mesh.holds.empty() && mesh.holds.size() != mesh.vertices.size()) {
    throw std::runtime_error("it has " + std::to_string(mesh.vertices.size()) + " vertices, but weights for " +
                             std::to_string(mesh.holds.size()));
  }
  if (mesh.bones.size() > Mesh::kMostBones) {
    throw std::runtime_error("it has " + std::to_string(mesh.bones.size()) + " bones, but a figure has " +
                             std::to_string(Mesh::kMostBones) + " at most");
  }
  for (const Mesh::Hold& hold : mesh.holds) {
    for (size_t i = 0; i < hold.bones.size(); ++i) {
      // Places with a part of 0 may name any bone. With bones 3, 0, 0, 0 and parts 1, 0, 0, 0
      // there must be at least four bones.
      if (hold.parts[i] > 0 && hold.bones[i] >= mesh.bones.size()) {
        throw std::runtime_error("it has no bone " + std::to_string(hold.bones[i]) + ", which a vertex follows");
      }
    }
  }
}

std::shared_ptr<Mesh> ReadMeshText(const AssetFile& file) {
  auto mesh = std::make_shared<Mesh>();
  // The file's name stands unless the fields bring one of their own.
  mesh->name = file.name;
  detail::ReadFields(file, Type::Of<Mesh>(), *mesh);
  CheckMesh(*mesh);
  return mesh;
}

// ---- Bytes.

static void WriteVector(BinaryWriter& file, Vector3 vector) {
  for (int i = 0; i < 3; ++i) file.Float(vector[i]);
}

static Vector3 ReadVector(BinaryReader& file) {
  Vector3 vector;
  for (int i = 0; i < 3; ++i) vector[i] = file.Float();
  return vector;
}

std::string WriteMeshBytes(const Mesh& mesh) {
  BinaryWriter file;
  file.Text(mesh.name);
  file.List(mesh.vertices);
  file.List(mesh.normals);
  file.List(mesh.uvs);
  file.List(mesh.colors);
  file.List(mesh.holds);
  // The count goes first, so that the reader knows how many lists follow.
  file.Number(mesh.parts.size(), 4);
  for (const std::vector<int>& part : mesh.parts) file.List(part);
  file.Number(mesh.bones.size(), 4);
  for (const Mesh::Bone& bone : mesh.bones) {
    file.Text(bone.name);
    WriteVector(file, bone.position);
    WriteVector(file, bone.rotation);
  }
  return Sealed(kMeshMark, file.bytes);
}

std::shared_ptr<Mesh> ReadMeshBytes(const AssetFile& asset) {
  BinaryReader file(Unsealed(kMeshMark, asset.bytes));
  auto mesh = std::make_shared<Mesh>();
  mesh->name = file.Text();
  mesh->vertices = file.List<Vector3>();
  mesh->normals = file.List<Vector3>();
  mesh->uvs = file.List<Vector2>();
  mesh->colors = file.List<Color>();
  // Taken as they were written, without the division by the sum that SetWeights does.
  mesh->holds = file.List<Mesh::Hold>();
  for (size_t left = file.Number(4); left > 0; --left) mesh->parts.push_back(file.List<int>());
  for (size_t left = file.Number(4); left > 0; --left) {
    Mesh::Bone& bone = mesh->bones.emplace_back();
    bone.name = file.Text();
    bone.position = ReadVector(file);
    bone.rotation = ReadVector(file);
  }
  // Waits for the bones, which come after the holds that refer to them.
  CheckMesh(*mesh);
  return mesh;
}

}  // namespace engine

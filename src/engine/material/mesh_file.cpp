#include "engine/material/mesh_file.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>
#include <type_traits>

#include "engine/asset/asset_readers.h"
#include "engine/data/binary.h"
#include "engine/data/compression.h"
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
      if (hold.parts[i] > 0 && hold.bones[i] >= mesh.bones.size()) {
        throw std::runtime_error("it has no bone " + std::to_string(hold.bones[i]) + ", which a vertex follows");
      }
    }
  }
}

std::shared_ptr<Mesh> ReadMeshText(const AssetFile& file) {
  auto mesh = std::make_shared<Mesh>();
  mesh->name = file.name;
  detail::ReadFields(file, Type::Of<Mesh>(), *mesh);
  CheckMesh(*mesh);
  return mesh;
}

// ---- Bytes. Elements lie in the file as they do in memory.

static_assert(std::endian::native == std::endian::little);

template <class T>
static void WriteList(BinaryWriter& file, const std::vector<T>& list) {
  static_assert(std::is_trivially_copyable_v<T>);
  file.Number(list.size(), 4);
  file.bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
}

template <class T>
static void ReadList(BinaryReader& file, std::vector<T>& list) {
  const size_t count = file.Number(4);
  const std::string_view bytes = file.Bytes(count * sizeof(T));
  list.resize(count);
  if (count > 0) std::memcpy(list.data(), bytes.data(), bytes.size());
}

static void WriteVector(BinaryWriter& file, Vector3 vector) {
  for (int i = 0; i < 3; ++i) file.Number(std::bit_cast<uint32_t>(vector[i]), 4);
}

static Vector3 ReadVector(BinaryReader& file) {
  Vector3 vector;
  for (int i = 0; i < 3; ++i) vector[i] = std::bit_cast<float>(static_cast<uint32_t>(file.Number(4)));
  return vector;
}

std::string WriteMeshBytes(const Mesh& mesh) {
  BinaryWriter file{std::string(kMeshMark)};
  file.Text(mesh.name);
  WriteList(file, mesh.vertices);
  WriteList(file, mesh.normals);
  WriteList(file, mesh.uvs);
  WriteList(file, mesh.colors);
  WriteList(file, mesh.holds);
  file.Number(mesh.parts.size(), 4);
  for (const std::vector<int>& part : mesh.parts) WriteList(file, part);
  file.Number(mesh.bones.size(), 4);
  for (const Mesh::Bone& bone : mesh.bones) {
    file.Text(bone.name);
    WriteVector(file, bone.position);
    WriteVector(file, bone.rotation);
  }
  file.Number(Checksum(file.bytes), 4);
  return file.bytes;
}

std::shared_ptr<Mesh> ReadMeshBytes(const AssetFile& asset) {
  const std::string_view bytes = asset.bytes;
  if (!bytes.starts_with(kMeshMark)) throw std::runtime_error("this is no mesh, or one for another version");
  const size_t end = std::max(bytes.size() - 4, kMeshMark.size());
  if (BinaryReader(bytes.substr(end)).Number(4) != Checksum(bytes.substr(0, end)))
    throw std::runtime_error("the mesh is damaged");

  BinaryReader file(bytes.substr(kMeshMark.size(), end - kMeshMark.size()));
  auto mesh = std::make_shared<Mesh>();
  mesh->name = file.Text();
  ReadList(file, mesh->vertices);
  ReadList(file, mesh->normals);
  ReadList(file, mesh->uvs);
  ReadList(file, mesh->colors);
  ReadList(file, mesh->holds);
  for (size_t left = file.Number(4); left > 0; --left) ReadList(file, mesh->parts.emplace_back());
  for (size_t left = file.Number(4); left > 0; --left) {
    Mesh::Bone& bone = mesh->bones.emplace_back();
    bone.name = file.Text();
    bone.position = ReadVector(file);
    bone.rotation = ReadVector(file);
  }
  CheckMesh(*mesh);
  return mesh;
}

}  // namespace engine

#include "engine/material/register.h"

#include "engine/asset/asset_readers.h"
#include "engine/material/image_file.h"
#include "engine/material/material.h"
#include "engine/material/mesh.h"
#include "engine/material/sprite.h"
#include "engine/type/type_of.h"

namespace engine {

static std::shared_ptr<Texture> ReadTexture(const AssetFile& file) {
  std::shared_ptr<Texture> texture = ReadImage(file.bytes);
  texture->name = file.name;
  return texture;
}

/// Without a file of its own a sprite is all of a picture.
static std::shared_ptr<Sprite> ReadWholeSprite(const AssetFile& file) {
  return std::make_shared<Sprite>(ReadTexture(file));
}

static std::shared_ptr<Sprite> ReadSprite(const AssetFile& file) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = file.name;
  detail::ReadFields(file, Type::Of<Sprite>(), *sprite);
  if (sprite->texture && sprite->rect == Rect{})
    sprite->rect = {0, 0, sprite->texture->Size().x, sprite->texture->Size().y};
  return sprite;
}

static std::shared_ptr<Mesh> ReadMesh(const AssetFile& file) {
  auto mesh = std::make_shared<Mesh>();
  mesh->name = file.name;
  detail::ReadFields(file, Type::Of<Mesh>(), *mesh);
  for (const std::vector<int>& part : mesh->parts) {
    for (int index : part) {
      if (index < 0 || static_cast<size_t>(index) >= mesh->vertices.size()) {
        throw std::runtime_error("it has no vertex " + std::to_string(index) + ", which a triangle wants");
      }
    }
  }
  if (!mesh->holds.empty() && mesh->holds.size() != mesh->vertices.size()) {
    throw std::runtime_error("it has " + std::to_string(mesh->vertices.size()) + " vertices, but weights for " +
                             std::to_string(mesh->holds.size()));
  }
  if (mesh->bones.size() > Mesh::kMostBones) {
    throw std::runtime_error("it has " + std::to_string(mesh->bones.size()) + " bones, but a figure has " +
                             std::to_string(Mesh::kMostBones) + " at most");
  }
  for (const Mesh::Hold& hold : mesh->holds) {
    for (size_t i = 0; i < hold.bones.size(); ++i) {
      if (hold.parts[i] > 0 && hold.bones[i] >= mesh->bones.size()) {
        throw std::runtime_error("it has no bone " + std::to_string(hold.bones[i]) + ", which a vertex follows");
      }
    }
  }
  return mesh;
}

void RegisterMaterial() {
  Type::Register<Texture, RenderTexture, Sprite, Material, Mesh>();
  auto& readers = The<AssetReaders>();
  readers.Add<Sprite>(".sprite.json", ReadSprite);
  for (const char* ending : {".png", ".jpg", ".jpeg"}) {
    readers.Add<Texture>(ending, ReadTexture);
    readers.Add<Sprite>(ending, ReadWholeSprite);
  }
  readers.AddDescribed<Material>(".material.json");
  readers.Add<Mesh>(".mesh.json", ReadMesh);
}

}  // namespace engine

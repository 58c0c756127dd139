/*
 * Registers the types for pictures, sprites, materials and meshes, and tells the asset readers
 * which function reads which file ending. The image endings are added twice, so one picture file
 * can be loaded as a texture or as a sprite.
 */
#include "engine/material/register.h"

#include "engine/asset/asset_readers.h"
#include "engine/material/image_file.h"
#include "engine/material/material.h"
#include "engine/material/mesh.h"
#include "engine/material/mesh_file.h"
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
  // The sprite copies its name from the texture, so ReadTexture has to have set it by now.
  return std::make_shared<Sprite>(ReadTexture(file));
}

static std::shared_ptr<Sprite> ReadSprite(const AssetFile& file) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = file.name;
  detail::ReadFields(file, Type::Of<Sprite>(), *sprite);
  // A rect that is missing or all zeros means the whole texture. Without a texture there is no
  // size to take, and the rect stays as read.
  if (sprite->texture && sprite->rect == Rect{})
    sprite->rect = {0, 0, sprite->texture->Size().x, sprite->texture->Size().y};
  return sprite;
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
  readers.Add<Mesh>(".mesh", ReadMeshBytes);
  readers.Add<Mesh>(".mesh.json", ReadMeshText);
}

}  // namespace engine

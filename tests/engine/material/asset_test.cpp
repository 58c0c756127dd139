#include <map>

#include "engine/asset/asset_readers.h"
#include "engine/material/image_file.h"
#include "engine/material/material.h"
#include "engine/material/mesh.h"
#include "engine/material/mesh_file.h"
#include "engine/material/register.h"
#include "engine/material/sprite.h"
#include "tests/support/world.h"

namespace {

using engine::AssetReaders;
using engine::Sprite;
using engine::The;
using engine::Type;

class MaterialAssets : public tests::World {
 protected:
  MaterialAssets() { engine::RegisterMaterial(); }

  template <class T>
  std::shared_ptr<T> Read(const std::string& path) {
    auto find = [this](const std::string& name, const Type&) { return Read<engine::Texture>(name + ".png"); };
    return std::static_pointer_cast<T>(The<AssetReaders>().Read({path, files.at(path), find}, Type::Of<T>()));
  }

  std::map<std::string, std::string> files{{"sheet.png", engine::WritePng(engine::Texture(8, 4))}};
};

TEST_F(MaterialAssets, ASpriteIsAPictureOrSaysWhichPartOfOne) {
  auto whole = Read<Sprite>("sheet.png");
  EXPECT_EQ(whole->name, "sheet");
  EXPECT_EQ(whole->rect, (engine::Rect{0, 0, 8, 4}));
  files["part.sprite.json"] = R"({"texture": "sheet", "rect": [2, 1, 3, 3], "border": [1, 1, 1, 1]})";
  files["all.sprite.json"] = R"({"texture": "sheet", "pivot": [0, 0]})";
  EXPECT_EQ(Read<Sprite>("part.sprite.json")->rect, (engine::Rect{2, 1, 3, 3}));
  EXPECT_EQ(Read<Sprite>("all.sprite.json")->rect, (engine::Rect{0, 0, 8, 4}));
}

TEST_F(MaterialAssets, MaterialsAndMeshesStandInFiles) {
  files["stone.material.json"] =
      R"({"shader": "Stone", "queue": 2500, "values": {"floats": {"_Wet": 0.5}, "textures": {"_MainTex": "sheet"}}})";
  auto stone = Read<engine::Material>("stone.material.json");
  EXPECT_EQ(stone->name, "stone");
  EXPECT_EQ(stone->queue, 2500);
  EXPECT_EQ(stone->values->floats.at("_Wet"), 0.5f);
  EXPECT_EQ(stone->values->textures.at("_MainTex")->Width(), 8);

  files["crate.mesh.json"] = R"({"shape": "cube"})";
  EXPECT_EQ(Read<engine::Mesh>("crate.mesh.json")->vertices.size(), 24);
  files["arm.mesh.json"] = R"({"vertices": [[0, 0, 0]], "bones": [{"name": "A"}, {"name": "B", "position": [1, 0, 0]}],
                               "weights": [[1, 3, 0, 1]]})";
  EXPECT_EQ(Read<engine::Mesh>("arm.mesh.json")->holds[0].parts[0], 0.75f);
  for (const char* broken :
       {R"({"shape": "pyramid"})", R"({"vertices": [[0, 0, 0]], "parts": [[0, 0, 1]]})",
        R"({"vertices": [[0, 0, 0]], "weights": [[0, 1]]})", R"({"bones": [{"name": "A"}], "weights": [[0, 1]]})",
        R"({"vertices": [[0, 0, 0]], "bones": [{"name": "A"}], "weights": [[0, 0]]})"}) {
    files["odd.mesh.json"] = broken;
    EXPECT_THROW(Read<engine::Mesh>("odd.mesh.json"), std::exception) << broken;
  }
}

TEST_F(MaterialAssets, AMeshIsTheSameAsTextAndAsBytes) {
  files["arm.mesh.json"] = R"({
    "vertices": [[0, 0, 0], [0, 1, 0], [1, 1, 0.3]], "normals": [[0, 0, 1], [0, 0, 1], [0, 1, 0]],
    "uvs": [[0, 0], [0, 1], [1, 1]], "colors": ["#FF0000", "#00FF00", "#0000FF80"], "parts": [[0, 1, 2], [], [2, 1, 0]],
    "bones": [{"name": "A"}, {"name": "B", "position": [1, 2, 3], "rotation": [0, 90, 0]}],
    "weights": [[0, 1], [1, 3, 0, 1], [1, 1]]})";
  const auto text = Read<engine::Mesh>("arm.mesh.json");
  const std::string whole = files["arm.mesh"] = engine::WriteMeshBytes(*text);
  const auto bytes = Read<engine::Mesh>("arm.mesh");
  for (const auto& field : Type::Of<engine::Mesh>().Fields()) {
    EXPECT_TRUE(field.get(bytes.get()) == field.get(text.get())) << field.name;
  }

  for (size_t size = 0; size < whole.size(); ++size) {
    files["arm.mesh"] = whole.substr(0, size);
    EXPECT_THROW(Read<engine::Mesh>("arm.mesh"), std::runtime_error) << "cut after " << size;
    files["arm.mesh"] = whole;
    files["arm.mesh"][size] ^= 0x10;
    EXPECT_THROW(Read<engine::Mesh>("arm.mesh"), std::runtime_error) << "damaged at " << size;
  }
  // A good checksum doesn't vouch for the content.
  text->parts[0][1] = 3;
  files["arm.mesh"] = engine::WriteMeshBytes(*text);
  EXPECT_THROW(Read<engine::Mesh>("arm.mesh"), std::runtime_error);
}

}  // namespace

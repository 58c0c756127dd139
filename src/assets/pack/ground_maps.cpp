/*
 * Works out walk maps for scenes before they are packed. AddGroundMaps makes a Shapes of all
 * files, and with its finder each scene is read into real objects, as far as their shape needs it.
 * Every Ground without a stored map then makes one, and the scene's JSON is changed to name it.
 * Results for bundles are put into them, those for the package's own files go back to the caller.
 */
#include "assets/pack/ground_maps.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "assets/pack/bundle_sources.h"
#include "engine/asset/object_reader.h"
#include "engine/asset/template.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/material/mesh.h"
#include "engine/navigation/ground.h"

namespace pelm {

using engine::Json, engine::Template, engine::The, engine::Type;

namespace {

constexpr std::string_view kScene = ".scene.json";

/// What the shape of a scene depends on, out of the files that are to be packed.
class Shapes {
 public:
  Shapes(const std::vector<BundleSource>& bundles, const SourceFiles& resources) {
    for (const auto& [path, bytes] : resources) files_[path] = &bytes;
    for (const BundleSource& bundle : bundles) {
      // Named by folder and path, as references name them. Variants share the folder, so where
      // they have the same path the last one counts.
      for (const auto& [path, bytes] : bundle.content.files) files_[bundle.content.folder + "/" + path] = &bytes;
    }
  }

  // The finder holds a bare pointer to this object, which therefore has to outlive each reader
  // that gets it.
  engine::AssetFinder Finder() {
    return [this](const std::string& path, const Type& wanted) { return Find(path, wanted); };
  }

 private:
  // Null says that the asset doesn't matter for the shape, while a template or mesh that isn't
  // there throws.
  std::shared_ptr<engine::SharedObject> Find(const std::string& path, const Type& wanted) {
    if (!wanted.Is(Type::Of<Template>()) && !wanted.Is(Type::Of<engine::Mesh>())) return nullptr;  // is only seen
    for (const std::string& ending : The<engine::AssetReaders>().Endings(wanted)) {
      const auto file = files_.find(path + ending);
      if (file == files_.end()) continue;
      // Each file is read once and then shared. Reading a template may come back here for others,
      // and `asset` stays valid meanwhile, because a std::map doesn't move its entries when new
      // ones are added.
      auto& asset = read_[file->first];
      if (!asset) asset = The<engine::AssetReaders>().Read({file->first, *file->second, Finder(), ""}, wanted);
      return asset;
    }
    throw std::runtime_error("there is no " + wanted.Name() + " \"" + path + '"');
  }

  std::map<std::string, const std::string*> files_;
  std::map<std::string, std::shared_ptr<engine::SharedObject>> read_;
};

/// What the scene says of an object. Where only a template says anything yet, a new entry.
Json& EntryOf(const engine::SceneObject& object, Json& root) {
  // The calls climb to the root and then come down through "children", so an entry that is missing
  // on the way is made as well.
  if (!object.Parent()) return root;
  Json& siblings = EntryOf(*object.Parent(), root)["children"];
  // Entries are matched by name alone; with two siblings of one name it would be open which of
  // them gets the map.
  if (std::ranges::count(object.Parent()->Children(), object.name, &engine::SceneObject::name) > 1) {
    throw std::runtime_error("several objects are called " + object.Path());
  }
  for (Json& entry : siblings) {
    // This entry might be the very object that is sought, and a new one would then double it.
    if (!entry.contains("name")) throw std::runtime_error("an object beside " + object.Path() + " has no name");
    if (entry["name"] == object.name) return entry;
  }
  return siblings.emplace_back(Json{{"name", object.name}});
}

}  // namespace

/// The maps of a scene, and the scene itself, which names them. Nothing if it has no ground. The folder is what assets
/// are called by: "scenes_town/".
static SourceFiles MakeMaps(const std::string& folder, const std::string& path, const std::string& bytes,
                            Shapes& shapes) {
  engine::ObjectReader reader({folder + path, bytes, shapes.Finder(), ""});
  while (reader.Continue()) continue;
  const auto roots = reader.Take();
  Json scene = engine::ParseJson(bytes);
  SourceFiles files;
  for (size_t i = 0; i < roots.size(); ++i) {
    for (const engine::Ground* ground : roots[i]->AllBelow<engine::Ground>(true)) {
      // A list has one entry for each root, in the same order; otherwise the scene is itself the
      // only root.
      Json& fields = EntryOf(ground->object(), scene.is_array() ? scene[i] : scene)["Ground"];
      if (fields.contains("stored")) continue;
      // Counts the maps made so far, from 1. The first of "town.scene.json" in the folder
      // "scenes_town/" is stored as "scenes_town/town_ground1"; the ending is left to the file, as
      // in other references.
      const std::string name =
          path.substr(0, path.size() - kScene.size()) + "_ground" + std::to_string(files.size() + 1);
      fields["stored"] = folder + name;
      files.emplace_back(name + ".walkmap", ground->MakeMap()->ToBytes());
    }
  }
  // Comes back under its old path, so that it replaces the scene that doesn't name the maps yet.
  if (!files.empty()) files.emplace_back(path, engine::WriteJson(scene));
  return files;
}

/// Of all scenes in a folder.
static SourceFiles MakeAllMaps(const std::string& folder, const SourceFiles& files, Shapes& shapes) {
  SourceFiles made;
  for (const auto& [path, bytes] : files) {
    if (!path.ends_with(kScene)) continue;
    try {
      // MakeMaps gives everything or throws, so a scene that fails halfway leaves neither single
      // maps nor a changed scene behind.
      std::ranges::move(MakeMaps(folder, path, bytes, shapes), std::back_inserter(made));
    } catch (const std::exception& error) {
      The<engine::Log>().Warning("The ground of " + path + " is made when one enters it: " + error.what());
    }
  }
  return made;
}

SourceFiles AddGroundMaps(std::vector<BundleSource>& bundles, const std::string& resources) {
  const SourceFiles own = ReadSourceFiles(resources);
  Shapes shapes(bundles, own);
  std::vector<SourceFiles> made;
  for (const auto& [content, needs] : bundles) made.push_back(MakeAllMaps(content.folder + "/", content.files, shapes));
  for (size_t i = 0; i < bundles.size(); ++i) {
    SourceFiles& files = bundles[i].content.files;
    for (auto& [path, bytes] : made[i]) {
      // A changed scene is found by its path and replaced, while a map usually has a new path and
      // is appended.
      const auto known = std::ranges::find(files, path, &SourceFiles::value_type::first);
      if (known == files.end())
        files.emplace_back(path, std::move(bytes));
      else
        known->second = std::move(bytes);
    }
  }
  // These are called by their path alone, without a folder. Nothing is written here: the caller
  // has to put them into the package.
  return MakeAllMaps("", own, shapes);
}

}  // namespace pelm

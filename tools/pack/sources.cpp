/*
 * Holds the source files in memory and reads them with the engine's asset readers, to find
 * mistakes and broken references before packing. The constructor fills the list and an index by
 * path. Read hands a file to its reader, whose requests for other assets come back through Find,
 * which in turn may read further templates. Each finished template is kept, whether it succeeded
 * or failed.
 */
#include "tools/pack/sources.h"

#include <stdexcept>

#include "assets/pack/source_files.h"
#include "engine/asset/data_file.h"
#include "engine/asset/object_reader.h"
#include "engine/asset/template.h"
#include "engine/base/nearest.h"
#include "engine/data/json.h"

namespace pelm {

using engine::The, engine::Type;

/// How other files refer to one. Of several variants any will do: the client chooses.
static std::string PathFor(const std::string& place) {
  constexpr std::string_view kBundles = "bundles/", kResources = "package/resources/";
  if (place.starts_with(kResources)) return place.substr(kResources.size());
  if (!place.starts_with(kBundles)) return "";
  const std::string path = place.substr(kBundles.size()), bundle = path.substr(0, path.find('/'));
  // Drops the variant from the bundle's name: "icons.de/Anchor.png" has the bundle "icons.de", of
  // which "icons" is left, and "/Anchor.png" is put back behind it.
  return bundle.substr(0, bundle.find('.')) + path.substr(bundle.size());
}

Sources::Sources(const std::string& folder) {
  for (const std::string part : {"bundles", "package", "server"}) {
    for (auto& [name, bytes] : ReadSourceFiles(folder + "/" + part)) {
      const std::string place = part + "/" + name;
      files_.push_back({place, PathFor(place), std::move(bytes)});
    }
  }
  // The index points into the list, so it can only be built once the list has stopped growing. Of
  // variants with the same path, emplace keeps the first.
  for (const File& file : files_) {
    if (!file.path.empty()) by_path_.emplace(file.path, &file);
  }
}

engine::AssetFile Sources::Open(const File& file) {
  return {file.place, file.bytes, [this](const auto& path, const Type& wanted) { return Find(path, wanted); }, ""};
}

void Sources::Read(const File& file) {
  if (file.place.ends_with(".scene.json")) {
    engine::ObjectReader scene(Open(file));
    while (scene.Continue()) continue;
    scene.Take();
  } else if (file.place.ends_with(".template.json")) {
    const Template& read = ReadTemplate(file);
    if (!read.content) throw std::runtime_error(read.mistakes);
  } else {
    const auto asset = The<engine::AssetReaders>().Read(Open(file), Type::Of<engine::SharedObject>());
    const bool is_table = dynamic_cast<const engine::DataFile*>(asset.get()) && file.place.ends_with(".json");
    // The content of such a file is parsed here only for the exception that broken JSON causes;
    // the result is dropped.
    if (is_table) engine::ParseJson(file.bytes);
  }
}

const Sources::Template& Sources::ReadTemplate(const File& file) {
  // Failures are kept too, so a broken template that many files refer to isn't read again for each
  // of them.
  if (const auto known = templates_.find(&file); known != templates_.end()) return known->second;
  Template read;
  try {
    read.content = The<engine::AssetReaders>().Read(Open(file), Type::Of<engine::Template>());
  } catch (const std::exception& error) {
    read.mistakes = error.what();
  }
  // Reading one template can add others to the map meanwhile. References that were handed out
  // survive this, because a std::map doesn't move its entries.
  return templates_[&file] = std::move(read);
}

/// Objects are copies of templates, so these are read. Of everything else it is enough that it is there.
std::shared_ptr<engine::SharedObject> Sources::Find(const std::string& path, const Type& wanted) {
  const std::vector<std::string> endings = The<engine::AssetReaders>().Endings(wanted);
  for (const std::string& ending : endings) {
    const auto file = by_path_.find(path + ending);
    if (file == by_path_.end()) continue;
    // Null means that the asset exists but wasn't read; a missing one throws below.
    if (!wanted.Is(Type::Of<engine::Template>())) return nullptr;
    const Template& found = ReadTemplate(*file->second);
    // The details are left out here, as Read reports them for the template's own file.
    if (!found.content) throw std::runtime_error('"' + path + "\" has mistakes itself");
    return found.content;
  }
  throw std::runtime_error("there is no " + wanted.Name() + " \"" + path + '"' + NearestTo(path, endings));
}

std::string Sources::NearestTo(const std::string& path, const std::vector<std::string>& endings) const {
  std::vector<std::string> others;
  for (const std::string& ending : endings) {
    for (const auto& [other, file] : by_path_) {
      if (other.ends_with(ending)) others.push_back(other.substr(0, other.size() - ending.size()));
    }
  }
  // References are written without an ending, so the candidates are compared without theirs.
  return engine::Nearest(path, others);
}

}  // namespace pelm

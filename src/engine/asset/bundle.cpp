#include "engine/asset/bundle.h"

#include <algorithm>
#include <ranges>

#include "engine/asset/resources.h"
#include "engine/base/log.h"
#include "engine/data/text.h"

namespace engine {

static std::vector<Bundle*> open_bundles;

Bundle::Bundle(BundleFile file) : file_(std::move(file)) { open_bundles.push_back(this); }
Bundle::~Bundle() { std::erase(open_bundles, this); }

static std::string_view NameOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

/// Where several files fit, the one whose ending adds the least.
const Bundle::File* Bundle::Find(std::string_view name, const Type& wanted) const {
  const std::string wanted_name = Lower(name);
  const File* found = nullptr;
  size_t shortest = std::string_view::npos;
  for (const File& file : file_.Files()) {
    std::string_view ending = NameOf(file.path);
    if (ending.size() < name.size() || Lower(ending.substr(0, name.size())) != wanted_name) continue;
    ending.remove_prefix(name.size());
    if ((!ending.empty() && ending[0] != '.') || ending.size() >= shortest) continue;
    if (!The<AssetReaders>().CanRead(file.path, wanted)) continue;
    found = &file;
    shortest = ending.size();
  }
  return found;
}

std::shared_ptr<SharedObject> Bundle::Loaded(const File& file, const Type& wanted) const {
  auto [first, last] = assets_.equal_range(&file);
  for (const auto& [key, asset] : std::ranges::subrange(first, last)) {
    if (wanted.IsInstance(*asset)) return asset;
  }
  return nullptr;
}

AssetFile Bundle::Open(const File& file) const {
  return {file_.Folder() + "/" + file.path, BundleFile::Read(file), FindReferred};
}

std::shared_ptr<SharedObject> Bundle::Read(const File& file, const Type& wanted) {
  if (auto asset = Loaded(file, wanted)) return asset;
  auto asset = The<AssetReaders>().Read(Open(file), wanted);
  assets_.emplace(&file, asset);
  return asset;
}

std::shared_ptr<SharedObject> Bundle::ReadOrLog(const File& file, const Type& wanted) {
  std::shared_ptr<SharedObject> asset;
  Guard(("The bundle " + Name()).c_str(), [&] { asset = Read(file, wanted); });
  return asset;
}

std::shared_ptr<SharedObject> Bundle::FindReferred(const std::string& path, const Type& wanted) {
  for (Bundle* bundle : std::views::reverse(open_bundles)) {
    const std::string folder = bundle->file_.Folder() + "/";
    if (!path.starts_with(folder)) continue;
    for (const std::string& ending : The<AssetReaders>().Endings(wanted)) {
      auto file = std::ranges::find(bundle->file_.Files(), path.substr(folder.size()) + ending, &File::path);
      if (file != bundle->file_.Files().end()) return bundle->Read(*file, wanted);
    }
  }
  return The<Resources>().Find(path, wanted);
}

std::optional<AssetFile> Bundle::OpenScene(const std::string& name) {
  for (const Bundle* bundle : std::views::reverse(open_bundles)) {
    if (!bundle->HoldsScenes()) continue;
    for (const File& file : bundle->file_.Files()) {
      if (NameOf(file.path) == name + ".scene.json") return bundle->Open(file);
    }
  }
  return {};
}

bool Bundle::Contains(std::string_view name, const Type& wanted) const { return Find(name, wanted) != nullptr; }

bool Bundle::IsLoaded(std::string_view name, const Type& wanted) const {
  const File* file = Find(name, wanted);
  return file && Loaded(*file, wanted);
}

std::shared_ptr<SharedObject> Bundle::Load(std::string_view name, const Type& wanted) {
  const File* file = Find(name, wanted);
  return file ? ReadOrLog(*file, wanted) : nullptr;
}

std::vector<std::string> Bundle::Names(const Type& wanted) const {
  std::vector<std::string> names;
  for (const File& file : file_.Files()) {
    if (The<AssetReaders>().CanRead(file.path, wanted)) names.emplace_back(NameOf(file.path));
  }
  return names;
}

std::vector<std::shared_ptr<SharedObject>> Bundle::LoadAll(const Type& wanted) {
  std::vector<std::shared_ptr<SharedObject>> all;
  for (const File& file : file_.Files()) {
    if (!The<AssetReaders>().CanRead(file.path, wanted)) continue;
    if (auto asset = ReadOrLog(file, wanted)) all.push_back(std::move(asset));
  }
  return all;
}

}  // namespace engine

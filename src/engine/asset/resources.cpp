/*
 * Turns a path without ending into a shared asset. Find tries the endings that the readers know
 * for the wanted type, and Get looks for a living asset of that file before it has one read. Open
 * asks the sources in order and gives the reader a way back into Find, for the assets that a file
 * refers to.
 */
#include "engine/asset/resources.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/device/files.h"

namespace engine {

static std::optional<std::string> ReadPackageFile(const std::string& name) {
  auto path = PathWithin(The<Folders>().package + "/resources", name);
  if (!path || !IsFile(*path)) return {};
  return Must(ReadFile(*path));
}

static std::vector<std::string> ListPackageFolder(const std::string& name) {
  auto path = PathWithin(The<Folders>().package + "/resources", name);
  return path ? FilesIn(*path) : std::vector<std::string>();
}

Resources::Resources() : sources_{{ReadPackageFile, ListPackageFolder}} {}

void Resources::AddSource(Source source) {
  sources_.insert(sources_.begin(), std::move(source));
  known_.clear();  // the new one may have something else in their place
}

std::optional<AssetFile> Resources::Open(const std::string& path) {
  auto find = [this](const std::string& other, const Type& wanted) { return Find(other, wanted); };
  for (const Source& source : sources_) {
    // The first source that has the file wins, so one added later can replace a file of the
    // package.
    if (auto bytes = source.read(path)) return AssetFile{path, std::move(*bytes), find};
  }
  return {};
}

std::shared_ptr<SharedObject> Resources::Get(const std::string& file, const Type& wanted) {
  const auto& readers = The<AssetReaders>();
  if (!readers.CanRead(file, wanted)) return nullptr;
  auto [first, last] = known_.equal_range(file);
  // The entries own nothing: those whose asset is gone are erased on the way, while a living one
  // of another type stays and the search goes on.
  for (auto known = first; known != last;) {
    auto asset = known->second.lock();
    if (asset && wanted.IsInstance(*asset)) return asset;
    known = asset ? std::next(known) : known_.erase(known);
  }
  auto opened = Open(file);
  if (!opened) return nullptr;
  auto asset = readers.Read(std::move(*opened), wanted);
  known_.emplace(file, asset);
  return asset;
}

std::shared_ptr<SharedObject> Resources::Find(const std::string& path, const Type& wanted) {
  for (const std::string& ending : The<AssetReaders>().Endings(wanted)) {
    if (auto asset = Get(path + ending, wanted)) return asset;
  }
  throw std::runtime_error("there is no " + wanted.Name() + " \"" + path + '"');
}

std::shared_ptr<SharedObject> Resources::Load(const std::string& path, const Type& wanted) {
  std::shared_ptr<SharedObject> asset;
  Guard("A resource", [&] { asset = Find(path, wanted); });
  return asset;
}

std::vector<std::shared_ptr<SharedObject>> Resources::LoadAll(const std::string& path, const Type& wanted) {
  // The set brings the order, and names a file once even if several sources have it.
  std::set<std::string> files;
  for (const std::string& ending : The<AssetReaders>().Endings(wanted)) files.insert(path + ending);
  for (const Source& source : sources_) {
    for (const std::string& name : source.list(path)) files.insert(path + '/' + name);
  }
  std::vector<std::shared_ptr<SharedObject>> all;
  for (const std::string& file : files) {
    // Guarded one by one, so that a broken file doesn't cost the others. Files that can't be read
    // as the wanted type give null and are left out.
    Guard("A resource", [&] {
      if (auto asset = Get(file, wanted)) all.push_back(asset);
    });
  }
  return all;
}

std::vector<std::string> Resources::List(const std::string& folder, const Type& wanted) const {
  const auto& readers = The<AssetReaders>();
  const std::vector<std::string> endings = readers.Endings(wanted);
  std::set<std::string> paths;
  for (const Source& source : sources_) {
    for (const std::string& name : source.list(folder)) {
      if (!readers.CanRead(name, wanted)) continue;
      // One ending may be the tail of another: with ".b" and ".a.b", "x.a.b" has to become "x",
      // not "x.a".
      size_t longest = 0;
      for (const std::string& ending : endings) {
        if (name.ends_with(ending)) longest = std::max(longest, ending.size());
      }
      paths.insert(folder + '/' + name.substr(0, name.size() - longest));
    }
  }
  return {paths.begin(), paths.end()};
}

}  // namespace engine

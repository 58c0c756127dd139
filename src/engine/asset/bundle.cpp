/*
 * Finds, reads and keeps the assets of open bundles. A name goes through Find to a file; Read then
 * returns the asset kept for that file or has the AssetReaders make one, and Continue is repeated
 * until a template is whole. Each bundle enters itself in static lists when it is constructed and
 * leaves them when it is destroyed. The lookups by path and by scene name search these lists from
 * the back, so the bundle opened last wins.
 */
#include "engine/asset/bundle.h"

#include <algorithm>
#include <ranges>

#include "engine/asset/resources.h"
#include "engine/asset/template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace engine {

static std::unordered_map<std::string, std::vector<Bundle*>> open_bundles;  // by their folders
static std::vector<Bundle*> scene_bundles;

static std::string_view NameOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

Bundle::Bundle(BundleFile file) : file_(std::move(file)) {
  open_bundles[file_.Folder()].push_back(this);
  if (HoldsScenes()) scene_bundles.push_back(this);
  // The maps keep pointers to the entries of file_, and by_path_ even a view of their paths, so
  // the list of entries must not change from here on.
  for (const File& entry : file_.Files()) {
    by_path_.emplace(entry.path, &entry);
    const std::string name = Lower(NameOf(entry.path));
    constexpr int kMostNames = 10;  // a damaged file could make gigabytes of them
    size_t end = name.size();
    for (int i = 0; i < kMostNames && end != name.npos; ++i) {
      by_name_[name.substr(0, end)].push_back(&entry);  // "boat.sprite.json", "boat.sprite" and "boat"
      // A name that begins with a dot brings end to 0. There, end - 1 would wrap round to the
      // largest size and the search would start at the back of the name again.
      end = end ? name.rfind('.', end - 1) : name.npos;
    }
  }
  // All names in a list begin with its key, so the shortest has the least ending: for "boat",
  // "boat.png" comes before "boat.sprite.json". Equal lengths keep the order of the file.
  for (auto& [name, files] : by_name_)
    std::ranges::stable_sort(files, {}, [](const File* entry) { return NameOf(entry->path).size(); });
}

Bundle::~Bundle() {
  const auto neighbours = open_bundles.find(file_.Folder());
  std::erase(neighbours->second, this);
  // A folder without bundles leaves the map, so each list in it has at least one living bundle.
  if (neighbours->second.empty()) open_bundles.erase(neighbours);
  std::erase(scene_bundles, this);
}

/// Where several files fit, the one whose ending adds the least.
const Bundle::File* Bundle::Find(std::string_view name, const Type& wanted) const {
  const auto known = by_name_.find(Lower(name));
  if (known == by_name_.end()) return nullptr;
  // The list is sorted by length, so the first file that can be read as the wanted type is also
  // the best fit.
  const auto found = std::ranges::find_if(
      known->second, [&](const File* file) { return The<AssetReaders>().CanRead(file->path, wanted); });
  return found == known->second.end() ? nullptr : *found;
}

std::shared_ptr<SharedObject> Bundle::Loaded(const File& file, const Type& wanted) const {
  auto [first, last] = assets_.equal_range(&file);
  // An asset read earlier for another type serves as well, if it is an instance of the wanted one.
  for (const auto& [key, asset] : std::ranges::subrange(first, last)) {
    if (wanted.IsInstance(*asset)) return asset;
  }
  return nullptr;
}

AssetFile Bundle::Open(const File& file) const {
  return {file_.Folder() + "/" + file.path, file_.Read(file), FindReferred};
}

std::shared_ptr<SharedObject> Bundle::Read(const File& file, const Type& wanted) {
  if (auto asset = Loaded(file, wanted)) return asset;
  auto asset = The<AssetReaders>().Read(Open(file), wanted);
  // A template is kept even before it is whole. That is how the next LoadMore finds the one it
  // began and goes on with it. If the reader throws, nothing is kept.
  assets_.emplace(&file, asset);
  return asset;
}

static Template* InTheMaking(SharedObject& asset) {
  auto* made = dynamic_cast<Template*>(&asset);
  return made && !made->IsMade() ? made : nullptr;
}

/// Makes a little more of a template. Returns false once it is whole; all other assets are at once. A broken one is
/// forgotten, so that whoever wants it next hears why, too.
bool Bundle::Continue(const File& file, const std::shared_ptr<SharedObject>& asset) {
  Template* made = InTheMaking(*asset);
  try {
    return made && made->Continue();
  } catch (const std::exception& error) {
    // Compares assets, not files, because the same file may also be kept as another type, which
    // stays.
    std::erase_if(assets_, [&](const auto& entry) { return entry.second == asset; });
    throw std::runtime_error(file_.Folder() + "/" + file.path + ": " + error.what());
  }
}

std::shared_ptr<SharedObject> Bundle::ReadOrLog(const File& file, const Type& wanted) {
  std::shared_ptr<SharedObject> whole;
  Guard("The bundle " + Name(), [&] {
    const auto asset = Read(file, wanted);
    while (Continue(file, asset)) {
    }
    // Comes last, so that an exception on the way leaves null to be returned.
    whole = asset;
  });
  return whole;
}

std::shared_ptr<SharedObject> Bundle::FindReferred(const std::string& path, const Type& wanted) {
  // Any slash may end the folder. "ui/common/window" is tried as "common/window" in the folder
  // "ui", then as "window" in "ui/common". Unlike in Find, the case has to match. What no bundle
  // has is looked for in the resources.
  for (size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1)) {
    const auto bundles = open_bundles.find(path.substr(0, slash));
    if (bundles == open_bundles.end()) continue;
    for (Bundle* bundle : std::views::reverse(bundles->second)) {
      for (const std::string& ending : The<AssetReaders>().Endings(wanted)) {
        const auto file = bundle->by_path_.find(path.substr(slash + 1) + ending);
        if (file != bundle->by_path_.end()) return bundle->Read(*file->second, wanted);
      }
    }
  }
  return The<Resources>().Find(path, wanted);
}

std::optional<AssetFile> Bundle::OpenScene(const std::string& name) {
  for (const Bundle* bundle : std::views::reverse(scene_bundles)) {
    for (const File& file : bundle->file_.Files()) {
      if (NameOf(file.path) == name + ".scene.json") return bundle->Open(file);
    }
  }
  return {};
}

bool Bundle::Contains(std::string_view name, const Type& wanted) const { return Find(name, wanted) != nullptr; }

bool Bundle::IsLoaded(std::string_view name, const Type& wanted) const {
  const File* file = Find(name, wanted);
  const auto asset = file ? Loaded(*file, wanted) : nullptr;
  return asset && !InTheMaking(*asset);
}

std::shared_ptr<SharedObject> Bundle::Load(std::string_view name, const Type& wanted) {
  const File* file = Find(name, wanted);
  return file ? ReadOrLog(*file, wanted) : nullptr;
}

bool Bundle::LoadMore(std::string_view name, const Type& wanted) {
  const File* file = Find(name, wanted);
  bool has_more = false;
  if (!file) return false;
  Guard("The bundle " + Name(), [&] {
    std::shared_ptr<SharedObject> asset;
    {
      // Lives only while the asset is read and is gone before Continue, which then does a single
      // step for this call.
      const Template::InPieces in_pieces;
      asset = Read(*file, wanted);
    }
    has_more = Continue(*file, asset);
  });
  return has_more;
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
    // Files of other types are passed over silently, and broken ones are left out, so the result
    // can be shorter than that of Names.
    if (!The<AssetReaders>().CanRead(file.path, wanted)) continue;
    if (auto asset = ReadOrLog(file, wanted)) all.push_back(std::move(asset));
  }
  return all;
}

}  // namespace engine

/*
 * Turns folders of sources into bundles that know their files and which other bundles they need.
 * All folders are read first, because a reference is looked up among the files of every bundle.
 * Then each JSON file is searched for references and handed to PackAsBytes, and at the end the
 * table of templates joins lua_config_client. An error in a file is thrown again with its folder
 * and path in front.
 */
#include "assets/pack/bundle_sources.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "assets/pack/packed_assets.h"
#include "assets/pack/source_files.h"
#include "config/client/app_const.h"
#include "config/data/json_manager.h"
#include "engine/base/text.h"
#include "engine/data/json.h"
#include "engine/device/files.h"

namespace pelm {

using engine::Json;

static BundleSource Read(const std::string& folder, const std::string& name) {
  BundleSource bundle;
  // The first dot parts folder and variant: "ui_common.en" has the folder "ui_common" and the name
  // "ui_common.ormun3d.en". The folder keeps its case, the name is in lower case.
  const size_t dot = name.find('.');
  bundle.content.folder = name.substr(0, dot);
  bundle.content.name =
      engine::Lower(bundle.content.folder + AppConst::ExtName + (dot == name.npos ? "" : name.substr(dot)));
  bundle.content.files = ReadSourceFiles(folder + "/" + name);
  bundle.content.holds_scenes =
      std::ranges::any_of(bundle.content.files, [](const auto& file) { return file.first.ends_with(".scene.json"); });
  return bundle;
}

// References have no ending, files do. So "window" fits "window.template.json" but not
// "window2.template.json", where no dot follows.
static bool HoldsAsset(const BundleSource& bundle, std::string_view path) {
  return std::ranges::any_of(bundle.content.files, [&](const auto& file) {
    return file.first.starts_with(path) && file.first.size() > path.size() && file.first[path.size()] == '.';
  });
}

/// Files name the assets of other bundles by folder and path, "ui_common/window". Of several variants one will do here:
/// the client chooses.
static void FindNeeds(BundleSource& bundle, const Json& json, const std::vector<BundleSource>& all) {
  if (json.is_structured()) {
    for (const Json& part : json) FindNeeds(bundle, part, all);
  } else if (json.is_string()) {
    const std::string_view text = json.get_ref<const std::string&>();
    const size_t slash = text.find('/');
    // Variants share their folder's name, so they don't count as needing each other or themselves.
    if (slash == text.npos || text.substr(0, slash) == bundle.content.folder) return;
    const auto needed = std::ranges::find_if(all, [&](const BundleSource& other) {
      return other.content.folder == text.substr(0, slash) && HoldsAsset(other, text.substr(slash + 1));
    });
    // A text that only looks like a reference, such as "and/or", finds no bundle and adds nothing.
    // The same goes for one whose asset isn't there.
    if (needed != all.end()) bundle.needs.insert(needed->content.name);
  }
}

/// The client asks for templates by their name alone; this table says in which bundle each of them is.
static std::string MakeTemplateDictionary(const std::vector<BundleSource>& all) {
  constexpr std::string_view kEnding = ".template.json";
  std::map<std::string, std::string> dictionary;
  for (const auto& [content, needs] : all) {
    for (const auto& [path, bytes] : content.files) {
      if (!path.ends_with(kEnding)) continue;
      // Without a slash npos + 1 gives 0. In "windows/Shop.template.json" the name starts at 8,
      // and 26 - 14 - 8 = 4 characters are left: "shop" in lower case.
      const size_t start = path.rfind('/') + 1;
      const std::string name = engine::Lower(path.substr(start, path.size() - kEnding.size() - start));
      const std::string bundle = engine::Lower(content.folder) + AppConst::ExtName;
      // emplace keeps an entry that is there already. Variants give the same bundle here, as their
      // ending is left out, and so may have the same template; two different folders may not.
      if (const auto known = dictionary.emplace(name, bundle).first; known->second != bundle) {
        throw std::runtime_error(known->second + " and " + bundle + " both have a template " + name);
      }
    }
  }
  return JsonManager::Serialize(dictionary);
}

std::vector<BundleSource> ReadBundleSources(const std::string& folder) {
  std::vector<BundleSource> all;
  for (const std::string& name : engine::FoldersIn(folder)) all.push_back(Read(folder, name));
  for (BundleSource& bundle : all) {
    for (auto& [path, bytes] : bundle.content.files) {
      if (!path.ends_with(".json")) continue;
      try {
        FindNeeds(bundle, engine::ParseJson(bytes), all);
        PackAsBytes(path, bytes);
      } catch (const std::exception& error) {
        throw std::runtime_error(bundle.content.folder + "/" + path + ": " + error.what());
      }
    }
  }
  const auto client =
      std::ranges::find(all, "lua_config_client", [](const auto& bundle) { return bundle.content.folder; });
  if (client == all.end()) throw std::runtime_error("there is no folder " + folder + "/lua_config_client");
  // Added after the loop, so it stays as Serialize wrote it and isn't searched for references.
  client->content.files.emplace_back("PrefabDict.json", MakeTemplateDictionary(all));
  return all;
}

}  // namespace pelm

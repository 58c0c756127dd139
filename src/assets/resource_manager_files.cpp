// The part of ResourceManager that reads tables, scripts and what is built into the package.

#include <algorithm>
#include <map>

#include "assets/asset_bundle_module.h"
#include "assets/resource_manager.h"
#include "config/files/md5_job.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/asset/data_file.h"
#include "engine/asset/template.h"
#include "engine/base/text.h"
#include "engine/data/text_encoding.h"
#include "engine/material/sprite.h"

namespace pelm {

using engine::The;
using Content = std::optional<std::string>;

constexpr const char* kTableEnding = ".json";

Content ResourceManager::LoadConfig(const std::string& path) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles ? bundles->LoadConfigString(path, kTableEnding) : "";
}

// The path comes without an ending: "client/PrefabDict" is passed on together with ".json".
Content ResourceManager::LoadConfigBytes(const std::string& path) { return LoadFile(path, kTableEnding); }

Content ResourceManager::LoadFile(const std::string& path, const std::string& extension) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  // Without the bundle module there is no value, which LoadMultiVersionConfig then reports as a
  // missing table.
  return bundles ? bundles->LoadConfigBytes(path, extension) : std::nullopt;
}

Content ResourceManager::LoadMultiVersionConfig(const std::string& path) {
  const Content bytes = LoadMultiVersionConfigBytes(path);
  // Reads the raw bytes and decodes them here, whereas LoadConfig gets its text from the bundle
  // module.
  if (bytes) return engine::DecodeText(*bytes);
  DebugLog::LogErrorFormat("LoadMultiVersionConfigBytes找不到配置：{0}", path);
  return {};
}

Content ResourceManager::LoadMultiLngConfig(const std::string& path) {
  // Logged at each call, whether or not the table is found. The reading is the same as in
  // LoadConfig.
  DebugLog::LogWarningFormat("LoadMultiLngConfig:{0}", path);
  return LoadConfig(path);
}

Content ResourceManager::LoadMultiLngConfigBytes(const std::string& path) {
  DebugLog::LogWarningFormat("LoadMultiLngConfigBytes:{0}", path);
  return LoadConfigBytes(path);
}

std::string ResourceManager::GetConfigFileMD5(const std::string& path) {
  const Content text = LoadConfig(path);
  if (!text) throw std::runtime_error("there is no table " + path);
  // The sum is taken over the text that LoadConfig returns, not over the bytes of LoadConfigBytes,
  // so the two must not be mixed when sums are compared.
  return MD5Job::Md5Sum(*text);
}

std::string ResourceManager::GetConfigVariantName() {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles ? bundles->ConfigVariantName : "";
}

Content ResourceManager::LoadLuaFile(const std::string& path) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles ? bundles->LoadLua(path) : std::nullopt;
}

/// Scripts only have the object.
struct HeldTemplates {
  // Owns the templates for as long as the visit's data lasts. The plain pointers that
  // LoadPrefabFromResource returns are kept valid by these entries.
  std::map<std::string, std::shared_ptr<engine::Template>> by_path;
};

engine::SceneObject* ResourceManager::LoadPrefabFromResource(const std::string& path) {
  // A failed load leaves a null entry, so the next call for the same path tries again.
  auto& prefab = OfVisit<HeldTemplates>().by_path[path];
  if (!prefab) prefab = LoadFromLocalRes<engine::Template>(path);
  return prefab ? &prefab->object() : nullptr;
}

std::shared_ptr<engine::Sprite> ResourceManager::LoadSpriteFromResources(const std::string& path,
                                                                         const std::string& name) {
  const auto all = The<engine::Resources>().LoadAll<engine::Sprite>(path);
  // Names must match exactly, and of several sprites with the same name the first is taken.
  const auto found = std::ranges::find(all, name, &engine::Sprite::name);
  return found == all.end() ? nullptr : *found;
}

std::string ResourceManager::GetResourceSaveVersion() {
  // Kept for the whole run of the program, not for a visit. While it is empty, as when the file
  // can't be opened, each call tries to read it again.
  static std::string version;
  if (version.empty()) {
    if (const auto file = The<engine::Resources>().Open("BundleVer.txt"))
      version = engine::Trim(engine::DecodeText(file->bytes));
  }
  return version;
}

std::string ResourceManager::GetResourceSaveLastVersion() {
  const std::string version = GetResourceSaveVersion();
  const auto parts = engine::Split(version, '.');
  return parts.size() < 4 ? "0" : std::string(parts[3]);
}

}  // namespace pelm

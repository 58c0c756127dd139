#include "config/files/file_cache_manager.h"

#include <stdexcept>

#include "engine/data/text_encoding.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;

static void Check(const std::string& error) {
  if (!error.empty()) throw std::runtime_error(error);
}

/// The path of something below the data folder.
static std::string Below(const std::string& name) {
  auto path = engine::PathWithin(The<engine::Folders>().data, name);
  if (!path) throw std::invalid_argument("\"" + name + "\" isn't a place in the data folder");
  return *path;
}

static std::string FileName(const std::string& folder, const std::string& name) { return folder + "/" + name + ".txt"; }

/// Scripts hand back the paths that they got from GetFilePath.
static std::string Known(const std::string& path) {
  const std::string& data = The<engine::Folders>().data;
  if (!path.starts_with(data + "/")) throw std::invalid_argument(path + " doesn't lie in the data folder");
  return Below(path.substr(data.size() + 1));
}

FileCacheManager& FileCacheManager::Instance() {
  static const auto instance = std::make_shared<FileCacheManager>();
  return *instance;
}

std::string FileCacheManager::GetFilePath(const std::string& folder, const std::string& name) {
  const std::string path = Below(FileName(folder, name));
  if (!engine::IsFile(path)) Check(engine::WriteFile(path, ""));
  return path;
}

std::string FileCacheManager::GetContent(const std::string& path) {
  const engine::FileContent file = engine::ReadFile(Known(path));
  Check(file.error);
  std::string text = engine::DecodeText(file.bytes);
  std::erase_if(text, [](char character) { return character == '\n' || character == '\r'; });
  return text;
}

void FileCacheManager::WriteContent(const std::string& path, const std::string& text) {
  Check(engine::WriteFile(Known(path), text));
}

void FileCacheManager::DeleteFile(const std::string& folder, const std::string& name) {
  Check(engine::DeleteFile(Below(FileName(folder, name))));
}

std::optional<std::vector<std::string>> FileCacheManager::GetChildFolders(const std::string& folder) {
  const std::string path = folder.empty() ? The<engine::Folders>().data : Below(folder);
  if (!engine::IsFolder(path)) return {};
  return engine::FoldersIn(path);
}

void FileCacheManager::DeleteFolder(const std::string& folder) {
  if (!folder.empty()) Check(engine::DeleteFolder(Below(folder)));
}

void FileCacheManager::Describe(engine::TypeOf<FileCacheManager>& type) {
  type.ForScripts().Constructor<>()
      .StaticProperty("Instance", &Instance)
      .Method<&FileCacheManager::GetFilePath>()
      .Method<&FileCacheManager::GetContent>()
      .Method<&FileCacheManager::WriteContent>()
      .Method<&FileCacheManager::DeleteFile>()
      .Method<&FileCacheManager::GetChildFolders>()
      .Method<&FileCacheManager::DeleteFolder>();
}

}  // namespace pelm

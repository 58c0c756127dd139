/*
 * Keeps text files for scripts below one root folder. GetFilePath makes sure that a file exists
 * and returns its full path, which scripts then hand to GetContent and WriteContent. Names pass
 * through Below and returned paths through Known, and both throw BadValue for a place outside the
 * root.
 */
#include "config/files/file_cache_manager.h"

#include <stdexcept>

#include "engine/base/service.h"
#include "engine/data/text_encoding.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::Must;

static std::string FileName(const std::string& folder, const std::string& name) { return folder + "/" + name + ".txt"; }

FileCacheManager& FileCacheManager::Instance() {
  static const auto instance = std::make_shared<FileCacheManager>();
  return *instance;
}

std::string FileCacheManager::Root() const {
  const std::string& data = engine::The<engine::Folders>().data;
  return home_.empty() ? data : data + "/" + home_;
}

std::string FileCacheManager::Below(const std::string& name) const {
  auto path = engine::PathWithin(Root(), name);
  if (!path) throw engine::BadValue("\"" + name + "\" isn't a place for files of scripts");
  return *path;
}

/// Scripts hand back the paths that they got from GetFilePath.
std::string FileCacheManager::Known(const std::string& path) const {
  // The slash at the end matters: without it, a root "data/a" would also match "data/ab/x.txt".
  const std::string root = Root() + "/";
  if (!path.starts_with(root)) throw engine::BadValue(path + " isn't a file of scripts");
  return Below(path.substr(root.size()));
}

std::string FileCacheManager::GetFilePath(const std::string& folder, const std::string& name) {
  return Provide(FileName(folder, name));
}

// Creates a missing file empty, so that reading a new path gives an empty text instead of an
// error. A file that exists keeps its content.
std::string FileCacheManager::Provide(const std::string& file) {
  const std::string path = Below(file);
  if (!engine::IsFile(path)) Must(engine::WriteFile(path, ""));
  return path;
}

// Line breaks are taken out, so "a\r\nb" comes back as "ab" and a text of several lines doesn't
// survive writing and reading.
std::string FileCacheManager::GetContent(const std::string& path) {
  std::string text = engine::DecodeText(Must(engine::ReadFile(Known(path))));
  std::erase_if(text, [](char character) { return character == '\n' || character == '\r'; });
  return text;
}

void FileCacheManager::WriteContent(const std::string& path, const std::string& text) {
  const std::string file = Known(path);
  // The part before the last slash is the file's folder. A path obtained before DeleteFolder fails
  // here.
  const bool is_deleted = !engine::IsFolder(file.substr(0, file.rfind('/')));
  if (is_deleted) throw std::runtime_error("the folder of " + path + " isn't there any more");
  Must(engine::WriteFile(file, text));
}

void FileCacheManager::DeleteFile(const std::string& folder, const std::string& name) {
  Must(engine::DeleteFile(Below(FileName(folder, name))));
}

// No value means that the folder doesn't exist; an empty list means that it has no folders in it.
// An empty name stands for the root.
std::optional<std::vector<std::string>> FileCacheManager::GetChildFolders(const std::string& folder) {
  const std::string path = folder.empty() ? Root() : Below(folder);
  if (!engine::IsFolder(path)) return {};
  return engine::FoldersIn(path);
}

void FileCacheManager::DeleteFolder(const std::string& folder) {
  // An empty name is ignored, as it names no folder below the root.
  if (!folder.empty()) Must(engine::DeleteFolder(Below(folder)));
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

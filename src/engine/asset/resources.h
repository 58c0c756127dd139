#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/asset/asset_readers.h"
#include "engine/base/service.h"

namespace engine {

/// The assets that the package brings along, by path without ending: The<Resources>().Load<Template>("ui/login").
///
/// Whoever holds an asset shares it with all who ask for it.
class Resources {
 public:
  Resources();

  /// Null, with a line in the log, if it is missing or broken.
  template <class T>
  std::shared_ptr<T> Load(const std::string& path) {
    return std::static_pointer_cast<T>(Load(path, Type::Of<T>()));
  }
  std::shared_ptr<SharedObject> Load(const std::string& path, const Type& wanted);

  /// The asset itself, or what lies directly in a folder of that name, in the order of their names.
  template <class T>
  std::vector<std::shared_ptr<T>> LoadAll(const std::string& path) {
    std::vector<std::shared_ptr<T>> all;
    for (const auto& asset : LoadAll(path, Type::Of<T>())) all.push_back(std::static_pointer_cast<T>(asset));
    return all;
  }
  std::vector<std::shared_ptr<SharedObject>> LoadAll(const std::string& path, const Type& wanted);

  /// The paths of what lies directly in a folder, in their order. Loads nothing.
  std::vector<std::string> List(const std::string& folder, const Type& wanted) const;

  /// As Load, but throws what Load would write into the log. For readers of files that refer to others.
  std::shared_ptr<SharedObject> Find(const std::string& path, const Type& wanted);

  /// Where files come from. The latest source is asked first, the package itself last.
  struct Source {
    std::function<std::optional<std::string>(const std::string& path)> read;
    std::function<std::vector<std::string>(const std::string& folder)> list;  // the names of the files in it
  };
  void AddSource(Source source);
  std::optional<AssetFile> Open(const std::string& path);

 private:
  std::shared_ptr<SharedObject> Get(const std::string& file, const Type& wanted);  // null if there is no such file

  std::vector<Source> sources_;
  std::multimap<std::string, std::weak_ptr<SharedObject>> known_;  // by file; one may have been read as several types
};

}  // namespace engine

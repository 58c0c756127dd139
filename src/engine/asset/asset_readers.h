#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/service.h"
#include "engine/type/type_of.h"

namespace engine {

/// Finds an asset by its path without ending. Throws if it is missing or broken.
using AssetFinder = std::function<std::shared_ptr<SharedObject>(const std::string& path, const Type& wanted)>;

/// A file that is about to become an asset.
struct AssetFile {
  std::string path;  // "ui/login.template.json"
  std::string bytes;
  AssetFinder find;  // the other assets that it refers to
  std::string name;  // "login": the readers find it filled in
};

namespace detail {
void ReadFields(const AssetFile& file, const Type& type, Object& object);
}

/// How files become assets: The<AssetReaders>().Add<Texture>(".png", ReadPicture).
///
/// The ending of a file and the wanted type decide who reads it. Packages and bundles use the same readers.
class AssetReaders {
 public:
  AssetReaders();

  /// The reader throws if the file is broken.
  template <class T>
  void Add(std::string ending, std::function<std::shared_ptr<T>(const AssetFile& file)> read) {
    readers_.push_back({std::move(ending), &Type::Of<T>(), std::move(read)});
  }

  /// For a class whose described fields stand in a JSON file: a material, a table of settings.
  template <class T>
  void AddDescribed(std::string ending) {
    Add<T>(std::move(ending), [](const AssetFile& file) {
      auto asset = std::make_shared<T>();
      if constexpr (requires { asset->name = file.name; }) asset->name = file.name;
      detail::ReadFields(file, Type::Of<T>(), *asset);
      return asset;
    });
  }

  /// The endings of files that can become something of the wanted type, in the order of adding.
  std::vector<std::string> Endings(const Type& wanted) const;
  bool CanRead(std::string_view path, const Type& wanted) const { return Find(path, wanted) != nullptr; }
  /// Throws if the file is broken. What went wrong begins with its path.
  std::shared_ptr<SharedObject> Read(AssetFile file, const Type& wanted) const;

 private:
  struct Reader {
    std::string ending;
    const Type* type;
    std::function<std::shared_ptr<SharedObject>(const AssetFile& file)> read;
  };
  const Reader* Find(std::string_view path, const Type& wanted) const;

  std::vector<Reader> readers_;
  mutable std::vector<std::string> being_read_;
};

}  // namespace engine

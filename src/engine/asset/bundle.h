#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/asset/asset_readers.h"
#include "engine/asset/bundle_file.h"

namespace engine {

/// Assets that come in a file of their own, apart from the package's resources. What was read is kept as long as the
/// bundle lives; whoever uses an asset may hold it longer.
///
/// Files refer to what lies in a bundle by its folder: "ui_common/window". They find it while that bundle lives, and so
/// do Scenes with the scenes of bundles.
class Bundle : public SharedObject {
 public:
  explicit Bundle(BundleFile file);
  ~Bundle() override;

  const std::string& Name() const { return file_.Name(); }
  bool HoldsScenes() const { return file_.HoldsScenes(); }

  // An asset goes by the name of its file, with or without the ending, whatever the case.
  bool Contains(std::string_view name, const Type& wanted = Type::Of<SharedObject>()) const;
  bool IsLoaded(std::string_view name, const Type& wanted = Type::Of<SharedObject>()) const;
  /// Null if there is no such asset. Null, too, with a line in the log, if it is broken.
  std::shared_ptr<SharedObject> Load(std::string_view name, const Type& wanted = Type::Of<SharedObject>());
  template <class T>
  std::shared_ptr<T> Load(std::string_view name) {
    return std::static_pointer_cast<T>(Load(name, Type::Of<T>()));
  }
  /// The same a little at a time, so that frames can pass meanwhile. Returns false once it is there, or broken.
  bool LoadMore(std::string_view name, const Type& wanted);
  std::vector<std::string> Names(const Type& wanted) const;  // of all that can be had as the wanted type
  /// Those, in the order of the file.
  std::vector<std::shared_ptr<SharedObject>> LoadAll(const Type& wanted = Type::Of<SharedObject>());

  /// The file of a scene that lies in one of the bundles, for Scenes.
  static std::optional<AssetFile> OpenScene(const std::string& name);

 private:
  using File = BundleFile::Entry;

  const File* Find(std::string_view name, const Type& wanted) const;
  std::shared_ptr<SharedObject> Loaded(const File& file, const Type& wanted) const;
  AssetFile Open(const File& file) const;
  std::shared_ptr<SharedObject> Read(const File& file, const Type& wanted);  // throws if it is broken
  bool Continue(const File& file, const std::shared_ptr<SharedObject>& asset);
  std::shared_ptr<SharedObject> ReadOrLog(const File& file, const Type& wanted);
  static std::shared_ptr<SharedObject> FindReferred(const std::string& path, const Type& wanted);

  BundleFile file_;
  std::unordered_map<std::string, std::vector<const File*>> by_name_;  // see Find
  std::unordered_map<std::string_view, const File*> by_path_;
  std::multimap<const File*, std::shared_ptr<SharedObject>> assets_;  // one file may be read as several types
};

}  // namespace engine

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/asset/asset_readers.h"

namespace pelm {

/// All files that a package is made of. They refer to each other as they do in the client.
class Sources {
 public:
  struct File {
    std::string place;  // "bundles/icons.de/Anchor.png", for people
    std::string path;   // "icons/Anchor.png", for other files; empty if none can refer to it
    std::string bytes;
  };

  explicit Sources(const std::string& folder);

  const std::vector<File>& All() const { return files_; }

  /// Makes of a file what the client would make of it. Throws what is wrong with it.
  void Read(const File& file);

 private:
  struct Template {
    std::shared_ptr<engine::SharedObject> content;
    std::string mistakes;
  };

  std::shared_ptr<engine::SharedObject> Find(const std::string& path, const engine::Type& wanted);
  const Template& ReadTemplate(const File& file);
  engine::AssetFile Open(const File& file);
  std::string NearestTo(const std::string& path, const std::vector<std::string>& endings) const;

  std::vector<File> files_;
  std::map<std::string, const File*> by_path_;
  std::map<const File*, Template> templates_;
};

}  // namespace pelm

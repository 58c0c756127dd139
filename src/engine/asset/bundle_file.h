#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// A file that holds many: the form in which asset bundles come. Each file in it is compressed by itself, so that one
/// can be read without the others.
///
///     8 bytes  "Bundle 1"
///     4        size of the table, compressed               numbers are little-endian
///     4        size of the table
///     table    4      1 if it holds scenes, else 0
///              text   the name of the bundle               a text is a size of 2 bytes, and so many in UTF-8
///              text   the folder that its files belong to
///              and for each file:
///              4      its size, compressed
///              4      its size
///              text   its path in the folder
///     and the files in the same order
///
/// What is compressed is a zlib stream and ends with its checksum.
class BundleFile {
 public:
  // These throw if it is no bundle.
  /// The callback is told of damage that this or Read finds.
  static BundleFile Open(const std::string& path, std::function<void()> on_damage = {});
  static BundleFile FromBytes(std::string bytes);

  struct Entry {
    std::string path;
    size_t size;
    uint64_t offset;  // in the file
    size_t compressed_size;
  };
  const std::string& Name() const { return name_; }
  const std::string& Folder() const { return folder_; }
  bool HoldsScenes() const { return holds_scenes_; }
  const std::vector<Entry>& Files() const { return files_; }

  std::string Read(const Entry& file) const;  // throws if it is damaged

  /// What a bundle is made of.
  struct Content {
    std::string name, folder;
    bool holds_scenes = false;
    std::vector<std::pair<std::string, std::string>> files;  // path and bytes
  };
  static std::string Write(const Content& content);

 private:
  using Source = std::function<std::string(uint64_t offset, size_t size)>;  // returns a part of the bytes, or throws
  BundleFile(Source read, uint64_t size);

  Source read_;
  std::function<void()> on_damage_;
  std::string name_, folder_;
  bool holds_scenes_ = false;
  std::vector<Entry> files_;
};

}  // namespace engine

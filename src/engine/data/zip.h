#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The files of a zip archive. It reads no further than one asks it to.
class ZipReader {
 public:
  /// Throws std::runtime_error if it is no archive, or if its files would take more than `most` bytes.
  explicit ZipReader(std::string bytes, size_t most = size_t{1} << 30);

  struct Entry {
    std::string name;  // "folder/file.txt"; a folder ends with "/"
    size_t size;
    size_t compressed_size, place;
    int method;
    bool is_enciphered;
    uint32_t checksum;
  };
  const std::vector<Entry>& Entries() const { return entries_; }
  std::string Read(const Entry& entry) const;  // throws std::runtime_error if it is damaged

 private:
  std::string bytes_;
  std::vector<Entry> entries_;
};

/// Makes a zip archive. Several files may have the same name.
class ZipWriter {
 public:
  explicit ZipWriter(int level = 6) : level_(level) {}  // 0 to 9
  void Add(const std::string& name, std::string_view bytes);
  std::string Finish();  // the whole archive

 private:
  const int level_;
  int count_ = 0;
  std::string files_, directory_;
};

}  // namespace engine

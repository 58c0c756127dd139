#pragma once

#include <cstdint>
#include <string>

namespace engine {

/// A file that is read in parts. It stays the one that was opened when WriteFile replaces it.
class FileReader {
 public:
  explicit FileReader(std::string path);  // throws std::runtime_error if it can't be read, as the others do
  ~FileReader();
  FileReader(const FileReader&) = delete;
  FileReader& operator=(const FileReader&) = delete;

  uint64_t Size() const;
  /// All of that part. Throws if the file has become shorter meanwhile.
  std::string Read(uint64_t offset, size_t size) const;

 private:
  std::string path_;
  int descriptor_;
};

}  // namespace engine

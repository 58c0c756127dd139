#pragma once

#include <cstdio>
#include <string>

namespace engine {

/// A file that is written bit by bit and takes its place, or that of the old one, when it is complete.
class PartFile {
 public:
  explicit PartFile(std::string path);
  ~PartFile();  // leaves nothing behind, unless it was completed
  PartFile(const PartFile&) = delete;
  PartFile& operator=(const PartFile&) = delete;

  const std::string& path() const { return path_; }
  bool Write(const char* bytes, size_t count);
  bool Complete(bool waits_for_disk = true);

 private:
  std::string path_, part_;
  std::FILE* file_;
};

}  // namespace engine

#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The bytes of a file. Only those that somebody looks at are read.
///
/// They stay as they are when WriteFile replaces the file.
class MappedFile {
 public:
  explicit MappedFile(const std::string& path);  // throws std::runtime_error if it can't be read
  ~MappedFile();
  MappedFile(const MappedFile&) = delete;
  MappedFile& operator=(const MappedFile&) = delete;

  std::string_view Bytes() const { return bytes_; }

 private:
  std::string_view bytes_;
};

}  // namespace engine

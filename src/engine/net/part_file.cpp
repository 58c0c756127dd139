#include "engine/net/part_file.h"

#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <utility>

#include "engine/device/files.h"

namespace engine {

static std::string PartName(const std::string& path) {
  static std::atomic<int> count = 0;  // two downloads of one file don't write into each other's part
  return path + "." + std::to_string(++count) + std::string(kUnfinished);
}

static std::FILE* Open(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path();
  if (!folder.empty() && !MakeFolder(folder).empty()) return nullptr;
  return std::fopen(path.c_str(), "wbe");
}

PartFile::PartFile(std::string path) : path_(std::move(path)), part_(PartName(path_)), file_(Open(part_)) {}

PartFile::~PartFile() {
  if (!file_) return;
  std::fclose(file_);
  std::remove(part_.c_str());
}

bool PartFile::Write(const char* bytes, size_t count) { return file_ && std::fwrite(bytes, 1, count, file_) == count; }

bool PartFile::Complete(bool waits_for_disk) {
  // All of it is on the disk before the old one goes.
  if (!file_ || std::fflush(file_) != 0 || (waits_for_disk && fsync(fileno(file_)) != 0)) return false;
  if (std::rename(part_.c_str(), path_.c_str()) != 0) return false;
  return std::fclose(std::exchange(file_, nullptr)) == 0;
}

}  // namespace engine

/*
 * Maps a whole file read-only into memory and exposes it as a view, which lasts as long as the
 * object.
 */
#include "engine/device/mapped_file.h"

#include <errno.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>
#include <system_error>

namespace engine {

MappedFile::MappedFile(const std::string& path) {
  const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat about {};
  bool is_mapped = descriptor >= 0 && fstat(descriptor, &about) == 0;
  // mmap refuses a length of 0, so an empty file counts as read and leaves an empty view, which
  // the destructor skips.
  if (is_mapped && about.st_size > 0) {
    void* start = mmap(nullptr, about.st_size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    is_mapped = start != MAP_FAILED;
    if (is_mapped) bytes_ = {static_cast<const char*>(start), static_cast<size_t>(about.st_size)};
  }
  // Kept before close can change errno. The mapping itself outlives the descriptor.
  const std::error_code error(errno, std::generic_category());
  if (descriptor >= 0) close(descriptor);
  if (!is_mapped) throw std::runtime_error("can't read " + path + ": " + error.message());
}

MappedFile::~MappedFile() {
  if (!bytes_.empty()) munmap(const_cast<char*>(bytes_.data()), bytes_.size());
}

}  // namespace engine

/*
 * Reads any part of a file through one descriptor that stays open for the object's life. Failures
 * become exceptions that name the path.
 */
#include "engine/device/file_reader.h"

#include <errno.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>
#include <system_error>

namespace engine {

[[noreturn]] static void Fail(const std::string& path, const std::string& problem) {
  throw std::runtime_error("can't read " + path + ": " + problem);
}
// Call it directly after the failed call, before something else changes errno.
[[noreturn]] static void FailWithLastError(const std::string& path) {
  Fail(path, std::error_code(errno, std::generic_category()).message());
}

FileReader::FileReader(std::string path)
    : path_(std::move(path)), descriptor_(open(path_.c_str(), O_RDONLY | O_CLOEXEC)) {
  // When the constructor throws, the destructor doesn't run, so close isn't called with -1.
  if (descriptor_ < 0) FailWithLastError(path_);
}

FileReader::~FileReader() { close(descriptor_); }

uint64_t FileReader::Size() const {
  struct stat about {};
  if (fstat(descriptor_, &about) != 0) FailWithLastError(path_);
  return about.st_size;
}

std::string FileReader::Read(uint64_t offset, size_t size) const {
  std::string bytes(size, '\0');
  for (size_t done = 0; done < size;) {
    // pread may deliver less than was asked, hence the loop. It leaves the descriptor's position
    // alone, so reads don't depend on one another.
    const ssize_t more = pread(descriptor_, bytes.data() + done, size - done, static_cast<off_t>(offset + done));
    if (more < 0 && errno != EINTR) FailWithLastError(path_);
    if (more == 0) Fail(path_, "its end is missing");
    if (more > 0) done += more;
  }
  return bytes;
}

}  // namespace engine

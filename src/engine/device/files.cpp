/*
 * Finds, reads, replaces and deletes files and folders, and reports failures as texts instead of
 * exceptions, except in Must. Reading and writing share a small owner of a descriptor. Writing
 * goes to a file with an unfinished name beside the target and then renames it, while listings and
 * path checks leave such names out. Path checks look at the name itself first and then at where
 * links lead.
 */
#include "engine/device/files.h"

#include <errno.h>
#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

// No error gives an empty text, so callers can return the result as it is.
static std::string Problem(const char* doing, const std::string& path, std::error_code error) {
  return error ? std::string("can't ") + doing + " " + path + ": " + error.message() : "";
}
// Reads errno, so it must come before any call that may change it.
static std::string LastProblem(const char* doing, const std::string& path) {
  return Problem(doing, path, std::error_code(errno, std::generic_category()));
}

// The user database helps out where HOME is unset or empty, as it may be for a service.
static std::string HomeOfUser() {
  const char* home = std::getenv("HOME");
  if (home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : "";
}

Folders::Folders() {
  std::error_code error;
  const fs::path program = fs::read_symlink("/proc/self/exe", error);
  package = program.parent_path() / "package";
  const char* user_data = std::getenv("XDG_DATA_HOME");
  const std::string home = HomeOfUser();
  if (user_data && *user_data)
    data = fs::path(user_data) / program.filename();
  else if (!home.empty())
    data = fs::path(home) / ".local/share" / program.filename();
}

std::optional<std::string> PathWithin(const std::string& folder, std::string_view name) {
  const fs::path relative = name;
  // A zero byte would end the path early in system calls, so that another file would be opened
  // than was checked.
  if (relative.is_absolute() || name.find('\0') != name.npos || name.ends_with(kUnfinished)) return {};
  // Compares whole parts of the path: "a/../b" is refused, "a..b" is not.
  if (std::ranges::find(relative, "..") != relative.end()) return {};

  std::error_code root_error, path_error;
  // Resolves links in the part that exists and accepts a rest that doesn't, so files yet to be
  // made pass too. If a link in /data leads to /etc, the relative path is "../etc" and is refused
  // below.
  const fs::path root = fs::weakly_canonical(folder, root_error);
  const fs::path below = fs::weakly_canonical(root / relative, path_error).lexically_relative(root);
  // The test for empty must stand before begin() is dereferenced.
  if (root_error || path_error || below.empty() || below == "." || *below.begin() == "..") return {};
  // Built from the folder as it was given, not from the resolved root.
  return folder + (folder.ends_with('/') ? "" : "/") + std::string(name);
}

bool IsFile(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool IsFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

template <class Test>
static std::vector<std::string> NamesIn(const std::string& folder, Test test) {  // but what isn't finished
  std::vector<std::string> names;
  std::error_code error;
  // With an error code nothing is thrown: a folder that can't be opened gives no names, and an
  // error on the way ends the list there.
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    const std::string name = entry->path().filename();
    if (!name.ends_with(kUnfinished) && test(entry->path())) names.push_back(name);
  }
  // The file system promises no order.
  std::ranges::sort(names);
  return names;
}
std::vector<std::string> FilesIn(const std::string& folder) { return NamesIn(folder, IsFile); }
std::vector<std::string> FoldersIn(const std::string& folder) { return NamesIn(folder, IsFolder); }

namespace {

// Owns a descriptor, or -1 if opening failed; test it before reading or writing.
class OpenFile {
 public:
  OpenFile(const std::string& path, int flags) : descriptor_(open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
  ~OpenFile() { Close(); }
  explicit operator bool() const { return descriptor_ >= 0; }

  bool ReadAll(std::string& bytes) {
    struct stat about {};
    if (fstat(descriptor_, &about) != 0) return false;
    // A file that reports size 0, as many in /proc do, starts with 1 byte and doubles: 1, 2, 4.
    bytes.resize(about.st_size + 1);  // one more, so that the end shows without growing
    for (size_t size = 0;;) {
      const ssize_t more = read(descriptor_, bytes.data() + size, bytes.size() - size);
      if (more < 0 && errno != EINTR) return false;
      if (more == 0) return bytes.resize(size), true;
      size += std::max<ssize_t>(more, 0);
      // There must be room left, since a read of 0 bytes returns 0 and would look like the end.
      if (size == bytes.size()) bytes.resize(size * 2);
    }
  }

  bool WriteAll(std::string_view bytes) {
    while (!bytes.empty()) {
      const ssize_t written = write(descriptor_, bytes.data(), bytes.size());
      if (written < 0 && errno != EINTR) return false;
      // write may take only a part; an interrupted call takes nothing and is repeated.
      bytes.remove_prefix(std::max<ssize_t>(written, 0));
    }
    return true;
  }
  bool WaitForDisk() { return fsync(descriptor_) == 0; }

  // Forgets the descriptor before closing it, so the destructor can't close a number that
  // meanwhile belongs to another file. Writers call this themselves because close can report a
  // failed write.
  bool Close() { return descriptor_ < 0 || close(std::exchange(descriptor_, -1)) == 0; }

 private:
  int descriptor_;
};

}  // namespace

FileContent ReadFile(const std::string& path) {
  FileContent content;
  OpenFile file(path, O_RDONLY);
  // Replaces the whole content, so bytes read before a failure don't remain.
  if (!file || !file.ReadAll(content.bytes)) content = {"", LastProblem("read", path)};
  return content;
}

static std::string Write(const std::string& path, std::string_view bytes, bool waits) {
  // Empty for a bare name such as "a.txt", which needs no folder made.
  const std::string folder = fs::path(path).parent_path();
  if (std::string error = folder.empty() ? "" : MakeFolder(folder); !error.empty()) return error;

  // The new content takes the old one's place only when all of it is on the disk.
  const std::string fresh = path + std::string(kUnfinished);
  // In the same folder, because rename can't cross file systems. O_TRUNC clears what an
  // interrupted run left behind.
  OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
  if (!file) return LastProblem("write", path);
  // The order matters: each step runs only if those before it succeeded. A rename before the bytes
  // are on the disk could leave the final name with incomplete content after a power cut.
  if (file.WriteAll(bytes) && (!waits || file.WaitForDisk()) && file.Close() &&
      rename(fresh.c_str(), path.c_str()) == 0)
    return "";
  // The text is made before unlink can change errno.
  std::string error = LastProblem("write", path);
  unlink(fresh.c_str());
  return error;
}

std::string WriteFile(const std::string& path, std::string_view bytes) { return Write(path, bytes, true); }
std::string WriteFileSoon(const std::string& path, std::string_view bytes) { return Write(path, bytes, false); }

void Must(const std::string& error) {
  if (!error.empty()) throw std::runtime_error(error);
}

std::string Must(FileContent content) {
  Must(content.error);
  return std::move(content.bytes);
}

void WaitForDisk(const std::string& folder) {
  const int file = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  // Covers the whole file system that holds the folder, not just the folder.
  syncfs(file);
  close(file);
}

std::string MakeFolder(const std::string& path) {
  std::error_code error;
  // A folder that exists already is no error.
  fs::create_directories(path, error);
  return Problem("make the folder", path, error);
}

std::string DeleteFile(const std::string& path) {
  if (unlink(path.c_str()) == 0 || errno == ENOENT) return "";
  return LastProblem("delete", path);
}

std::string DeleteFolder(const std::string& path) {
  std::error_code error;
  // Removes links themselves, not what they lead to.
  fs::remove_all(path, error);
  return Problem("delete", path, error);
}

}  // namespace engine

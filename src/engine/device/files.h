#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where the client's files are: The<Folders>().data + "/log". Options and tests may set other places at the start.
struct Folders {
  Folders();

  std::string package;  // came with the program and is only read: "package" beside it
  std::string data;     // kept from run to run: in the user's own data folder
};

/// How the name of a file ends that WriteFile or a download hasn't finished. No other's does.
inline constexpr std::string_view kUnfinished = ".~new";

/// The path of a file or folder below `folder`, or empty if the name leads elsewhere: by "..", from the root, through a
/// link, or to the folder itself. Every name that a server, a file or a script chose goes through here.
std::optional<std::string> PathWithin(const std::string& folder, std::string_view name);

bool IsFile(const std::string& path);
bool IsFolder(const std::string& path);
std::vector<std::string> FilesIn(const std::string& folder);  // names only, sorted; empty if there is no such folder
std::vector<std::string> FoldersIn(const std::string& folder);

struct FileContent {
  std::string bytes;
  std::string error;  // empty if the file was read
  explicit operator bool() const { return error.empty(); }
};
FileContent ReadFile(const std::string& path);

// These return an error text for the log, which is empty if all went well.

/// Replaces the whole file, or makes it with the folders that it needs. Whoever reads it finds the old content or the
/// new one, also after a crash half-way.
[[nodiscard]] std::string WriteFile(const std::string& path, std::string_view bytes);
/// For many files at once: a power cut may take them until WaitForDisk has come back.
[[nodiscard]] std::string WriteFileSoon(const std::string& path, std::string_view bytes);
[[nodiscard]] std::string MakeFolder(const std::string& path);
[[nodiscard]] std::string DeleteFile(const std::string& path);    // one that isn't there is no error, here and below
[[nodiscard]] std::string DeleteFolder(const std::string& path);  // with all that is in it

/// Throws std::runtime_error with the error, if there is one: std::string bytes = Must(ReadFile(path));
std::string Must(FileContent content);
void Must(const std::string& error);

void WaitForDisk(const std::string& folder);  // until a power cut can't take anything that was written there before

}  // namespace engine

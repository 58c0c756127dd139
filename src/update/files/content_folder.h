#pragma once

#include <future>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "update/files/file_list.h"

namespace pelm {

/// The folder that content is downloaded to, and what the client knows of its files.
///
/// A run may end at any moment: every file there is an old one or a new one. What replaces the manifest and the version
/// waits beside them until all else is there.
class ContentFolder {
 public:
  static std::string Path(const std::string& name);

  // ---- The server's list. Its digest is published beside it, and tells whether the copy kept here is still right.
  static bool HasServerList();
  bool ReadServerList();                                                 // false if the copy is damaged
  bool IsServerListNew(std::string_view digest);                         // compared with the digest at the server now
  bool StoreServerList(std::string_view digest, std::string_view text);  // false if it is damaged, or can't be stored
  const std::string& ServerDigest() const { return server_digest_; }

  FileList server, package, downloads;  // the last are those that are whole
  void ReadOwnLists();                  // those of the package and of the downloads

  // ---- Downloads.
  void Arrived(const AssetBundleMD5& file);  // whole
  /// Finds files that are there and whole, although the list of downloads has no word of them: a run ended too early.
  std::set<std::string> FindArrived(const std::vector<std::string>& names);
  void SaveDownloads();     // writes their list, if it has changed, on a thread of its own
  void RemoveLeftovers();   // deletes what is left of downloads that never ended
  static void DeleteAll();  // every file; folders stay

  // ---- The version that the content has, and its manifest.
  static constexpr const char* kVersion = "client.json";
  static std::optional<std::string> Version();                                // none without that file
  static bool KeepForLater(const std::string& name, std::string_view bytes);  // false if it can't be stored
  static void TakeOver();                                                     // what was kept for later

 private:
  bool Check(std::string_view digest);

  std::string server_digest_;
  bool has_changed_ = false;  // the list of downloads
  std::future<void> saving_;
};

/// The text of a file in the package's content folder, deciphered if need be. Empty if there is none.
std::string ReadPackageText(const std::string& name);

}  // namespace pelm

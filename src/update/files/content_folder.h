#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/routine/routine.h"
#include "update/files/file_list.h"

namespace pelm {

/// The folder that content is downloaded to, and what the client knows of its files.
///
/// A run may end at any moment: every file there is an old one or a new one. What replaces the manifest and the version
/// waits beside them until all else is there.
///
/// There may be tens of thousands of files. What looks at all of them is a routine: another thread does it, and the
/// frames go on.
class ContentFolder {
 public:
  static std::string Path(const std::string& name);
  static bool SaveBytesToFile(const std::string& name, std::string_view bytes);  // false if it can't be stored

  // ---- The server's list. Its digest is published beside it, and tells whether the copy kept here is still right.
  static bool ExistsDPathFileList();
  engine::RoutineOf<bool> ReadAndCheckFileListMD5(std::string digest);
  engine::RoutineOf<bool> StoreFileList(std::string digest, std::string list);  // false if they don't fit, or can't be
  const std::string& ServerDigest() const { return server_digest_; }            // empty if the list below isn't known

  FileList server, package, downloads;       // the last are those that are whole
  engine::Routine ReadFileListJsonVerify();  // those of the package and of the downloads

  // ---- Downloads.
  void AddToFileTxtVerify(const AssetBundleMD5& file);  // it is whole
  /// Finds files that are there and whole, although the list of downloads has no word of them: a run ended too early.
  /// Returns those that aren't.
  engine::RoutineOf<std::vector<AssetBundleMD5>> FindArrived(std::vector<AssetBundleMD5> wanted);
  void SaveDownloads();    // writes their list, if it has changed, on a thread of its own
  static bool IsSaving();  // a slow disk may take its time, and this folder may be gone by then
  /// Deletes what is left of downloads that never ended, and the list of those that are whole if one turned out not to
  /// be: then FindArrived looks at each of them.
  void RemoveLeftovers();
  static void DeleteAll();  // every file; folders stay

  // ---- The version that the content has, and its manifest.
  static constexpr const char* kVersion = "client.json";
  static std::optional<std::string> LoadVersionFileFromCacheJsonFile();       // none without that file
  static bool KeepForLater(const std::string& name, std::string_view bytes);  // false if it can't be stored
  static void RefreshDPathManifestFileAndClientJson();                        // takes over what was kept for later

 private:
  bool TakeFileList(std::optional<FileList>& list, const std::string& digest);

  std::string server_digest_;
  bool has_changed_ = false;  // the list of downloads
};

/// The text of a file in the package's content folder, deciphered if need be. Empty if there is none.
std::string ReadPackageText(const std::string& name);

}  // namespace pelm

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/routine/routine.h"
#include "update/files/content_folder.h"
#include "update/files/content_places.h"
#include "update/patch/patch_download.h"

namespace pelm {

/// Keeps the game's content up to date: knows which copy is the current one, and downloads what the server has newer.
///
/// What fails is tried until it works; the player is asked each time. If such a question goes away without an answer,
/// that is an exception.
class ContentUpdate {
 public:
  ContentServer server;

  engine::Routine InitClientVersion();  // finds out what there is on this device, and which version that is
  ClientVersionNewType ClientVersionType() const { return current_; }
  void ChangeClientVersion2ServerNew();

  static bool IsMiniClient();  // the package came without content, and it isn't all there yet

  engine::Routine TryDownloadClientVersionFile();  // the server's version; it holds once all of its content is there
  engine::Routine BringUpToDate();                 // afterwards the asset bundles can be loaded
  void Finish();                                   // to be called when they have been
  engine::RoutineOf<bool> IsComplete();            // only looks whether the server has something newer

 private:
  void SetCurrent(ClientVersionNewType current);
  bool IsServerNewer() const;
  static void SetMiniClient(bool is_mini);

  engine::Routine TryDownloadFileTxt();
  std::string FolderOfManifest() const;
  engine::Routine FindManifest();
  void CheckLocalPathABFileList();
  void KeepVersion() const;
  engine::Routine DownloadPatch();
  void LogPatch(const std::vector<AssetBundleMD5>& files) const;
  engine::Routine AskForLargePatch(int64_t bytes);
  engine::Routine ShowProgress(const PatchDownload& patch);
  engine::Routine TryPatchAgain();

  /// Until the file is there and `take` has found it right.
  using Take = bool (*)(const std::string& bytes, bool is_server_newer);
  engine::RoutineOf<std::string> FetchUpdateFile(std::string name, int question, Take take = nullptr);

  ContentFolder folder_;
  ContentPlaces places_;
  ClientVersionNewType current_ = ClientVersionNewType::None;
};

}  // namespace pelm

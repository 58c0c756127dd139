#pragma once

#include <optional>
#include <string>

#include "engine/routine/routine.h"
#include "update/files/content_folder.h"
#include "update/files/content_places.h"

namespace pelm {

/// Keeps the game's content up to date: knows which copy is the current one, and downloads what the server has newer.
///
/// What takes time gives false if the player was asked about a failure and the question went away without an answer.
class ContentUpdate {
 public:
  std::string url;  // where the server has it; there is a folder for each platform

  void Begin();  // finds out what there is on this device, and which version that is
  ClientVersionNewType Current() const { return current_; }
  void ServerIsNewer();

  static bool IsMini();  // the package came without content, and it isn't all there yet

  engine::RoutineOf<bool> FetchVersion();   // that of the server's content; it holds once all of that is there
  engine::RoutineOf<bool> BringUpToDate();  // afterwards the asset bundles can be loaded
  void Finish();                            // to be called when they have been
  engine::RoutineOf<bool> IsComplete();     // only looks whether the server has something newer

 private:
  void SetCurrent(ClientVersionNewType current);
  bool IsServerNewer() const;
  static void SetMini(bool is_mini);

  engine::RoutineOf<bool> FetchServerList();
  engine::RoutineOf<bool> FindManifest();
  void FindMissing();
  engine::RoutineOf<bool> DownloadMissing();
  engine::Routine AskForLargePatch(double megabytes);

  /// Until the file is there and `take` has found it right. The player is asked each time that it isn't.
  using Take = bool (*)(const std::string& bytes, bool is_server_newer);
  engine::RoutineOf<std::optional<std::string>> Fetch(std::string name, int question, Take take = nullptr);

  ContentFolder folder_;
  ContentPlaces places_;
  ClientVersionNewType current_ = ClientVersionNewType::None;
  bool may_download_ = false;  // the player has agreed to a large patch, or it is a small one
  int64_t arrived_ = 0;        // bytes of this patch
};

}  // namespace pelm

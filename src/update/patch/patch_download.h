#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/files/asset_bundle_md5.h"
#include "engine/net/http.h"
#include "update/http_downloader.h"

namespace pelm {

/// Where the server's content lies: in a folder that several servers have alike.
struct ContentServer {
  std::shared_ptr<HttpDownloader> servers;
  std::string folder;  // "main/assets"

  std::string Path(const std::string& name) const;  // each platform has a folder of its own there
};

/// Downloads content files into their folder. Only what is as the file list says gets there.
///
/// It goes on by itself. A file that can't be had doesn't keep the others back, unless there are many such files.
class PatchDownload {
 public:
  using Arrival = std::function<void(const AssetBundleMD5& file)>;
  PatchDownload(ContentServer server, Arrival on_arrival);
  ~PatchDownload();
  PatchDownload(const PatchDownload&) = delete;

  /// These files, and no others. Those that are under way stay so, and those that have failed are tried again.
  void Want(const std::vector<AssetBundleMD5>& files);
  bool IsDone() const { return waiting_.empty() && running_.empty() && failures_ == 0; }
  bool HasFailed() const { return failures_ > 0; }  // the player has to be asked

  // Bytes, since the beginning.
  int64_t NeedDownLoadAllSize() const { return total_; }
  int64_t Received() const;  // also of files that aren't complete yet

 private:
  struct File {
    AssetBundleMD5 wanted;
    std::optional<engine::HttpRequest> request;
    engine::RoutineHandle run;
  };
  void Begin();
  engine::Routine Fetch(std::string name);

  const ContentServer server_;
  const Arrival on_arrival_;
  std::deque<AssetBundleMD5> waiting_;
  std::map<std::string, File> running_;
  size_t failures_ = 0;
  int64_t total_ = 0, arrived_ = 0;
};

}  // namespace pelm

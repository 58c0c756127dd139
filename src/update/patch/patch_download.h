#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "assets/files/asset_bundle_md5.h"
#include "engine/net/http.h"

namespace pelm {

/// Downloads content files into their folder. Only what is as the file list says gets there.
///
/// A file that fails is tried again, as HttpDownloader does. Once one has failed for good nothing new is begun: the
/// player has to be asked.
class PatchDownload {
 public:
  /// The address ends with "/".
  PatchDownload(std::string address, std::vector<AssetBundleMD5> files);

  std::vector<AssetBundleMD5> Continue();  // once a frame; gives those that have arrived since
  bool IsDone() const { return waiting_.empty() && running_.empty(); }
  bool HasFailed() const { return has_failed_; }

  // Bytes.
  int64_t Total() const { return total_; }
  int64_t Arrived() const { return arrived_; }
  int64_t Received() const;  // also of files that aren't complete yet

 private:
  struct File {
    AssetBundleMD5 wanted;
    size_t attempt = 0;
    double start = 0;                            // not before
    std::optional<engine::HttpRequest> request;  // while it is under way
  };
  void Begin(File& file);
  void Failed(File file);

  const std::string address_;
  std::deque<AssetBundleMD5> waiting_;
  std::vector<File> running_;
  int64_t total_ = 0, arrived_ = 0;
  bool has_failed_ = false;
};

}  // namespace pelm

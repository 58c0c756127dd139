#include "update/patch/patch_download.h"

#include <algorithm>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "update/files/content_folder.h"
#include "update/http_downloader.h"

namespace pelm {

using engine::The;

/// More than are transferred at once, so that the next ones needn't wait for a frame.
static constexpr size_t kAhead = 128;

static double Now() { return The<engine::Clock>().UnscaledTime(); }

PatchDownload::PatchDownload(std::string address, std::vector<AssetBundleMD5> files)
    : address_(std::move(address)), waiting_(files.begin(), files.end()) {
  for (const AssetBundleMD5& file : files) total_ += file.size;
}

int64_t PatchDownload::Received() const {
  int64_t received = arrived_;
  for (const File& file : running_) {
    if (file.request) received += std::min(file.request->ReceivedBytes(), file.wanted.size);
  }
  return received;
}

std::vector<AssetBundleMD5> PatchDownload::Continue() {
  std::vector<AssetBundleMD5> arrived;
  for (File& file : std::exchange(running_, {})) {
    if (!file.request && Now() >= file.start) Begin(file);
    if (!file.request || !file.request->IsDone()) {
      running_.push_back(std::move(file));
    } else if (file.request->Error().empty()) {
      arrived_ += file.wanted.size;
      arrived.push_back(std::move(file.wanted));
    } else {
      Failed(std::move(file));
    }
  }
  for (; !has_failed_ && !waiting_.empty() && running_.size() < kAhead; waiting_.pop_front()) {
    Begin(running_.emplace_back(File{waiting_.front()}));
  }
  return arrived;
}

void PatchDownload::Begin(File& file) {
  file.request =
      The<engine::Http>().Download(address_ + file.wanted.name, ContentFolder::Path(file.wanted.name), file.wanted.MD5);
}

void PatchDownload::Failed(File file) {
  const std::string error = file.request->Error();
  The<engine::Log>().Warning("[HttpDownloader]" + address_ + file.wanted.name + ",error:" + error +
                             ",retry:" + std::to_string(++file.attempt));
  // Another file stays another file, however often one asks.
  if (file.attempt == std::size(HttpDownloader::kPauses) || error == engine::Http::kOtherFile) {
    has_failed_ = true;
    waiting_.push_front(std::move(file.wanted));
  } else {
    file.request.reset();
    file.start = Now() + HttpDownloader::kPauses[file.attempt];
    running_.push_back(std::move(file));
  }
}

}  // namespace pelm

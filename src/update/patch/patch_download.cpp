/*
 * Keeps a set of content files downloading until none is left or too many have failed. Want sorts
 * the wished files into running and waiting ones, and Begin starts a routine for each waiting file
 * while there is room. When a routine ends, it takes its entry out, counts an arrival or a
 * failure, and calls Begin again.
 */
#include "update/patch/patch_download.h"

#include <algorithm>
#include <utility>

#include "engine/base/service.h"
#include "engine/device/device.h"
#include "update/files/content_folder.h"

namespace pelm {

using engine::The;

/// More than are transferred at once, so that the next ones needn't wait for a frame.
static constexpr size_t kAhead = 128;
static constexpr size_t kMostFailures = engine::Http::kMostAtOnce;

std::string ContentServer::Path(const std::string& name) const {
  return folder + "/" + The<engine::Device>().platform + "/" + name;
}

PatchDownload::PatchDownload(ContentServer server, Arrival on_arrival)
    : server_(std::move(server)), on_arrival_(std::move(on_arrival)) {}

PatchDownload::~PatchDownload() {
  for (auto& [name, file] : running_) file.run.Stop();
}

void PatchDownload::Want(const std::vector<AssetBundleMD5>& files) {
  auto former = std::exchange(running_, {});
  waiting_.clear();
  failures_ = 0;
  // Bytes that have arrived stay in both sums: with 30 arrived and files of 70 wanted, the total
  // is 100.
  total_ = arrived_;
  for (const AssetBundleMD5& file : files) {
    total_ += file.size;
    const auto known = former.find(file.name);
    if (known != former.end() && known->second.wanted.MD5 == file.MD5)
      running_.insert(former.extract(known));
    else
      waiting_.push_back(file);
  }
  // What is left here is unwanted or has another MD5. It stops before Begin starts a new download
  // under the same name.
  for (auto& [name, file] : former) file.run.Stop();
  Begin();
}

int64_t PatchDownload::Received() const {
  int64_t received = arrived_;
  for (const auto& [name, file] : running_) {
    if (file.request) received += std::min(file.request->ReceivedBytes(), file.wanted.size);
  }
  return received;
}

void PatchDownload::Begin() {
  while (!waiting_.empty() && running_.size() < kAhead && failures_ < kMostFailures) {
    const AssetBundleMD5 next = std::move(waiting_.front());
    waiting_.pop_front();
    running_[next.name].wanted = next;
    const engine::RoutineHandle run = The<engine::Routines>().Start(Fetch(next.name));
    running_.at(next.name).run = run;
  }
}

/// A name may hold letters that mean something else in an address.
static std::string Escaped(const std::string& name) {
  // One pass, so the percent signs that it adds aren't escaped again: "a%b#" becomes "a%25b%23".
  std::string escaped;
  for (const char letter : name) {
    if (letter == '%')
      escaped += "%25";
    else if (letter == '#')
      escaped += "%23";
    else if (letter == '?')
      escaped += "%3F";
    else
      escaped += letter;
  }
  return escaped;
}

engine::Routine PatchDownload::Fetch(std::string name) {
  const HttpDownloader::Begin begin = [this, name](const std::string& address) {
    File& file = running_.at(name);
    // Kept in the entry so that Received can count its bytes under way.
    file.request = The<engine::Http>().Download(address, ContentFolder::Path(name), file.wanted.MD5);
    return *file.request;
  };
  const engine::HttpRequest request = co_await server_.servers->Fetch(server_.Path(Escaped(name)), begin);
  // Frees the place in running_ before Begin looks for room.
  const AssetBundleMD5 file = running_.extract(name).mapped().wanted;
  if (request.Error().empty()) {
    arrived_ += file.size;
    on_arrival_(file);
  } else {
    ++failures_;
  }
  Begin();
}

}  // namespace pelm

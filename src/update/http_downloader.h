#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/device/files.h"
#include "engine/net/http.h"
#include "engine/routine/routine.h"

namespace pelm {

/// Servers that have the same files. Each is asked for a file up to five times, with ever longer pauses, before it is
/// the next one's turn. A server that has failed is the last one from then on, for everybody who shares this.
class HttpDownloader {
 public:
  explicit HttpDownloader(std::vector<std::string> mirrors) : mirrors_(std::move(mirrors)) {}

  /// The path follows the server's address as it is. Returns the file, or what went wrong in the end.
  engine::RoutineOf<engine::FileContent> Download(std::string file);

  /// The same for files that don't go into memory: `begin` begins a request for an address. Returns the last request.
  using Begin = std::function<engine::HttpRequest(const std::string& address)>;
  engine::RoutineOf<engine::HttpRequest> Fetch(std::string file, Begin begin);

  const std::string& Mirror() const { return mirrors_.front(); }  // the one that answered last

  static constexpr int kPauses[] = {0, 1, 2, 4, 8};  // seconds, before each attempt

 private:
  std::vector<std::string> mirrors_;
};

}  // namespace pelm

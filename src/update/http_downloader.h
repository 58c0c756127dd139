#pragma once

#include <string>
#include <vector>

#include "engine/device/files.h"
#include "engine/routine/routine.h"

namespace pelm {

/// Fetches files that several servers have alike. Each is asked up to five times, with ever longer pauses, before it is
/// the next one's turn. Who failed comes last from then on.
class HttpDownloader {
 public:
  explicit HttpDownloader(std::vector<std::string> mirrors) : mirrors_(std::move(mirrors)) {}

  /// The path follows the server's address as it is. Gives the file, or what went wrong in the end.
  engine::RoutineOf<engine::FileContent> Download(std::string file);

  const std::string& Mirror() const { return mirrors_.front(); }  // the one that answered last

  static constexpr int kPauses[] = {0, 1, 2, 4, 8};  // seconds, before each attempt

 private:
  std::vector<std::string> mirrors_;
};

}  // namespace pelm

#pragma once

#include <string>
#include <vector>

#include "engine/routine/routine.h"
#include "update/http_downloader.h"

namespace pelm {

class JsonConfigBase;

/// The files that the operators configure the client with: on the content servers, or in an archive that came with the
/// package. There a file goes by its name alone, in whatever folder the servers have it.
class ConfigFiles {
 public:
  /// With ";" between the servers' addresses.
  explicit ConfigFiles(const std::string& servers);

  /// Whoever wants to go on without a file that can't be read says so.
  enum class Need { Must, May };
  /// Reads a file into its record. If that fails the player is asked to try again, until it works. False if the
  /// question went away without an answer, or if the client goes on without it.
  engine::RoutineOf<bool> Load(std::string path, JsonConfigBase& config, Need need, std::string question);

  const std::string& Server() const { return servers_.Mirror(); }  // the one that answered last

 private:
  engine::RoutineOf<engine::FileContent> Fetch(std::string path);

  const bool is_archive_;
  HttpDownloader servers_;
};

}  // namespace pelm

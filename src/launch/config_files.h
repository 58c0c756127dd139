#pragma once

#include <memory>
#include <string>

#include "config/texts/string_const.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/routine/routine.h"

namespace pelm {

class HttpDownloader;
class JsonConfigBase;

/// The files that the operators configure the client with: on the content servers, or in an archive that came with the
/// package. There a file goes by its name alone, in whatever folder the servers have it.
class ConfigFiles : public std::enable_shared_from_this<ConfigFiles> {
 public:
  explicit ConfigFiles(std::shared_ptr<HttpDownloader> servers);

  /// One of them, and what is said if it can't be had.
  struct File {
    std::string path;
    std::string failure;                               // for the log, if the file is there and can't be read
    bool is_optional = false;                          // the client goes on without one that can't be read
    std::string question = StringConst::GetText(103);  // for the player
    std::string log_tag = "[DownloadAndWriteToFile]";  // before the error of a download
    engine::LogLevel log_level = engine::LogLevel::Warning;
  };
  /// Reads a file into its record. If that fails the player is asked to try again, until it works. False if the client
  /// goes on without the file.
  engine::RoutineOf<bool> Load(File file, JsonConfigBase& config);

  bool IsArchive() const { return is_archive_; }  // then no server is asked

 private:
  engine::RoutineOf<engine::FileContent> Fetch(std::string path);

  const bool is_archive_;
  const std::shared_ptr<HttpDownloader> servers_;
};

}  // namespace pelm

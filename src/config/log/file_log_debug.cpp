#include "config/log/file_log_debug.h"

#include <cstdio>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>

#include "engine/base/log.h"
#include "engine/data/date_time.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

static constexpr const char* kNames[] = {"NetLog", "SysLog"};
static_assert(std::size(kNames) == static_cast<size_t>(FLTEnum::Num));

static std::mutex file_mutex;  // for all that follows
static bool is_editor_log = false, is_build_log = false;
// They stay open until the process ends, for until then somebody may write. One that can't be opened isn't tried again.
static std::optional<std::FILE*> files[std::size(kNames)];

/// An editor's log of the last run gets the time of its last line into its name.
static void KeepFormer(const std::string& folder, const std::string& name) {
  namespace fs = std::filesystem;
  const fs::path former = folder + "/" + name + ".log";
  std::error_code error;
  const auto written = std::chrono::file_clock::to_sys(fs::last_write_time(former, error));
  if (error) return;
  const auto moment = std::chrono::time_point_cast<engine::Clock::Moment::duration>(written);
  const fs::path kept = folder + "/" + name + engine::DateTime::Local(moment).ToText("_yyyyMMdd-HHmmss") + ".log";
  if (!fs::exists(kept, error)) fs::rename(former, kept, error);
}

static std::FILE* Open(const std::string& name) {
  if (!is_build_log && !is_editor_log) return nullptr;
  const auto& folders = The<engine::Folders>();
  const std::string folder = is_build_log ? folders.data + "/log" : folders.package + "/../log";
  std::string problem = engine::MakeFolder(folder);
  if (!is_build_log) KeepFormer(folder, name);
  const std::string path = folder + "/" + name + ".log";
  std::FILE* file = problem.empty() ? std::fopen(path.c_str(), "wbe") : nullptr;
  if (!file)
    The<engine::Log>().Error("There will be no log file: " + (problem.empty() ? "can't write " + path : problem));
  return file;
}

void FileLogDebug::SetIsEditorState(bool is_editor, bool is_build) {
  std::lock_guard lock(file_mutex);
  is_editor_log = is_editor;
  is_build_log = is_build;
}

void FileLogDebug::WriteLogFile(FLTEnum type, std::string_view line) {
  const auto kind = static_cast<size_t>(type);
  if (kind >= std::size(kNames)) return;
  std::lock_guard lock(file_mutex);
  if (!files[kind]) files[kind] = Open(kNames[kind]);
  std::FILE* file = *files[kind];
  if (!file) return;
  std::fwrite(line.data(), 1, line.size(), file);
  if (!line.ends_with('\n')) std::fputc('\n', file);
  std::fflush(file);
}

}  // namespace pelm

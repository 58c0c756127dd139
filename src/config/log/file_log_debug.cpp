#include "config/log/file_log_debug.h"

#include <cstdio>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>

#include "engine/base/log_copy.h"
#include "engine/data/date_time.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

static constexpr const char* kNames[] = {"NetLog", "SysLog"};
static_assert(std::size(kNames) == static_cast<size_t>(FLTEnum::Num));

static std::mutex file_mutex;  // for all that follows
static bool is_editor_log = false, is_build_log = false;
// They stay open until the process ends, for until then somebody may write. One that can't be opened isn't tried again.
static std::optional<std::FILE*> files[std::size(kNames)];

/// The log of the last run, or the former part of a long one, gets another name. A player's device keeps one of them,
/// an editor all.
static void KeepFormer(const std::string& folder, const std::string& name) {
  namespace fs = std::filesystem;
  const fs::path former = folder + "/" + name + ".log";
  std::error_code error;
  const auto written = std::chrono::file_clock::to_sys(fs::last_write_time(former, error));
  if (error) return;
  const auto moment = std::chrono::time_point_cast<engine::Clock::Moment::duration>(written);
  const std::string ending = is_build_log ? "_former" : engine::DateTime::Local(moment).ToText("_yyyyMMdd-HHmmss");
  const fs::path kept = folder + "/" + name + ending + ".log";
  if (is_build_log || !fs::exists(kept, error)) fs::rename(former, kept, error);
}

/// So that a fault that repeats itself, or a server that makes the client complain, can't fill the disk.
static constexpr long kMostBytes = 32 << 20;

static std::FILE* OpenLogFile(FLTEnum type) {
  if (!is_build_log && !is_editor_log) return nullptr;
  const auto& folders = The<engine::Folders>();
  const std::string folder = is_build_log ? folders.data + "/log" : folders.package + "/../log";
  const std::string name = kNames[static_cast<size_t>(type)], path = folder + "/" + name + ".log";
  const std::string problem = engine::MakeFolder(folder);
  KeepFormer(folder, name);
  std::FILE* file = problem.empty() ? std::fopen(path.c_str(), "wbe") : nullptr;
  if (!file) {
    const std::string why = problem.empty() ? "can't write " + path : problem;
    const engine::WithoutLogCopy here_is_no_file;
    The<engine::Log>().Error("There will be no log file: " + why);
  } else if (type == FLTEnum::SysLog) {
    const auto& device = The<engine::Device>();
    const std::string head = engine::Format("{0}, {1} {2} (build {3})\n", engine::DateTime::Local().ToText(),
                                            device.application, device.version, device.version_code);
    std::fwrite(head.data(), 1, head.size(), file);
  }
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
  if (files[kind] && *files[kind] && std::ftell(*files[kind]) > kMostBytes) {
    std::fclose(*files[kind]);
    files[kind].reset();
  }
  if (!files[kind]) files[kind] = OpenLogFile(type);
  std::FILE* file = *files[kind];
  if (!file) return;
  std::fwrite(line.data(), 1, line.size(), file);
  if (!line.ends_with('\n')) std::fputc('\n', file);
  std::fflush(file);
}

}  // namespace pelm

#pragma once

#include <string_view>

#include "engine/data/format.h"

namespace pelm {

enum class FLTEnum { NetLog, SysLog, Num };

/// The log files: NetLog.log and SysLog.log in the folder "log" of the data folder. From any thread.
///
/// Each run begins them anew, and so does a file of 32 MB. What was in one before is in SysLog_former.log then.
class FileLogDebug {
 public:
  /// An editor has its files beside the package, and keeps those of all runs.
  /// Files that are open already stay as they are; with neither, nothing is written.
  static void SetIsEditorState(bool is_editor, bool is_build);

  template <class... Arguments>
  static void WriteLog(FLTEnum type, std::string_view format, const Arguments&... arguments) {
    WriteLogFile(type, engine::Format(format, arguments...));
  }
  /// One line, which is in the file when this returns.
  static void WriteLogFile(FLTEnum type, std::string_view line);
};

}  // namespace pelm

#pragma once

#include <atomic>
#include <optional>
#include <string>
#include <string_view>

#include "config/log/file_log_debug.h"
#include "config/log/rich_color.h"
#include "engine/data/format.h"

namespace pelm {

/// The client's own log: what its subsystems report. From any thread.
///
///     DebugLog::LogErrorFormat("{0} has no layer {1}", panel, layer);
///
/// A line goes to the engine's log, to SysLog.log, and to a short list for the screen.
class DebugLog {
 public:
  enum class LogType { Normal, Warning, Error, Num };

  template <class... Arguments>
  static void LogFormat(std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Normal, {}, format, arguments...);
  }
  template <class... Arguments>
  static void LogWarningFormat(std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Warning, {}, format, arguments...);
  }
  template <class... Arguments>
  static void LogErrorFormat(std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Error, {}, format, arguments...);
  }
  // The same in short.
  template <class... Arguments>
  static void Log(std::string_view format, const Arguments&... arguments) {
    LogFormat(format, arguments...);
  }
  template <class... Arguments>
  static void LogW(std::string_view format, const Arguments&... arguments) {
    LogWarningFormat(format, arguments...);
  }
  template <class... Arguments>
  static void LogE(std::string_view format, const Arguments&... arguments) {
    LogErrorFormat(format, arguments...);
  }
  /// One line in a colour of its own, where colours are shown. The next ones have the type's first colour again.
  template <class... Arguments>
  static void LogFormat(ColorEnum color, std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Normal, color, format, arguments...);
  }
  template <class... Arguments>
  static void LogWarningFormat(ColorEnum color, std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Warning, color, format, arguments...);
  }
  template <class... Arguments>
  static void LogErrorFormat(ColorEnum color, std::string_view format, const Arguments&... arguments) {
    LogOut(LogType::Error, color, format, arguments...);
  }

  /// Into one of the files only, even while the log is switched off.
  template <class... Arguments>
  static void FileLog(FLTEnum type, std::string_view format, const Arguments&... arguments) {
    FileLogDebug::WriteLog(type, format, arguments...);
  }

  /// For the start of the client: from now on SysLog.log has this log's lines and the engine's.
  static void SwitchOn();
  /// It is off at first. Colours are for consoles that show rich text.
  static void SetEnableState(bool is_enabled, bool with_colors);
  static void SetShowType(LogType type, bool is_shown);
  static void Init();  // shows all types; the first line of a run does it, and later calls do nothing
  static void SetLogTypeColor(LogType type, ColorEnum color);

  static void Assert(bool condition);  // throws std::logic_error if it doesn't hold

  /// The latest lines, for the screen. Where they would become too many, the list begins anew.
  static std::string OutStr();
  static void ClearStr();  // begins it anew, if it is full
  static void SetMaxLineCount(int count);
  static int MaxLineCount();

  static double GetNowTimeFromStart();  // in milliseconds

  // Bytes as people read them, 16 to a line.
  static std::string Bytes2Hex(std::string_view bytes);     // "==> 0A FF"
  static std::string Bytes2HexStr(std::string_view bytes);  // " 0x0A, 0xFF,"
  static std::string String2HexStr(std::string_view text);
  static std::string Bytes2DecStr(std::string_view bytes);  // " 10, 255,"

 private:
  template <class... Arguments>
  static void LogOut(LogType type, std::optional<ColorEnum> color, std::string_view format,
                     const Arguments&... arguments) {
    if (is_enabled_) Write(type, color, engine::Format(format, arguments...));
  }
  static void Write(LogType type, std::optional<ColorEnum> color, const std::string& text);

  static inline std::atomic<bool> is_enabled_ = false;
};

}  // namespace pelm

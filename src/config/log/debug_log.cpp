/*
 * Takes the formatted lines of DebugLog and spreads them: Write adds a line to the list for the
 * screen, sends it to SysLog through Keep, and then to the engine's log. SwitchOn also has the
 * engine's own lines copied to SysLog. The levels, the list and its count are shared by all
 * threads under one mutex. Call Init before hiding a type early on, because the first Init shows
 * all types again.
 */
#include "config/log/debug_log.h"

#include <array>
#include <mutex>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/log_copy.h"

namespace pelm {

using engine::The;

namespace {

struct Level {
  const char* name;
  engine::LogLevel console;
  ColorEnum first_color, color = first_color;
  bool is_shown = true;
};

std::recursive_mutex mutex;  // for all that follows; some functions here call others
std::array<Level, 3> levels{{{"Normal", engine::LogLevel::Info, ColorEnum::silver},
                             {"Warning", engine::LogLevel::Warning, ColorEnum::yellow},
                             {"Error", engine::LogLevel::Error, ColorEnum::red}}};
bool has_begun = false, uses_colors = false;
std::string latest;
int latest_count = 0, most_latest = 10;

template <class Change>
void ChangeLevel(DebugLog::LogType type, Change change) {
  std::lock_guard lock(mutex);
  // LogType::Num has the index 3 and is ignored, like other values outside the array.
  if (auto index = static_cast<size_t>(type); index < levels.size()) change(levels[index]);
}

}  // namespace

static void Keep(const char* level, const std::string& text) {
  // The text is an argument and not part of the format, because FileLog formats once more and
  // braces in the text must stay as they are.
  DebugLog::FileLog(FLTEnum::SysLog, "[{0}:{2}]{1}", level, text, DebugLog::GetNowTimeFromStart());
}

void DebugLog::Write(LogType type, std::optional<ColorEnum> color, const std::string& text) {
  std::unique_lock lock(mutex);
  Init();
  Level& current = levels[static_cast<size_t>(type)];
  // A copy, since the level may change once the mutex is released.
  const Level level = current;
  // A line with its own colour also ends a colour set by SetLogTypeColor, even if the type is
  // hidden.
  if (color) current.color = level.first_color;
  if (!level.is_shown) return;
  ClearStr();
  latest += engine::Format("<========={0}=========>\n{1}\n", latest_count++, text);
  const bool is_colored = uses_colors;
  // What follows needs only copies, so other threads needn't wait for the file and the console.
  lock.unlock();

  Keep(level.name, text);
  // Keep has written this line already; without this the copy set by SwitchOn would put it into
  // SysLog a second time.
  const engine::WithoutLogCopy is_kept;
  The<engine::Log>().Write(level.console, is_colored ? AddColorRichText(text, color.value_or(level.color)) : text);
}

void DebugLog::SwitchOn() {
  SetEnableState(true, false);
  // This comes before the copying starts, because a file is opened at its first line, and one that
  // couldn't be opened then isn't tried again.
  FileLogDebug::SetIsEditorState(false, true);
  engine::SetLogCopy([](engine::LogLevel level, const std::string& line) {
    Keep(level == engine::LogLevel::Info ? "Normal" : level == engine::LogLevel::Warning ? "Warning" : "Error", line);
  });
}

void DebugLog::SetEnableState(bool is_enabled, bool with_colors) {
  std::lock_guard lock(mutex);
  is_enabled_ = is_enabled;
  uses_colors = with_colors;
}

void DebugLog::Assert(bool condition) {
  if (!condition) throw std::logic_error("an assertion has failed");
}

void DebugLog::Init() {
  std::lock_guard lock(mutex);
  if (std::exchange(has_begun, true)) return;
  for (Level& level : levels) level.is_shown = true;
}

void DebugLog::SetShowType(LogType type, bool is_shown) {
  ChangeLevel(type, [&](Level& level) { level.is_shown = is_shown; });
}

void DebugLog::SetLogTypeColor(LogType type, ColorEnum color) {
  ChangeLevel(type, [&](Level& level) { level.color = color; });
}

std::string DebugLog::OutStr() {
  std::lock_guard lock(mutex);
  return latest;
}

void DebugLog::ClearStr() {
  std::lock_guard lock(mutex);
  // With a limit of 10 the entries 0 to 10 stay together; the next one finds a count of 11,
  // empties the list and is number 0 again.
  if (latest_count <= most_latest) return;
  latest.clear();
  latest_count = 0;
}

void DebugLog::SetMaxLineCount(int count) {
  std::lock_guard lock(mutex);
  most_latest = count;
}

int DebugLog::MaxLineCount() {
  std::lock_guard lock(mutex);
  return most_latest;
}

double DebugLog::GetNowTimeFromStart() { return The<engine::Clock>().RealTime() * 1000; }

/// Each line begins with `begin`, also the empty one after 16 bytes.
static std::string Dump(std::string_view bytes, std::string_view begin, std::string_view format) {
  std::string text(begin);
  for (size_t i = 0; i < bytes.size(); ++i) {
    // Where char is signed, the byte FF would be -1 without the cast; with it, it is 255.
    text += engine::Format(format, static_cast<uint8_t>(bytes[i]));
    if (i % 16 == 15) text.append("\n").append(begin);
  }
  return text;
}
std::string DebugLog::Bytes2Hex(std::string_view bytes) { return Dump(bytes, "==>", " {0:X2}"); }
std::string DebugLog::Bytes2HexStr(std::string_view bytes) { return Dump(bytes, "", " 0x{0:X2},"); }
std::string DebugLog::String2HexStr(std::string_view text) { return Bytes2HexStr(text); }
std::string DebugLog::Bytes2DecStr(std::string_view bytes) { return Dump(bytes, "", " {0},"); }

}  // namespace pelm

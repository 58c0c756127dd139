#include "config/data/utility_help.h"

#include <algorithm>
#include <cmath>

#include "config/log/debug_log.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/data/md5.h"
#include "engine/data/text_encoding.h"

namespace pelm {

using engine::DateTime;
using engine::Format;

DateTime UtilityHelp::GetLocalDTBySec(double seconds) {
  return DateTime::Local(engine::Clock::Moment(std::chrono::milliseconds(std::llround(seconds * 1000))));
}

/// Empty if there are more or fewer of them.
static std::optional<std::array<int, 3>> ReadThree(std::string_view text, char separator) {
  const auto parts = engine::Split(text, separator);
  if (parts.size() != 3) return {};
  std::array<int, 3> numbers;
  for (size_t i = 0; i < 3; ++i) {
    const auto number = engine::ParseInteger(parts[i]);
    if (!number) throw engine::BadValue("this is no date or time: " + std::string(text));
    numbers[i] = *number;
  }
  return numbers;
}

static DateTime At(int year, int month, int day, const std::array<int, 3>& time) {
  const auto moment = DateTime::Of(year, month, day, time[0], time[1], time[2]);
  if (!moment) throw engine::BadValue("no calendar has this date or time");
  return *moment;
}

DateTime UtilityHelp::ConvertDateTime(const std::string& date, const std::string& time) {
  const auto day = ReadThree(date, '-'), clock = ReadThree(time, ':');
  if (day && clock) return At((*day)[0], (*day)[1], (*day)[2], *clock);
  DebugLog::LogErrorFormat("ConvertDateTime : {0}  {1}", date, time);
  return DateTime::Utc();
}

DateTime UtilityHelp::ConvertDateTime(DateTime date, const std::string& time) {
  if (const auto clock = ReadThree(time, ':')) return At(date.Year(), date.Month(), date.Day(), *clock);
  DebugLog::LogErrorFormat("ConvertDateTime : {0}", time);
  return date;
}

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

int UtilityHelp::GetPeriodSeconds(const std::string& text) {
  if (text.empty() || text == "--") return 0;
  std::string_view number = text;
  int unit = 1;
  switch (std::tolower(text.back())) {
    case 'd':
      unit = kDay;
      break;
    case 'h':
      unit = kHour;
      break;
    case 'm':
      unit = kMinute;
      break;
  }
  if (unit != 1) number.remove_suffix(1);
  const auto count = engine::ParseInteger(number);
  int seconds = 0;
  if (count && !__builtin_mul_overflow(*count, unit, &seconds)) return seconds;
  DebugLog::LogErrorFormat("GetPeriodSeconds:{0}", text);
  return 0;
}

namespace {
struct Parts {
  int days, hours, minutes, seconds;
  explicit Parts(int all)
      : days(all / kDay), hours(all % kDay / kHour), minutes(all % kHour / kMinute), seconds(all % kMinute) {}
};
}  // namespace

/// "5m", or nothing for 0.
static std::string IfAny(int count, const char* unit, const char* format = "{0}{1}") {
  return count ? Format(format, count, unit) : "";
}

std::string UtilityHelp::GetDetailTimeSringWithDHMS_colon(int seconds, bool has_units) {
  const Parts time(seconds);
  const auto unit = [&](const char* name) { return has_units ? name : ":"; };
  return IfAny(time.days, unit("d")) + IfAny(time.hours, unit("h"), "{0:00}{1}") +
         Format("{0:00}{1}{2:00}{3}", time.minutes, unit("m"), time.seconds, has_units ? "s" : "");
}

std::string UtilityHelp::GetDetailTimeSringWithDHMS(int seconds) {
  const Parts time(seconds);
  return IfAny(time.days, "d") + IfAny(time.hours, "h") + Format("{0}m{1}s", time.minutes, time.seconds);
}

std::string UtilityHelp::GetDetailTimeSringWithChineseDHMS(int seconds) {
  const Parts time(seconds);
  return IfAny(time.days, "d") + IfAny(time.hours, "h") + IfAny(time.minutes, "m") + IfAny(time.seconds, "s");
}

std::string UtilityHelp::GetDetailTimeSringWithHMS(int seconds, bool has_units) {
  const Parts time(seconds);
  const auto one = [&](int count, const char* unit) { return Format("{0}{1}", count, has_units ? unit : ""); };
  const auto two = [&](int large, const char* unit, int small, const char* small_unit) {
    return one(large, unit) + (has_units ? "" : ":") + one(small, small_unit);
  };
  if (seconds >= kDay) return time.hours ? two(time.days, "d", time.hours, "h") : one(time.days, "d");
  if (seconds >= kHour) return two(time.hours, "h", time.minutes, "m");
  if (seconds >= kMinute) return two(time.minutes, "m", time.seconds, "s");
  return seconds > 0 ? one(seconds, "s") : "0";
}

float UtilityHelp::GetPercent(float current, float total) {
  return current <= 0 || total <= 0 ? 0 : std::min(current / total, 1.0f);
}

engine::Color UtilityHelp::RGBColor(int red, int green, int blue) {
  const auto part = [](int channel) { return static_cast<float>(channel) / 255; };
  return {part(red), part(green), part(blue), 1};
}

std::string UtilityHelp::RGB16Str(int red, int green, int blue) { return Format("{0:X}{1:X}{2:X}", red, green, blue); }

std::string UtilityHelp::GetMd5Hash(const std::string& text) { return engine::Md5(text); }

std::string UtilityHelp::ReadAllBytes(const std::string& path) { return engine::DecodeText(ReadAllBytes2(path)); }

void UtilityHelp::Assert(bool condition) { DebugLog::Assert(condition); }

std::string UtilityHelp::GetStringByteLenWithMaxLen(const std::string& text, int bytes) {
  int left = bytes / 3;
  const auto end = std::ranges::find_if(text, [&](char c) {
    const auto byte = static_cast<unsigned char>(c);
    if ((byte & 0xC0) == 0x80) return false;  // within a character
    left -= byte >= 0xF0 ? 2 : 1;
    return left < 0;
  });
  return {text.begin(), end};
}

void UtilityHelp::ForeachChildDo(engine::SceneObject& object, const std::function<void(engine::SceneObject&)>& action) {
  action(object);
  for (engine::SceneObject* child : object.Children()) ForeachChildDo(*child, action);
}

void UtilityHelp::SetChildrenActive(engine::SceneObject& object, bool is_active) {
  ForeachChildDo(object, [&](engine::SceneObject& each) { each.SetActive(is_active); });
}

engine::Routine UtilityHelp::PostWWW(std::string url, engine::Http::Form form, OnPostWWWFinish finish) {
  const engine::HttpRequest request = engine::The<engine::Http>().Post(url, form);
  co_await request;
  if (request.Error().empty())
    DebugLog::LogFormat("request result :{0} bytes", request.Body().size());
  else
    DebugLog::LogFormat("error is :{0}", request.Error());
  if (finish) finish(request);
}

}  // namespace pelm

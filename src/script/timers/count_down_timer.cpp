/*
 * Counts down to an end fixed in the server's seconds. Each Update works out the time left from
 * that end instead of subtracting frame times, so slow frames add no error. It then reports
 * progress, renews the text and finishes at 0.
 */
#include "script/timers/count_down_timer.h"

#include "config/device/server_time.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/text.h"
#include "text/language_service.h"

namespace pelm {

static std::string Word(TimeUnit unit) {
  static constexpr int kFirst = 16;  // in the interface's table: seconds, minutes, hours, days
  // The values of TimeUnit must follow the order of the table: a unit with the value 2 gets entry
  // 18.
  return LanguageService::Instance().GetFromFile(TextType::INTERFACE, kFirst + int(unit));
}

void CountDownTimer::StartTimer(int seconds, int tag) {
  // Comes before is_running_ is set, because SetTime switches it off.
  SetTime(seconds);
  total_ = seconds;
  tag_ = tag;
  shown_at_ = ServerTime::GetCurTime() / 1000;
  reported_at_ = ServerTime::GetCurTime();
  end_ = shown_at_ + seconds;
  is_running_ = true;
}

void CountDownTimer::SetTime(int seconds) {
  left_ = seconds;
  is_running_ = false;
  Show();
}

void CountDownTimer::Show() {
  if (auto* text = object().Get<engine::Text>()) text->SetText(CountdownText(left_, timeFormat, isChinese, Word));
}

void CountDownTimer::Update() {
  if (!is_running_) return;
  const uint64_t now = ServerTime::GetCurTime() / 1000;
  // The cast makes a late time negative: an end of 100 and a now of 103 give -3, which also
  // finishes.
  left_ = static_cast<int>(end_ - now);
  ReportProgress(ServerTime::GetCurTime());
  if (!is_running_) return;  // a callback has paused it
  // The text is renewed only when the server's second has changed, not in each frame.
  if (std::exchange(shown_at_, now) != now) Show();
  if (left_ <= 0) Finish();
}

void CountDownTimer::ReportProgress(uint64_t now_ms) {
  if (now_ms - reported_at_ <= 100) return;
  reported_at_ = now_ms;
  // Signed, so that a time past the end stays negative. With a total of 10 and 2500 ms left, the
  // progress is 1 - 2.5 / 10 = 0.75.
  const float left = static_cast<float>(static_cast<int64_t>(end_ * 1000 - now_ms)) / 1000;
  Call(OnTimerProgressUpdated, total_ ? 1 - left / static_cast<float>(total_) : 1);
}

void CountDownTimer::Finish() {
  // Stops the timer before the callbacks, so a StartTimer from OnTimerFinished stays in force.
  SetTime(0);
  Call(OnTimerFinished, tag_);
  Call(OnTimerProgressUpdated, 1);
}

template <class T>
void CountDownTimer::Call(const engine::Callable& function, T argument) const {
  if (!function) return;
  if (self_)
    function(self_, argument);
  else
    function(argument);
}

// StartTimer is given twice, as a pointer to a method doesn't carry the default for tag.
void CountDownTimer::Describe(engine::TypeOf<CountDownTimer>& type) {
  type.ForScripts()
      .Field<&CountDownTimer::timeFormat>()
      .Field<&CountDownTimer::isChinese>()
      .Field<&CountDownTimer::OnTimerFinished>()
      .Field<&CountDownTimer::OnTimerProgressUpdated>()
      .Method<&CountDownTimer::SetSelf>()
      .Method<&CountDownTimer::StartTimer>()
      .Method("StartTimer", [](CountDownTimer& self, int seconds) { self.StartTimer(seconds); })
      .Method<&CountDownTimer::SetTime>()
      .Method<&CountDownTimer::PauseTimer>()
      .Method<&CountDownTimer::GetSavedTime>();
}

}  // namespace pelm

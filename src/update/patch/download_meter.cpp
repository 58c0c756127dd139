/*
 * Turns byte counts into the texts and the fraction of a download display. Measure makes texts at
 * its first call, then when over a second has passed since the latest ones.
 */
#include "update/patch/download_meter.h"

#include <algorithm>

#include "engine/data/format.h"

namespace pelm {

static constexpr double kKilobyte = 1 << 10, kMegabyte = 1 << 20;

std::string SpeedText(double speed) {
  if (speed > kMegabyte) return engine::Format("{0:0.00} M/s", speed / kMegabyte);
  if (speed > kKilobyte) return engine::Format("{0:0.00} K/s", speed / kKilobyte);
  return engine::Format("{0:0} B/s", speed);
}

std::optional<DownloadMeter::Texts> DownloadMeter::Measure(int64_t received, double now) {
  // The inner max keeps clamp's upper bound from falling below its lower one.
  shown_ = std::clamp(received, shown_, std::max(shown_, total_));
  const double seconds = sample_time_ ? now - *sample_time_ : 0;
  if (sample_time_ && seconds <= 1) return {};
  const double speed = sample_time_ ? static_cast<double>(std::max<int64_t>(received - sample_, 0)) / seconds : 0;
  sample_time_ = now;
  sample_ = received;
  return Texts{engine::Format("{0:0.00}M/{1:0.00}M", shown_ / kMegabyte, total_ / kMegabyte), SpeedText(speed)};
}

}  // namespace pelm

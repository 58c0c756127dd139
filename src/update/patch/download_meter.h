#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace pelm {

/// What the player is told about a download: how much of it is there, and how fast it comes.
class DownloadMeter {
 public:
  explicit DownloadMeter(int64_t total) : total_(total) {}

  struct Texts {
    std::string size, speed;  // "0.50M/2.00M", "120.00 K/s"
  };
  /// Once a frame, with the bytes that are there. New texts come about once a second.
  std::optional<Texts> Measure(int64_t received, double now);
  /// 0 to 1. It never goes back, also when a part has to be downloaded again.
  float LoadedProcess() const { return total_ > 0 ? static_cast<float>(static_cast<double>(shown_) / total_) : 1; }

 private:
  const int64_t total_;
  int64_t shown_ = 0;
  std::optional<double> sample_time_;  // when the latest texts were made
  int64_t sample_ = 0;                 // the bytes that were there then
};

/// "1.50 M/s", "120.00 K/s" or "80 B/s".
std::string SpeedText(double bytes_per_second);

}  // namespace pelm

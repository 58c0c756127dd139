#pragma once

#include <cstdint>

namespace engine {

/// Loading goes on beside the game, a few milliseconds in each frame, so that the picture doesn't stand still. All who
/// load share them:
///
///     const LoadingTime time;
///     while (!is_done && time.IsLeft()) ReadALittle();
class LoadingTime {
 public:
  LoadingTime();
  ~LoadingTime();
  LoadingTime(const LoadingTime&) = delete;

  /// Asked once before each step.
  bool IsLeft() const;

  static constexpr double kUsual = 0.005;
  static inline double most = kUsual;  // seconds of each frame

 private:
  double start_;

  static inline uint64_t frame_ = 0;
  static inline double spent_ = 0;  // in that frame, before this one began
};

}  // namespace engine

/*
 * Sums what successive LoadingTime objects spend within a frame; the first one made in a new frame
 * sets the sum to zero.
 */
#include "engine/base/loading_time.h"

#include "engine/base/clock.h"

namespace engine {

LoadingTime::LoadingTime() : start_(The<Clock>().RealTime()) {
  const uint64_t frame = The<Clock>().Frame();
  if (frame_ != frame) spent_ = 0;
  frame_ = frame;
}

LoadingTime::~LoadingTime() { spent_ += The<Clock>().RealTime() - start_; }

bool LoadingTime::IsLeft() const { return spent_ + The<Clock>().RealTime() - start_ < most; }

}  // namespace engine

#pragma once

#include <functional>
#include <mutex>
#include <vector>

#include "engine/base/service.h"

namespace engine {

/// Where other threads leave what the main thread has to do: The<MainThread>().Post([...] { ... }).
class MainThread {
 public:
  /// From any thread. The call runs at the start of the next frame; calls keep their order.
  void Post(std::function<void()> call);
  void RunPosted();

 private:
  std::mutex mutex_;
  std::vector<std::function<void()>> calls_;
};

}  // namespace engine

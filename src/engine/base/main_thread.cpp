/*
 * Swaps the queue out under the lock and runs it unlocked, so a call may Post again; that one
 * waits for the next RunPosted.
 */
#include "engine/base/main_thread.h"

#include <utility>

#include "engine/base/log.h"

namespace engine {

void MainThread::Post(std::function<void()> call) {
  std::lock_guard lock(mutex_);
  calls_.push_back(std::move(call));
}

void MainThread::RunPosted() {
  std::vector<std::function<void()>> calls;
  {
    std::lock_guard lock(mutex_);
    calls.swap(calls_);
  }
  for (auto& call : calls) Guard("A result from another thread", call);
}

}  // namespace engine

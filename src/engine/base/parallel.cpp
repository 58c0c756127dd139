/*
 * Shares the numbers of one job between the calling thread and detached helpers. Run publishes the
 * job under mutex_, wakes helpers and takes part itself. Whoever is free draws the next number
 * under the lock and works on it unlocked. The last to finish wakes Run, which rethrows an error
 * if there was one.
 */
#include "engine/base/parallel.h"

#include <algorithm>
#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>
#include <utility>

namespace engine {

namespace {

thread_local bool is_in_job = false;

/// Threads that take numbers of a job until there are none left. They live as long as the process.
class Workers {
 public:
  Workers() {
    for (int i = std::clamp<int>(std::thread::hardware_concurrency(), 1, kMost); i > 1; --i) {
      std::thread([this] { Serve(); }).detach();
    }
  }

  void Run(int count, const std::function<void(int)>& work) {
    std::lock_guard one_job_at_a_time(job_mutex_);
    std::unique_lock lock(mutex_);
    work_ = &work;
    next_ = 0;
    left_ = count_ = count;
    for (int helpers = std::min(count, kMost) - 1; helpers > 0; --helpers) has_work_.notify_one();
    TakePart(lock);
    // Others may still be working when no number is left to draw, and work_ only points to the
    // caller's function, so Run mustn't return earlier.
    is_done_.wait(lock, [&] { return left_ == 0; });
    if (error_) std::rethrow_exception(std::exchange(error_, nullptr));
  }

 private:
  void Serve() {
    std::unique_lock lock(mutex_);
    while (true) {
      has_work_.wait(lock, [&] { return next_ < count_; });
      TakePart(lock);
    }
  }

  void TakePart(std::unique_lock<std::mutex>& lock) {
    while (next_ < count_) {
      int number = next_++;
      lock.unlock();
      std::exception_ptr error;
      // A ParallelFor inside the work then runs as a plain loop. In Run it would wait for
      // job_mutex_, which the outer job holds.
      is_in_job = true;
      try {
        (*work_)(number);
      } catch (...) {
        error = std::current_exception();
      }
      is_in_job = false;
      lock.lock();
      // The remaining numbers still run after an error; the last one stored is thrown.
      if (error) error_ = error;
      if (--left_ == 0) is_done_.notify_all();
    }
  }

  static constexpr int kMost = 8;
  std::mutex job_mutex_, mutex_;
  std::condition_variable has_work_, is_done_;
  const std::function<void(int)>* work_ = nullptr;
  int next_ = 0, count_ = 0, left_ = 0;
  std::exception_ptr error_;
};

}  // namespace

void ParallelFor(int count, const std::function<void(int)>& work) {
  if (count <= 1 || is_in_job) {  // the others are busy already
    for (int i = 0; i < count; ++i) work(i);
    return;
  }
  static Workers& workers = *new Workers;
  workers.Run(count, work);
}

}  // namespace engine

#include "engine/base/later.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <set>
#include <thread>

namespace engine {

namespace {

/// Threads that live as long as the process. Half of the cores are left to the frames.
class Helpers {
 public:
  static Helpers& Get() {
    static Helpers& helpers = *new Helpers;
    return helpers;
  }

  void Add(std::function<void()> work) {
    std::lock_guard lock(mutex_);
    unfinished_.insert(++latest_);
    waiting_.emplace_back(latest_, std::move(work));
    has_work_.notify_one();
  }

  uint64_t Latest() {
    std::lock_guard lock(mutex_);
    return latest_;
  }

  bool AreDone(uint64_t until) {
    std::lock_guard lock(mutex_);
    return unfinished_.empty() || *unfinished_.begin() > until;
  }

 private:
  Helpers() {
    std::atexit([] { Get().End(); });
    for (int i = std::clamp<int>(std::thread::hardware_concurrency() / 2, 1, 4); i > 0; --i) {
      std::thread([this] { Serve(); }).detach();
    }
  }

  void Serve() {
    std::unique_lock lock(mutex_);
    while (true) {
      has_work_.wait(lock, [&] { return !waiting_.empty(); });
      auto [number, work] = std::move(waiting_.front());
      waiting_.pop_front();
      lock.unlock();
      work();
      work = nullptr;  // with all that it held
      lock.lock();
      unfinished_.erase(number);
      is_done_.notify_all();
    }
  }

  /// Drops what nobody has begun, and gives the rest a moment, before the process destroys what it uses.
  void End() {
    std::unique_lock lock(mutex_);
    for (const auto& [number, work] : waiting_) unfinished_.erase(number);
    waiting_.clear();
    is_done_.wait_for(lock, std::chrono::seconds(1), [this] { return unfinished_.empty(); });
  }

  std::mutex mutex_;
  std::condition_variable has_work_, is_done_;
  std::deque<std::pair<uint64_t, std::function<void()>>> waiting_;
  std::set<uint64_t> unfinished_;
  uint64_t latest_ = 0;
};

}  // namespace

void detail::DoLater(std::function<void()> work) { Helpers::Get().Add(std::move(work)); }

Outstanding::Outstanding() : latest_(Helpers::Get().Latest()) {}
bool Outstanding::IsThere() const { return Helpers::Get().AreDone(latest_); }

}  // namespace engine

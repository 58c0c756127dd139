#pragma once

#include <atomic>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>

namespace engine {

/// All that was still to come Later when this was made. Whoever has loaded something can wait for it, and the frames go
/// on.
class Outstanding {
 public:
  Outstanding();
  bool IsThere() const;

 private:
  uint64_t latest_;
};

namespace detail {
void DoLater(std::function<void()> work);
}

/// Something that another thread works out beside the frames:
///
///     Later<Samples> samples([clip] { return Unpack(*clip); });
///
/// A caller that needs it sooner works it out itself, or waits if somebody is at it.
template <class T>
class Later {
 public:
  explicit Later(std::function<T()> work) {
    held_->work = std::move(work);
    detail::DoLater([held = std::weak_ptr(held_)] {
      if (const auto wanted = held.lock()) wanted->Do();
    });
  }

  /// Whether Get has nothing left to do. For who would rather let the frames go on:
  ///
  ///     co_await Until([&] { return samples.IsThere(); });
  bool IsThere() const { return held_->is_done; }

  /// Throws what the work has thrown.
  T& Get() {
    held_->Do();
    if (held_->error) std::rethrow_exception(held_->error);
    return *held_->result;
  }

 private:
  struct Held {
    std::function<T()> work;
    std::once_flag once;
    std::optional<T> result;
    std::exception_ptr error;
    std::atomic<bool> is_done = false;

    void Do() {
      std::call_once(once, [this] {
        try {
          result = std::exchange(work, nullptr)();
        } catch (...) {
          error = std::current_exception();
        }
        is_done = true;
      });
    }
  };
  std::shared_ptr<Held> held_ = std::make_shared<Held>();
};

}  // namespace engine

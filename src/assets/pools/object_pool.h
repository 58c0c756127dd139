#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/log.h"

namespace pelm {

/// Keeps objects that are made and dropped all the time, so that they can be used again.
///
/// Whoever gets an object owns it, and may also keep it for good.
template <class T>
class ObjectPool {
 public:
  using Action = std::function<void(T& object)>;

  /// What is done with every object that is handed out, and with every one that comes back.
  explicit ObjectPool(Action on_get = {}, Action on_release = {})
      : on_get_(std::move(on_get)), on_release_(std::move(on_release)) {}

  std::unique_ptr<T> Get() {  // the one that came back last, or a new one
    std::unique_ptr<T> object;
    if (free_.empty()) {
      object = std::make_unique<T>();
      ++count_all_;
    } else {
      object = std::move(free_.back());
      free_.pop_back();
    }
    if (on_get_) on_get_(*object);
    return object;
  }

  void Release(std::unique_ptr<T> object) {
    if (!object) {
      return engine::The<engine::Log>().Error(
          "Internal error. Trying to destroy object that is already released to pool.");
    }
    if (on_release_) on_release_(*object);
    free_.push_back(std::move(object));
  }

  int countAll() const { return count_all_; }  // that were ever made
  int countInactive() const { return static_cast<int>(free_.size()); }
  int countActive() const { return countAll() - countInactive(); }

 private:
  const Action on_get_, on_release_;
  std::vector<std::unique_ptr<T>> free_;
  int count_all_ = 0;
};

/// Lists to fill for a moment, which keep the memory that they once took.
template <class T>
class ListPool {
 public:
  using List = std::vector<T>;
  static std::unique_ptr<List> Get() { return Pool().Get(); }  // an empty one
  static void Release(std::unique_ptr<List> list) { Pool().Release(std::move(list)); }

 private:
  static ObjectPool<List>& Pool() {
    static ObjectPool<List> pool({}, [](List& list) { list.clear(); });
    return pool;
  }
};

}  // namespace pelm

#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/base/service.h"

namespace pelm {

/// The player's visit: from the start of the game to its reset. What belongs to it is made on first use and gone with
/// it, the latest first, so nobody has to remember to clear it:
///
///     struct OpenPanels { std::map<std::string, OpenPanel> by_path; };
///     OfVisit<OpenPanels>().by_path.erase(path);
class Visit {
 public:
  template <class T>
  T& Get() {
    if (!current<T>) {
      auto thing = std::make_shared<T>();
      current<T> = thing.get();
      things_.push_back({std::move(thing), [] { current<T> = nullptr; }});
    }
    return *current<T>;
  }

  void End() {
    while (!things_.empty()) {
      Thing latest = std::move(things_.back());
      things_.pop_back();
      latest.thing.reset();  // while it goes it is still found
      latest.forget();
    }
  }

 private:
  struct Thing {
    std::shared_ptr<void> thing;
    void (*forget)();
  };
  template <class T>
  static inline T* current = nullptr;

  std::vector<Thing> things_;
};

template <class T>
T& OfVisit() {
  return engine::The<Visit>().Get<T>();
}

}  // namespace pelm

#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/service.h"
#include "framework/game_module.h"

namespace pelm {

/// The parts of the game that the GameManager drives, in the order in which they act. There are none before it starts.
class GameModules {
 public:
  using Entry = std::pair<std::string, std::shared_ptr<GameModule>>;

  /// Takes the place of a module of that name, if there is one.
  void RegisterModule(const std::string& name, std::shared_ptr<GameModule> module);
  void Clear() { entries_.clear(); }
  const std::vector<Entry>& All() const { return entries_; }

  /// Throws std::out_of_range if there is no module of that name.
  GameModule& Find(std::string_view name) const;

  /// The first module of that class; null before the game starts.
  template <class T>
  T* Get() const {
    for (const auto& [name, module] : entries_) {
      if (T* wanted = dynamic_cast<T*>(module.get())) return wanted;
    }
    return nullptr;
  }

 private:
  std::vector<Entry> entries_;
};

/// The module of that class. Throws std::logic_error before the game starts.
template <class T>
T& Module() {
  if (T* module = engine::The<GameModules>().Get<T>()) return *module;
  throw std::logic_error("the game hasn't started, so it has no modules yet");
}

}  // namespace pelm

/*
 * Keeps named modules in a vector, so that they stay in the order of their first registration, and
 * finds them by a linear search.
 */
#include "framework/game_modules.h"

#include <algorithm>

#include "engine/type/type_of.h"

namespace pelm {

void GameModule::Describe(engine::TypeOf<GameModule>& type) { type.ForScripts(); }

void GameModules::RegisterModule(const std::string& name, std::shared_ptr<GameModule> module) {
  const auto entry = std::ranges::find(entries_, name, &Entry::first);
  // A replacement keeps the old place: after A and B, a new A still comes before B.
  if (entry == entries_.end())
    entries_.emplace_back(name, std::move(module));
  else
    entry->second = std::move(module);
}

GameModule& GameModules::Find(std::string_view name) const {
  const auto entry = std::ranges::find(entries_, name, &Entry::first);
  if (entry == entries_.end()) throw std::out_of_range("the game has no module " + std::string(name));
  return *entry->second;
}

}  // namespace pelm

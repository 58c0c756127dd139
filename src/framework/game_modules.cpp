#include "framework/game_modules.h"

#include "engine/type/type_of.h"

#include <algorithm>
#include <stdexcept>

namespace pelm {

void GameModule::Describe(engine::TypeOf<GameModule>& type) { type.ForScripts(); }

GameModule& GameModules::Find(std::string_view name) const {
  const auto entry = std::ranges::find(entries_, name, &Entry::first);
  if (entry == entries_.end()) throw std::out_of_range("the game has no module " + std::string(name));
  return *entry->second;
}

}  // namespace pelm

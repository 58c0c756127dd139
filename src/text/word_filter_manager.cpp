#include "text/word_filter_manager.h"

#include "engine/base/log.h"

namespace pelm {

WordFilterManager& WordFilterManager::Instance() { return engine::The<WordFilterManager>(); }

bool WordFilterManager::Initialize() {
  engine::The<engine::Log>().Warning("[WordFilterManager] There are no word lists yet, so every text passes");
  return false;
}

}  // namespace pelm

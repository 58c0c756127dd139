#include "game/start.h"

#include <stdexcept>

#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "game/main.h"

namespace pelm {

engine::Routine StartGame() {
  GameManager::IsPrivacyOk = GameManager::has_failed = false;
  Main::CreateGameManagerObj();
  co_await engine::Until([] { return LuaHelper::GetGameManager() != nullptr; });
  LuaHelper::GetGameManager()->Init();
  co_await engine::Until([] { return GameManager::IsPrivacyOk || GameManager::has_failed; });
  if (GameManager::has_failed) throw std::runtime_error("the game's scripts don't start");
}

engine::Routine ResetGame() {
  if (GameManager* game = LuaHelper::GetGameManager()) co_await game->Reset();
}

}  // namespace pelm

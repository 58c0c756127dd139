#include "game/start.h"

#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "game/main.h"

namespace pelm {

engine::Routine StartGame() {
  GameManager::IsPrivacyOk = false;
  Main::CreateGameManagerObj();
  co_await engine::Until([] { return LuaHelper::GetGameManager() != nullptr; });
  LuaHelper::GetGameManager()->Init();
  co_await engine::Until([] { return GameManager::IsPrivacyOk; });
}

engine::Routine ResetGame() {
  if (GameManager* game = LuaHelper::GetGameManager()) co_await game->Reset();
}

}  // namespace pelm

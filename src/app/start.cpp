/*
 * Creates the game manager's object, waits until LuaHelper can hand the manager out, and then
 * initialises it.
 */
#include "app/start.h"

#include "framework/game/game_manager.h"
#include "framework/main.h"
#include "script/host/lua_helper.h"

namespace pelm {

engine::Routine StartGame() {
  Main::CreateGameManagerObj();
  co_await engine::Until([] { return LuaHelper::GetGameManager() != nullptr; });
  LuaHelper::GetGameManager()->Init();
}

}  // namespace pelm

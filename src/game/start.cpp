#include "game/start.h"

#include "game/game_manager.h"
#include "game/lua_helper.h"
#include "game/main.h"

namespace pelm {

engine::Routine StartGame() {
  Main::CreateGameManagerObj();
  co_await engine::Until([] { return LuaHelper::GetGameManager() != nullptr; });
  LuaHelper::GetGameManager()->Init();
}

}  // namespace pelm

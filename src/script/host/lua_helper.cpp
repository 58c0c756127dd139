/*
 * Looks the game manager up by name at each call and keeps no pointer.
 */
#include "script/host/lua_helper.h"

#include "framework/facade/app_facade.h"
#include "framework/game/game_manager.h"

namespace pelm {

GameManager* LuaHelper::GetGameManager() { return AppFacade::Instance().GetManager<GameManager>("GameManager"); }

}  // namespace pelm

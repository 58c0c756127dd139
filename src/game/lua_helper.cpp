/*
 * Passes questions from scripts and client classes on to the services that know the answers,
 * turning milliseconds into seconds on the way.
 */
#include "game/lua_helper.h"

#include "config/client/client.h"
#include "config/device/server_time.h"
#include "framework/facade/app_facade.h"
#include "game/game_manager.h"

namespace pelm {

GameManager* LuaHelper::GetGameManager() { return AppFacade::Instance().GetManager<GameManager>("GameManager"); }

bool LuaHelper::IsReviewMode() { return Client::IsReviewBuild; }
uint64_t LuaHelper::GetTickCount() { return ServerTime::GetCurTime(); }
// Whole seconds, rounded down: 1999 ms give 1.
uint64_t LuaHelper::GetCurTime() { return GetTickCount() / 1000; }
uint64_t LuaHelper::GetCurLocalTime() { return ServerTime::GetCurLocalTime() / 1000; }

}  // namespace pelm

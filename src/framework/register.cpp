/*
 * Makes the framework's classes known to the engine's type system in one call; the last group
 * holds those that scenes use.
 */
#include "framework/register.h"

#include "engine/type/type_of.h"
#include "framework/daily_flag.h"
#include "framework/facade/app_view.h"
#include "framework/facade/manager.h"
#include "framework/game_module.h"
#include "framework/lazy_main.h"
#include "framework/thread_manager.h"

namespace pelm {

void RegisterFramework() {
  engine::Type::Register<DailyFlag, View, Base, Manager, GameModule>();
  engine::Type::Register<ThreadManager>();
  engine::Type::Register<LazyMain, AppView>();  // for scenes
}

}  // namespace pelm

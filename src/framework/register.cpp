#include "framework/register.h"

#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "config/client/app_const.h"
#include "engine/type/type_of.h"
#include "framework/daily_flag.h"
#include "framework/facade/app_view.h"
#include "framework/facade/manager.h"
#include "framework/lazy_main.h"
#include "framework/thread_manager.h"
#include "game/game_manager.h"
#include "game/main.h"

namespace pelm {

void RegisterFramework() {
  engine::Type::Register<PoolRootType, DailyFlag, View, Base, Manager, GameModule>();
  engine::Type::Register<AppConst, GameManager, ThreadManager>();
  engine::Type::Register<PoolCtrl>();
  engine::Type::Register<Main, LazyMain, AppView>();  // for scenes
}

}  // namespace pelm

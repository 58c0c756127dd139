#include "framework/register.h"

#include "engine/type/type_of.h"
#include "framework/app_const.h"
#include "framework/daily_flag.h"
#include "framework/facade/app_view.h"
#include "framework/facade/manager.h"
#include "framework/game/game_manager.h"
#include "framework/lazy_main.h"
#include "framework/main.h"
#include "framework/pools/pool_ctrl.h"
#include "framework/pools/pool_module.h"
#include "framework/thread_manager.h"

namespace pelm {

void RegisterFramework() {
  engine::Type::Register<PoolRootType, DailyFlag, View, Base, Manager, GameModule>();
  engine::Type::Register<AppConst, GameManager, ThreadManager>();
  engine::Type::Register<PoolCtrl>();
  engine::Type::Register<Main, LazyMain, AppView>();  // for scenes
}

}  // namespace pelm

/*
 * Tells the Lua runtime which classes and callback kinds scripts can use. BindClasses binds the
 * registered types that are marked for scripts, then the callback kinds from the table, each with
 * its module, and logs the seconds this took.
 */
#include "script/host/bound_classes.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/format.h"
#include "engine/type/type.h"
#include "script/host/lua/runtime.h"

namespace pelm {

using engine::Type;

namespace {

struct Delegates {
  std::string module;
  // Split at each blank, so "PauseEvent StopEvent" gives two kinds.
  std::string_view names;  // with blanks between them
};

/// Kinds of callbacks, which scripts make of a function. Those of System are in "prelude/system.lua".
const std::vector<Delegates>& AllDelegates() {
  // OnInitializeItem stands under four modules, and the module passed along with the name tells
  // them apart. Where a list runs over two literals, the blank at the end of the first is needed:
  // without it the last name of one and the first of the next would become one word.
  static const std::vector<Delegates> delegates = {
      {"GameBase.PoolCtrl", "ReleaseFunc"},
      {"OrmunBattleEngine", "PauseEvent StopEvent"},
      {"UIWarpContent", "OnInitializeItem OnStopFun OnStartDragFun"},
      {"UIGroupWarpContent", "OnInitializeItem OnStopFun OnStartDragFun"},
      {"UIRingWrapContent", "OnInitializeItem"},
      {"UIDiffSizeWarpContent", "OnInitializeItem OnLoadHistoryItem"},
      {"ReScrollRect",
       "OnScrollBeginDrag OnScrollBeginDragWithParam OnScrollEndDrag OnScrollEndDragWithParam OnScrollDrag "
       "OnScrollDragWithParam OnScrollExit OnScrollExitWithParam"},
  };
  return delegates;
}

}  // namespace

void BindClasses(lua::Runtime& runtime) {
  const double start = engine::The<engine::Clock>().RealTime();
  for (const Type* type : Type::Registered()) {
    if (type->IsForScripts()) runtime.Bind(*type);
  }
  for (const Delegates& delegates : AllDelegates()) {
    for (std::string_view name : engine::Split(delegates.names, ' ')) {
      runtime.BindDelegate(std::string(name), delegates.module);
    }
  }
  const double seconds = engine::The<engine::Clock>().RealTime() - start;
  engine::The<engine::Log>().Info(engine::Format("Register lua type cost time: {0}", seconds));
}

}  // namespace pelm

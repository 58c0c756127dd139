#pragma once

#include "framework/facade/facade.h"

namespace pelm {

/// The client's own: AppFacade::Instance().GetManager<LuaManager>("LuaManager"). The StartUpCommand lists the names.
class AppFacade : public Facade {
 public:
  static AppFacade& Instance();

  /// Has the command for it make and register all managers, the first time that it is called.
  void StartUp();
};

}  // namespace pelm

#include "framework/facade/app_facade.h"

#include "game/start_up_command.h"

namespace pelm {

AppFacade& AppFacade::Instance() { return engine::The<AppFacade>(); }

AppFacade::AppFacade() { RegisterCommand<StartUpCommand>(NotiConst::START_UP); }

void AppFacade::StartUp() {
  SendMessageCommand(NotiConst::START_UP);
  RemoveCommand(NotiConst::START_UP);
}

}  // namespace pelm

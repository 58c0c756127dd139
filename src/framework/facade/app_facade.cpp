/*
 * Sends the start-up message and then removes the command registered for it.
 */
#include "framework/facade/app_facade.h"

namespace pelm {

AppFacade& AppFacade::Instance() { return engine::The<AppFacade>(); }

void AppFacade::StartUp() {
  SendMessageCommand(NotiConst::START_UP);
  RemoveCommand(NotiConst::START_UP);
}

}  // namespace pelm

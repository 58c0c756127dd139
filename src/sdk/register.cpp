/*
 * Makes the push bridge known to scripts, with Manager as its base, and adds the account command.
 */
#include "sdk/register.h"

#include "engine/type/type_of.h"
#include "sdk/local_account_service.h"
#include "sdk/sdk_push_xg.h"

namespace pelm {

void SDKPushXG::Describe(engine::TypeOf<SDKPushXG>& type) { type.ForScripts().Base<Manager>(); }

void RegisterSdk() {
  engine::Type::Register<SDKPushXG>();
  AddAccountCommand();
}

}  // namespace pelm

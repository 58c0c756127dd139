#include "sdk/register.h"

#include "engine/type/type_of.h"
#include "sdk/local_account_service.h"
#include "sdk/sdk_push_xg.h"

namespace pelm {

void SDKPushXG::Describe(engine::TypeOf<SDKPushXG>& type) { type.ForScripts().Base<Manager>(); }

void RegisterSdk(const std::string& local_account) {
  engine::Type::Register<SDKPushXG>();
  AddAccountCommand();
  if (auto* local = dynamic_cast<LocalAccountService*>(&engine::The<AccountService>())) local->account = local_account;
}

}  // namespace pelm

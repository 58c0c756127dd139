/*
 * Describes LoginManager to the engine's type system, and so decides what scripts can reach. The
 * plain members are listed as they are, while the three answer events go through AddEvent, which
 * shows scripts only the function slot inside the event. Members left out here, such as LoginAs
 * and RetryLogin, are for C++ callers.
 */
#include "engine/type/type_of.h"
#include "login/login_manager.h"

namespace pelm {

/// Scripts have one function of their own there; the client's listeners stay.
template <AnswerEvent LoginManager::*event>
static void AddEvent(engine::TypeOf<LoginManager>& type) {
  // The property takes its name from the member, so renaming the member changes what scripts have
  // to write. Setting it replaces the earlier script function; AnswerEvent::Raise calls that one
  // after the client's listeners, and skips it if it is empty.
  type.Computed(
      std::string(engine::detail::MemberName<event>()), [](const LoginManager& self) { return (self.*event).script; },
      [](LoginManager& self, engine::Callable function) { (self.*event).script = std::move(function); });
}

void LoginManager::Describe(engine::TypeOf<LoginManager>& type) {
  using Self = LoginManager;
  // Accid is computed with a getter alone, so scripts can read but not set it.
  type.Base<Manager>()
      .ForScripts()
      .StaticProperty("Instance", &Self::Instance)
      .Method<&Self::ShowLoginPanel>()
      .Method<&Self::CloseLogin>()
      .Method<&Self::IsInGame>()
      .Field<&Self::Account>()
      .Field<&Self::Password>()
      .Field<&Self::ActiveCode>()
      .Method<&Self::Login>()
      .Method<&Self::AccountLogin>()
      .Method<&Self::Activate>()
      .Method<&Self::Relogin>()
      .Field<&Self::LoginSuccessHandler>()
      .Field<&Self::GameReadyHandler>()
      .Method<&Self::Logout>()
      .Method<&Self::JumpToCheckUpdate>()
      .Method<&Self::UnLogin>()
      .Method<&Self::ForceLogOut>()
      .Method<&Self::AccountChange>()
      .Method<&Self::ExitGame>()
      .Method<&Self::LoginVerifyReq>()
      .Method<&Self::LoginActivateReq>()
      .Method<&Self::GameVerifyReq>()
      .Field<&Self::errorcode_connect>()
      .Field<&Self::errorcode_verify>()
      .Field<&Self::errorcode_activate>()
      .Computed("Accid", &Self::Accid)
      .Method<&Self::CheckIsSupportThirdPay>()
      .Method<&Self::TestClientException>();
  AddEvent<&Self::LoginVerifiedHandler>(type);
  AddEvent<&Self::LoginActivatedHandler>(type);
  AddEvent<&Self::GameVerifiedHandler>(type);
}

}  // namespace pelm

#pragma once

#include <string>

namespace pelm {

/// Asks the platform's service whether this user may pay elsewhere. SDKManager::SupportThirdPay has the answer once it
/// is there; a failure is a no.
void AskForThirdPay(const std::string& user_id);

}  // namespace pelm

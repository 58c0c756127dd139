#pragma once

#include <string>

namespace pelm {

/// Its classes for scripts, its command, and who signs in where there is no account service.
void RegisterSdk(const std::string& local_account);

}  // namespace pelm

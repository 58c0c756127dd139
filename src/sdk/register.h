#pragma once

namespace pelm {

/// Its classes for scripts, and its command.
void RegisterSdk();

}  // namespace pelm

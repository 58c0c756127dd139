#pragma once

namespace pelm {

/// Keeps the time, the player and the guild as the server says that they are.
void HandleSyncMessages();

}  // namespace pelm

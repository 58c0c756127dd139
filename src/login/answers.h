#pragma once

namespace pelm {

// What the servers answer on the way into the game, and the notice with which it ends.

void HandleAccountAnswers();  // to the LoginManager
void HandleRoleAnswers();     // to the RoleController

}  // namespace pelm

#pragma once

namespace pelm {

// What the servers answer on the way into the game, and the notice with which it ends.

void HandleAccountAnswers();  // they go to the LoginManager,
void HandleRoleAnswers();     // and these to the RoleController

}  // namespace pelm

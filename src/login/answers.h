#pragma once

namespace pelm {

// What the servers answer on the way into the game, and the notice with which it ends.

void HandleAccountAnswers();  // to the LoginManager
void HandleRoleAnswers();     // to the RoleController

/// The way into the game is over, and its scripts take over. If they fail, the player is told, and can log in again.
void HandOverToScripts(bool has_role);

}  // namespace pelm

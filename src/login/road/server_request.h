#pragma once

#include "net/net.h"

namespace pelm {

// The requests on the way into the game. Each connects, asks, and waits for the answer as long as that may take. The
// connection stays as it is then. The LoginManager knows why one was refused.
engine::RoutineOf<Outcome> ProcessLoginVerify();    // lets a login server see who the player is
engine::RoutineOf<Outcome> ProcessLoginActivate();  // gives a login server the code for a new account
engine::RoutineOf<Outcome> ProcessGameVerify();     // shows the ticket to one game server after the other
engine::RoutineOf<Outcome> ProcessGameReverify();   // shows it again after the connection has dropped

}  // namespace pelm

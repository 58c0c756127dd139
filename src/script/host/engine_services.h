#pragma once

namespace pelm {

/// Lets scripts use the engine's services: Debug, Engine.Time, Engine.Screen and the like.
void RegisterEngineServices();

}  // namespace pelm

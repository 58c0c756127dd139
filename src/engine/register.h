#pragma once

namespace engine {

/// Makes the engine's classes findable by name, for templates and scripts. A folder with such classes has a function of
/// its own, which this one calls.
void RegisterEngine();

}  // namespace engine

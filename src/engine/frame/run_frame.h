#pragma once

namespace engine {

/// Runs one frame, this many seconds after the last. It is the one place that says what happens in which order.
void RunFrame(float seconds);

}  // namespace engine

#pragma once

#include <functional>

namespace engine {

/// Calls `work` with 0 to count - 1, on all cores at once, and returns when all are done. What one of them throws comes
/// out here. Not for calls that wait for something.
void ParallelFor(int count, const std::function<void(int)>& work);

}  // namespace engine

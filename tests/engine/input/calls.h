#pragma once

#include <string>
#include <utility>
#include <vector>

/// What listeners were told, in order.
using Calls = std::vector<std::string>;
inline Calls calls;
inline Calls TakeCalls() { return std::exchange(calls, {}); }

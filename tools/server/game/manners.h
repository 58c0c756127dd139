#pragma once

#include <chrono>
#include <cstdint>
#include <map>

namespace server {

/// How the servers behave. They can be told to behave badly, to see what the client makes of it.
struct Manners {
  std::map<uint16_t, int> refusals;  // answers that have a code now, by their message ids
  int queue = 0;                     // players who wait before a new one
  bool needs_code = false;           // for new accounts
  bool is_silent = false;
  std::chrono::milliseconds delay{0};  // of everything that they say

  /// Whether this request is to be refused. Its answer has the next id.
  const int* Refusal(uint16_t request) const {
    const auto refusal = refusals.find(static_cast<uint16_t>(request + 1));
    return refusal == refusals.end() ? nullptr : &refusal->second;
  }
};

}  // namespace server

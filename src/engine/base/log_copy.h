#pragma once

#include "engine/base/log.h"

namespace engine {

/// Gets every line of the engine's log too, beside the terminal: to keep them in a file, say.
void SetLogCopy(Log::Sink copy);

/// What this thread writes while one of these lives doesn't go there: its writer keeps it already.
class WithoutLogCopy {
 public:
  WithoutLogCopy();
  ~WithoutLogCopy();
  WithoutLogCopy(const WithoutLogCopy&) = delete;
};

}  // namespace engine

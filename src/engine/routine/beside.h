#pragma once

#include "engine/base/service.h"
#include "engine/routine/routine.h"

namespace engine {

/// A routine that runs beside the one that holds this, and ends with it:
///
///     const Beside progress(ShowProgress(download));
///     co_await AskToTryAgain(text);
class Beside {
 public:
  explicit Beside(Routine routine) : run_(The<Routines>().Start(std::move(routine))) {}
  ~Beside() { run_.Stop(); }
  Beside(const Beside&) = delete;

 private:
  RoutineHandle run_;
};

}  // namespace engine

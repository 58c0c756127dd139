#pragma once

#include <optional>

#include "engine/object/behaviour.h"

namespace pelm {

/// The last stretch of the way into the game: the server lets the player in at once, or after a queue. Then it is
/// asked for the player's roles.
class ProcessGameEnter {
 public:
  ~ProcessGameEnter() { routine_.Stop(); }

  void Start(engine::Behaviour& runner) { routine_ = runner.StartRoutine(Enter()); }

  // What the server says. That may come before the start.
  void Queue(int place) { place_ = place; }
  void Ready() { is_ready_ = true; }

 private:
  engine::Routine Enter();
  engine::Routine WaitForServer();
  engine::Routine StandInQueue();
  std::string QueueText() const;

  std::optional<int> place_;  // in the queue, if there is one
  bool is_ready_ = false;
  engine::RoutineHandle routine_;
};

}  // namespace pelm

#pragma once

#include <iostream>
#include <string>

#include "engine/routine/routine.h"

namespace engine {

/// Lets a terminal, another program or a script file drive the client with the lines that Commands knows. The frames go
/// on meanwhile.
class ControlChannel {
 public:
  /// Answers every line, in the order of coming, and ends each answer with "ok" or "error: ...". When there is no more
  /// input, the client just goes on.
  void Listen(int file = 0, std::ostream& answers = std::cout);

  /// Carries out a script file. Its first error ends it and the client. Throws if it can't be read.
  void Play(const std::string& script);
  bool HasFailed() const { return has_failed_; }

 private:
  static Routine Answer(int file, std::ostream* answers);
  Routine CarryOut(std::string script, std::vector<std::string> lines);

  bool has_failed_ = false;
};

}  // namespace engine

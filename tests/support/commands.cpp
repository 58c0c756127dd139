/*
 * Lets a test call a command as if it were a plain function: a routine waits for the answer and
 * writes it through a pointer, while the caller runs frames until something is there.
 */
#include "tests/support/commands.h"

#include <optional>

#include "engine/base/later.h"
#include "engine/base/service.h"
#include "engine/control/commands.h"
#include "engine/frame/run_frame.h"

namespace tests {

using engine::The;

static engine::Routine CarryOut(std::string line, std::optional<std::string>* answer) {
  try {
    engine::RoutineOf<std::string> run = The<engine::Commands>().Run(line);
    std::string given = co_await run;
    *answer = given;
  } catch (const std::exception& error) {
    *answer = std::string("error: ") + error.what();
  }
}

std::string Tell(const std::string& line) {
  std::optional<std::string> answer;
  engine::RoutineHandle run = The<engine::Routines>().Start(CarryOut(line, &answer));
  for (int frames = 0; frames < 3600 && !answer;) {
    engine::RunFrame(1 / 60.0f);
    if (engine::Outstanding().IsThere()) ++frames;  // on a busy machine thousands may pass while a picture is unpacked
  }
  // The routine holds a pointer to the local answer, so it must not outlive this call.
  run.Stop();
  return answer.value_or("error: it takes too long");
}

}  // namespace tests

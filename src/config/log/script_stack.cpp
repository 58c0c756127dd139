/*
 * Calls the function that ScriptStack holds, if whoever runs the scripts has set one.
 */
#include "config/log/script_stack.h"

#include "engine/base/log.h"
#include "engine/base/service.h"

namespace pelm {

void LogScriptStack(bool as_error) {
  const auto& log = engine::The<ScriptStack>().log;
  if (log) engine::Guard("Logging the script's stack", [&] { log(as_error); });
}

}  // namespace pelm

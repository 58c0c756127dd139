#pragma once

#include <functional>

namespace pelm {

/// Lets the scripts log where they are, after a mistake that is theirs. Does nothing without scripts.
void LogScriptStack(bool as_error = false);

/// Who runs the scripts says here how they do it.
struct ScriptStack {
  std::function<void(bool as_error)> log;
};

}  // namespace pelm

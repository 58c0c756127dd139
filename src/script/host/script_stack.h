#pragma once

namespace pelm {

/// Lets the scripts log where they are, after a mistake that is theirs. Does nothing without scripts.
void LogScriptStack(bool as_error = false);

}  // namespace pelm

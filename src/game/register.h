#pragma once

namespace pelm {

/// Everything that the client's folders bring: classes for templates and scripts, commands, handlers of messages. For
/// the program, the tests and the tools; a second call does nothing.
void RegisterClient();

}  // namespace pelm

#pragma once

namespace pelm {

/// For people who work on the message box and want to look at it: `message "Hello there"`.
void AddMessageCommand();

}  // namespace pelm

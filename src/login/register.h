#pragma once

namespace pelm {

/// Lets templates and scripts find the classes of this folder by name, and names the messages that it handles.
void RegisterLogin();

}  // namespace pelm

#pragma once

namespace pelm {

/// Lets templates, scripts and tools find the classes of this folder by name, and names the messages that it handles.
void RegisterState();

}  // namespace pelm

#pragma once

namespace pelm {

/// Lets scenes and templates find the classes of this folder by name, and the update find the way to the login.
void RegisterLaunch();

}  // namespace pelm

#pragma once

namespace pelm {

/// Lets templates and scripts find the classes of this folder by name.
void RegisterLogin();

}  // namespace pelm

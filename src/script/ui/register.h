#pragma once

namespace pelm {

/// Lets templates, scripts and tools find panels and what they are made of: classes, layers, and commands to open some.
void RegisterPanels();

}  // namespace pelm

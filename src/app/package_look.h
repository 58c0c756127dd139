#pragma once

#include "engine/draw/window.h"

namespace pelm {

/// What the package's file window.json says of the window: {"title": "The harbour", "icon": "icon.png"}.
engine::Window::Look ReadPackageLook();

}  // namespace pelm

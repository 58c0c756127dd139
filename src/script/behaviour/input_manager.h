#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Tells scripts of taps and gestures on the world. So far it tells nothing.
class InputManager : public Manager {};

}  // namespace pelm

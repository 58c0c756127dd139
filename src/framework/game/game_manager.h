#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Drives the game, tick by tick. It doesn't do so yet.
class GameManager : public Manager {};

}  // namespace pelm

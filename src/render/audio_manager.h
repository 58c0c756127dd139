#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Music and sounds. There are none yet.
class AudioManager : public Manager {};

}  // namespace pelm

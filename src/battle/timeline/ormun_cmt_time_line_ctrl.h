#pragma once

#include "assets/pools/pool_ctrl.h"

namespace pelm {

/// Plays the timeline of an attack or a skill. It can't do so yet.
class OrmunCmtTimeLineCtrl : public PoolCtrl {};

}  // namespace pelm

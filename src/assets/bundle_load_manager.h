#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Starts the asset bundles. There are none yet.
class BundleLoadManager : public engine::Behaviour {};

}  // namespace pelm

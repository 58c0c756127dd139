#include "sdk/sdk_manager.h"

#include "engine/base/service.h"

namespace pelm {

SDKManager& SDKManager::Instance() { return engine::The<SDKManager>(); }

}  // namespace pelm

#include "assets/bundles/bundle_folders.h"

#include "config/client/app_const.h"
#include "engine/base/service.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace pelm {

using engine::The;

std::string BundleFolders::Package() {
  return The<engine::Folders>().package + "/" + The<engine::Device>().platform + "/";
}

std::string BundleFolders::Downloads() {
  return AppConst::DataPath() + "assets/" + The<engine::Device>().platform + "/";
}

}  // namespace pelm

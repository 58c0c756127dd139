#include "assets/bundles/bundle_folders.h"

#include "config/client/app_const.h"
#include "engine/base/service.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"

namespace pelm {

using engine::The;

std::string BundleFolders::SPath_Url() { return The<engine::Folders>().package + "/"; }
std::string BundleFolders::DPath_Url() { return AppConst::DataPath() + "assets/"; }
std::string BundleFolders::Package() { return SPath_Url() + The<engine::Device>().platform + "/"; }
std::string BundleFolders::Downloads() { return DPath_Url() + The<engine::Device>().platform + "/"; }

void BundleFolders::DoubtDownloads() { The<engine::Preferences>().SetInt(kDoubt, 1); }

}  // namespace pelm

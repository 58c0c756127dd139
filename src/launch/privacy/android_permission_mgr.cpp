/*
 * Goes through the package's semicolon-separated list of permissions and asks for each one that
 * isn't granted yet. It returns at once if the package switches this off or lists nothing.
 */
#include "launch/privacy/android_permission_mgr.h"

#include "config/package/package_custom_cfg_mgr.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/device/device.h"

namespace pelm {

using engine::The;

engine::Routine AndroidPermissionMgr::RequestPermissionScript() {
  constexpr float kPause = 0.2f;  // seconds, so that the system's questions don't cover each other
  constexpr std::string_view kPrefix = "android.permission.";
  The<engine::Log>().Info("RequestPermissionScript>>>");
  const PkgCustomCfg& package = PackageCustomCfgMgr::GetInst().GetPkgCustomCfg();
  if (package.needShowPermisson == 0 || package.androidPermissions.empty()) co_return;
  for (const std::string_view entry : engine::Split(package.androidPermissions, ';')) {
    // Short names get the prefix: "CAMERA" becomes "android.permission.CAMERA", while a full name
    // stays as it is.
    const bool is_whole = entry.empty() || entry.find(kPrefix) != entry.npos;
    const std::string name = std::string(is_whole ? "" : kPrefix) + std::string(entry);
    if (!The<engine::Device>().IsGranted(name)) {
      The<engine::Device>().AskFor(name);
      The<engine::Log>().Info("RequestUserPermission:" + name);
    }
    co_await engine::Seconds(kPause);
  }
  // Comes on top of the pause after each entry, granted or not: three entries take at least 0.8
  // seconds.
  co_await engine::Seconds(kPause);
}

}  // namespace pelm

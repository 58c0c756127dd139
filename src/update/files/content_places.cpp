/*
 * Decides for each needed file on the server's list where the client gets it: from the package,
 * from the downloads, or by downloading it anew. The cases are tried in order and the first that
 * fits wins, so the package goes before the downloads. Only lists are compared; the disk isn't
 * looked at.
 */
#include "update/files/content_places.h"

#include "config/client/app_const.h"
#include "config/log/debug_log.h"
#include "engine/type/type_of.h"
#include "update/files/file_list.h"

namespace pelm {

/// "menu.ormun3d.en" is only needed for English.
static bool IsNeeded(const std::string& name, const ContentSituation& situation) {
  const size_t dot = name.rfind('.');
  const std::string ending = dot == name.npos ? "" : name.substr(dot);
  return ending == AppConst::ExtName || ending.find(situation.language) != ending.npos ||
         ending.find(situation.config) != ending.npos;
}

ContentPlaces FindContent(const ContentSituation& now) {
  ContentPlaces places;
  const bool has_package_only = now.current == ClientVersionNewType::SPathNew;
  for (const AssetBundleMD5& entry : now.server.Entries()) {
    const std::string& name = entry.name;
    if (!IsNeeded(name, now)) continue;
    // With the package's content as the current one, its file is taken even if the server's digest
    // differs.
    if (now.package.Has(name) && (has_package_only || now.package.Agrees(now.server, name))) {
      places.LoadFromSPathABFileList.push_back(name);
    } else if (now.downloads.Agrees(now.server, name)) {
      places.LoadFromDPathABFileList.push_back(name);
    } else if (now.downloads.Has(name)) {
      places.NeedUpdateABFileList.push_back(name);
      ++places.updated;
    } else if (now.is_review) {
      continue;
    } else if (!has_package_only || name.ends_with("." + now.language)) {
      // With language "en" and only the package, a missing "menu.ormun3d.en" is downloaded, while
      // a missing "menu.ormun3d" is only logged.
      places.NeedUpdateABFileList.push_back(name);
    } else {
      DebugLog::LogErrorFormat("SPathNew : CheckLocalPathABFileList==>[{0}] can't find in SPath.", name);
    }
  }
  return places;
}

}  // namespace pelm

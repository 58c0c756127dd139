/*
 * Answers a request for languages with a warning in the log and changes nothing; an empty list
 * passes silently.
 */
#include "text/language_mgr.h"

#include "engine/base/log.h"

namespace pelm {

LanguageMgr& LanguageMgr::Instance() { return engine::The<LanguageMgr>(); }

void LanguageMgr::SetSupport(const std::vector<std::string>& languages, bool /*force*/) {
  if (!languages.empty()) engine::The<engine::Log>().Warning("[LanguageMgr] There are no languages yet to choose from");
}

}  // namespace pelm

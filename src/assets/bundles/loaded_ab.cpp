#include "assets/bundles/loaded_ab.h"

#include <algorithm>

#include "config/log/debug_log.h"

namespace pelm {

LoadedAB::LoadedAB(std::shared_ptr<engine::Bundle> bundle, LoadedABType type) : Type(type), bundle_(std::move(bundle)) {
  if (type == LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE) AddDependenciesBy(RootReference);
}

void LoadedAB::AddDependenciesBy(const std::string& holder) {
  if (Type == LoadedABType::RESIDENT) return;
  if (holder.empty()) {
    DebugLog::LogErrorFormat("[AddDependenciesBy]_sDependenciesBy is empty:{0}", name());
  } else if (holder != RootReference) {
    holders_.push_back(holder);
  } else {
    if (std::ranges::count(holders_, holder) == 0) holders_.push_back(holder);
    if (Type != LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE) ++root_count_;
  }
}

bool LoadedAB::RemoveDependenciesBy(const std::string& holder) {
  if (Type == LoadedABType::RESIDENT) return false;
  if (holder == RootReference) {
    if (Type == LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE) return false;
    root_count_ = std::max(root_count_ - 1, 0);
    if (root_count_ > 0) return false;
  }
  const auto found = std::ranges::find(holders_, holder);
  if (found != holders_.end())
    holders_.erase(found);
  else if (holder != RootReference)
    DebugLog::LogErrorFormat("[RemoveDependecciesBy]no this dependencies by, bundle:{0}, dependencies by:{1}", name(),
                             holder);
  return holders_.empty();
}

bool LoadedAB::RemoveRootReference() {
  if (Type != LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE) {
    DebugLog::LogErrorFormat("[RemoveRootReference]this LoadedAB is not RELEASE_ROOT_ON_CHANGE_SCENE type,name:{0}",
                             name());
  }
  Type = LoadedABType::UNLOAD_BY_DEPENDENCES;
  return RemoveDependenciesBy(RootReference);
}

}  // namespace pelm

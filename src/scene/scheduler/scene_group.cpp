/*
 * Treats several scene loaders as one: their states are combined into one answer, and loading,
 * unloading and showing are passed on to them. Each loader is held once, in the order in which it
 * was added, and that is also the order of loading. Loaders are shared, so one scene can belong to
 * several groups.
 */
#include "scene/scheduler/scene_group.h"

#include <algorithm>

namespace pelm {

using Loader = std::shared_ptr<SceneLoader>;

void SceneGroup::AddSceneLoader(const Loader& loader) {
  if (!Has(*loader)) loaders_.push_back(loader);
}

void SceneGroup::Union(const SceneGroup& other) {
  for (const Loader& loader : other.loaders_) AddSceneLoader(loader);
}

void SceneGroup::SetMainScene(std::string_view sceneName) {
  const auto found = std::ranges::find(loaders_, sceneName, &SceneLoader::SceneName);
  // With an unknown name the main scene stays what it was.
  if (found != loaders_.end()) main_ = *found;
}

const SceneLoader* SceneGroup::MainScene() const {
  if (main_ || loaders_.empty()) return main_.get();
  const auto loaded = std::ranges::find_if(loaders_, &SceneLoader::IsLoaded);
  return (loaded == loaders_.end() ? loaders_.front() : *loaded).get();
}

bool SceneGroup::Has(const SceneLoader& loader) const {
  // Compares addresses, so two loaders for the same scene name count as different.
  return std::ranges::find(loaders_, &loader, &Loader::get) != loaders_.end();
}

bool SceneGroup::IsLoaded() const { return std::ranges::all_of(loaders_, &SceneLoader::IsLoaded); }

bool SceneGroup::LacksScenes() const { return std::ranges::any_of(loaders_, &SceneLoader::IsMissing); }

float SceneGroup::LoadProgress() const {
  if (loaders_.empty()) return 1;
  float sum = 0;
  for (const Loader& loader : loaders_) sum += loader->LoadProgress();
  return sum / static_cast<float>(loaders_.size());
}

engine::Routine SceneGroup::LoadScene() const {
  // A copy, from which scenes that fail are taken out. So each of them is tried once per call and
  // the loop can end, while the group keeps them for the next call.
  std::vector<Loader> wanted = loaders_;
  for (;;) {
    // Searches from the beginning each time: if the first scene is unloaded while the second
    // loads, it is found here again.
    const auto next = std::ranges::find_if_not(wanted, &SceneLoader::IsLoaded);
    if (next == wanted.end()) co_return;
    const bool has_come = co_await (*next)->LoadScene();
    if (!has_come) wanted.erase(next);
  }
}

void SceneGroup::UnloadScene() const {
  // Goes through a copy, so that the loop holds even if the group is added to meanwhile.
  for (const Loader& loader : std::vector(loaders_)) loader->UnloadScene();
}

void SceneGroup::SetVisible(bool visible) const {
  for (const Loader& loader : std::vector(loaders_)) loader->SetVisible(visible);
}

void SceneGroup::HideAllBut(const SceneGroup& group) const {
  for (const Loader& loader : std::vector(loaders_)) {
    if (!group.Has(*loader)) loader->SetVisible(false);
  }
}

}  // namespace pelm

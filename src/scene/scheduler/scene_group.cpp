#include "scene/scheduler/scene_group.h"

#include <algorithm>

namespace pelm {

using Loader = std::shared_ptr<SceneLoader>;

void SceneGroup::AddSceneLoader(const Loader& loader) {
  if (!Has(*loader)) loaders_.push_back(loader);
}

void SceneGroup::Add(const SceneGroup& group) {
  for (const Loader& loader : group.loaders_) AddSceneLoader(loader);
}

void SceneGroup::SetMainScene(std::string_view sceneName) {
  const auto found = std::ranges::find(loaders_, sceneName, &SceneLoader::SceneName);
  if (found != loaders_.end()) main_ = *found;
}

const std::string* SceneGroup::MainScene() const {
  if (main_ && main_->IsLoaded()) return &main_->SceneName();
  const auto found = std::ranges::find_if(loaders_, &SceneLoader::IsLoaded);
  return found == loaders_.end() ? nullptr : &(*found)->SceneName();
}

bool SceneGroup::Has(const SceneLoader& loader) const {
  return std::ranges::find(loaders_, &loader, &Loader::get) != loaders_.end();
}

bool SceneGroup::IsLoaded() const { return std::ranges::all_of(loaders_, &SceneLoader::IsLoaded); }

float SceneGroup::LoadProgress() const {
  if (loaders_.empty()) return 1;
  float sum = 0;
  for (const Loader& loader : loaders_) sum += loader->LoadProgress();
  return sum / static_cast<float>(loaders_.size());
}

engine::Routine SceneGroup::LoadScene() const {
  const std::vector<Loader> loaders = loaders_;
  for (const Loader& loader : loaders) {
    if (!loader->IsLoaded()) co_await loader->LoadScene();
  }
}

void SceneGroup::UnloadScene() const {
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

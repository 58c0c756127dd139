#include "engine/scene/scenes.h"

#include <algorithm>

#include "engine/base/log.h"

namespace engine {

void Scenes::AddOpener(Opener open, std::function<bool(std::string_view name)> can_open) {
  openers_.insert(openers_.begin(), {std::move(open), std::move(can_open)});
}

bool Scenes::CanLoad(std::string_view name) const {
  return std::ranges::any_of(openers_, [&](const auto& opener) { return opener.second(name); });
}

Scene* Scenes::Load(const std::string& name, Mode mode) {
  auto opener = std::ranges::find_if(openers_, [&](const auto& opener) { return opener.second(name); });
  if (opener == openers_.end()) {
    The<Log>().Error("There is no scene \"" + name + "\"");
    return nullptr;
  }
  // The new one comes first, so that a broken scene leaves the player where he was.
  auto scene = std::make_unique<Scene>(name);
  bool opened = false;
  Guard(("Loading the scene \"" + name + "\"").c_str(), [&] { opened = opener->first(*scene); });
  if (!opened) return nullptr;
  if (mode == Mode::Single) {
    while (!loaded_.empty()) {
      for (SceneObject* root : loaded_.back()->Roots()) root->DestroyNow();
      loaded_.pop_back();
    }
  }
  Scene& added = *loaded_.emplace_back(std::move(scene));
  if (mode == Mode::Single) active_ = added;
  return &added;
}

std::shared_ptr<SceneLoad> Scenes::LoadLater(const std::string& name, Mode mode) {
  return requests_.emplace_back(name, mode, std::make_shared<SceneLoad>()).load;
}

void Scenes::LoadRequested() {
  for (Request& request : std::exchange(requests_, {})) {
    request.load->scene_ = Load(request.name, request.mode);
    request.load->done_ = true;
  }
}

Scene& Scenes::Create(std::string name) { return *loaded_.emplace_back(std::make_unique<Scene>(std::move(name))); }

void Scenes::Unload(Scene& scene) {
  auto place = std::ranges::find(loaded_, &scene, &std::unique_ptr<Scene>::get);
  if (place == loaded_.end() || loaded_.size() == 1) {
    The<Log>().Warning("The scene \"" + scene.Name() + "\" can't be unloaded");
    return;
  }
  for (SceneObject* root : scene.Roots()) root->DestroyNow();
  loaded_.erase(std::ranges::find(loaded_, &scene, &std::unique_ptr<Scene>::get));
}

Scene* Scenes::Find(std::string_view name) const {
  auto found = std::ranges::find(loaded_, name, &Scene::Name);
  return found == loaded_.end() ? nullptr : found->get();
}

Scene& Scenes::Active() {
  if (!active_) active_ = loaded_.empty() ? Create("") : *loaded_.front();
  return *active_;
}

Scene& Scenes::kept() {
  if (!kept_) kept_ = std::make_unique<Scene>("Kept");
  return *kept_;
}

std::vector<const Scene*> Scenes::All() const {
  std::vector<const Scene*> all;
  for (const auto& scene : loaded_) all.push_back(scene.get());
  if (kept_) all.push_back(kept_.get());
  return all;
}

std::vector<SceneObject*> Scenes::Roots() const {
  std::vector<SceneObject*> roots;
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) roots.push_back(root);
  }
  return roots;
}

static SceneObject* FindNamed(SceneObject& object, std::string_view path) {
  if (!object.IsActive()) return nullptr;
  std::string_view first = path.substr(0, path.find('/'));
  if (object.name == first) {
    SceneObject* found = first.size() == path.size() ? &object : object.Find(path.substr(first.size() + 1));
    if (found && found->IsActive()) return found;
  }
  for (SceneObject* child : object.Children()) {
    if (SceneObject* found = FindNamed(*child, path)) return found;
  }
  return nullptr;
}

SceneObject* Scenes::FindObject(std::string_view path) const {
  if (path.starts_with('/')) path.remove_prefix(1);
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) {
      if (SceneObject* found = FindNamed(*root, path)) return found;
    }
  }
  return nullptr;
}

static void CollectTagged(SceneObject& object, std::string_view tag, std::vector<SceneObject*>& found) {
  if (!object.IsActive()) return;
  if (object.tag == tag) found.push_back(&object);
  for (SceneObject* child : object.Children()) CollectTagged(*child, tag, found);
}

std::vector<SceneObject*> Scenes::FindTagged(std::string_view tag) const {
  std::vector<SceneObject*> found;
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) CollectTagged(*root, tag, found);
  }
  return found;
}

void Scenes::Keep(SceneObject& root) {
  if (!root.scene_ || root.scene_ == &kept()) return;
  auto& former = root.scene_->roots_;
  auto place = std::ranges::find(former, &root, &std::unique_ptr<SceneObject>::get);
  std::unique_ptr<SceneObject> moved = std::move(*place);
  former.erase(place);
  kept().roots_.push_back(std::move(moved));
  root.EnterScene(&kept());
}

void Scenes::Clear() {
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) root->DestroyNow();
  }
  loaded_.clear();
  kept_.reset();
}

}  // namespace engine

/*
 * Keeps the loaded scenes in load order, beside one more scene for objects that survive scene
 * changes, and searches them. Begin, Unload and Clear end a loaded scene through Remove, which
 * takes it off the list, ends it and leaves the freeing to LifeCycle. Objects that end may change
 * scenes themselves and so come back here in the middle of a call, which is why the order of steps
 * matters.
 */
#include "engine/object/scenes.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/object/life_cycle.h"

namespace engine {

Scene* Scenes::Begin(const std::string& name, Mode mode, std::vector<std::unique_ptr<SceneObject>> objects) {
  // The new scene is added before the old ones go. With X and Y loaded, N makes the list X, Y, N;
  // then X and Y are removed from the front until N stands first.
  Ref<Scene> scene = Create(name);
  if (mode == Mode::Single) {
    // Set before the others end, so that Active already gives the new scene to whatever they still
    // create.
    active_ = scene;
    while (scene && loaded_.front().get() != scene.Get()) Remove(*loaded_.front());
  }
  if (scene) scene->Fill(std::move(objects));  // unless something that ended has changed scenes too
  return scene.Get();
}

Scene& Scenes::Create(std::string name) { return *loaded_.emplace_back(std::make_unique<Scene>(std::move(name))); }

void Scenes::Unload(Scene& scene) {
  if (loaded_.size() > 1)
    Remove(scene);
  else
    The<Log>().Warning("The scene \"" + scene.Name() + "\" is the last one and stays");
}

void Scenes::Remove(Scene& scene) {
  auto place = std::ranges::find(loaded_, &scene, &std::unique_ptr<Scene>::get);
  // The scene is off the list before its End runs, so a second request made meanwhile stops here.
  if (place == loaded_.end()) return;
  std::unique_ptr<Scene> removed = std::move(*place);
  loaded_.erase(place);
  removed->End();
  The<LifeCycle>().FreeLater(std::move(removed));  // an object of it may be the one that asked for this
}

Scene* Scenes::Find(std::string_view name) const {
  auto found = std::ranges::find(loaded_, name, &Scene::Name);
  return found == loaded_.end() ? nullptr : found->get();
}

Scene& Scenes::Active() {
  // With no active scene left, the oldest loaded one takes over and stays active from then on.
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

/// The active object at the end of a path that begins with this one's own name.
static SceneObject* FollowPath(SceneObject& object, std::string_view path) {
  // Without a slash the whole path is the first part. For "A/B/C" this object must be named A, and
  // its children get "B/C".
  std::string_view first = path.substr(0, path.find('/'));
  if (!object.IsActive() || object.name != first) return nullptr;
  if (first.size() == path.size()) return &object;
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (SceneObject* found = FollowPath(object.Child(i), path.substr(first.size() + 1))) return found;
  }
  return nullptr;
}

// Tries the whole path at each active object, parents first. In a tree A/B/C, "B/C" fails at A,
// then matches at B and leads to C.
static SceneObject* FindNamed(SceneObject& object, std::string_view path) {
  if (!object.IsActive()) return nullptr;
  if (SceneObject* found = FollowPath(object, path)) return found;
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (SceneObject* found = FindNamed(object.Child(i), path)) return found;
  }
  return nullptr;
}

SceneObject* Scenes::FindObject(std::string_view path) const {
  if (path.starts_with('/')) path.remove_prefix(1);
  for (SceneObject* root : Roots()) {
    if (SceneObject* found = FindNamed(*root, path)) return found;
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
  for (SceneObject* root : Roots()) CollectTagged(*root, tag, found);
  return found;
}

void Scenes::Keep(SceneObject& root) {
  if (!root.scene_ || root.scene_ == &kept()) return;
  auto& former = root.scene_->roots_;
  // The result is used unchecked: `root` must stand among the roots of its scene, not below
  // another object.
  auto place = std::ranges::find(former, &root, &std::unique_ptr<SceneObject>::get);
  std::unique_ptr<SceneObject> moved = std::move(*place);
  former.erase(place);
  kept().roots_.push_back(std::move(moved));
  root.EnterScene(&kept());
}

void Scenes::Clear() {
  while (!loaded_.empty()) Remove(*loaded_.front());
  // Emptied before End, so that searches made meanwhile no longer reach this scene.
  if (std::unique_ptr<Scene> kept = std::move(kept_)) {
    kept->End();
    The<LifeCycle>().FreeLater(std::move(kept));
  }
}

}  // namespace engine

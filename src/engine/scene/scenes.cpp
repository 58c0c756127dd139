/*
 * Keeps the loaded scenes, loads new ones and searches their objects. Load and LoadRequested both
 * drive a request through Continue, whose last step calls Begin to put the finished objects into a
 * new scene. A scene that goes is taken out of the list, ended and then handed to LifeCycle. What
 * survives scene changes lives in a scene of its own outside loaded_, so removing loaded scenes
 * doesn't touch it, but searches go through it last.
 */
#include "engine/scene/scenes.h"

#include <algorithm>
#include <stdexcept>

#include "engine/asset/bundle.h"
#include "engine/asset/object_reader.h"
#include "engine/asset/resources.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/object/life_cycle.h"

namespace engine {

static std::optional<AssetFile> OpenInPackage(const std::string& name) {
  return The<Resources>().Open("scenes/" + name + ".scene.json");
}

Scenes::Scenes() : sources_{Bundle::OpenScene, OpenInPackage} {}

Scenes::~Scenes() = default;

std::optional<AssetFile> Scenes::Open(const std::string& name) const {
  // The first source that has the file wins, so one added later can replace a scene of the bundles
  // or the package.
  for (const Source& source : sources_) {
    if (auto file = source(name)) return file;
  }
  return {};
}

Scene* Scenes::Load(const std::string& name, Mode mode) {
  // This request never enters the queue: it is done before those that wait there, and asks neither
  // for time nor for HasPictures.
  Request request{name, mode, std::make_shared<SceneLoad>(), nullptr};
  while (!request.load->IsDone()) Continue(request);
  return request.load->scene().Get();
}

std::shared_ptr<SceneLoad> Scenes::LoadLater(const std::string& name, Mode mode) {
  return requests_.emplace_back(Request{name, mode, std::make_shared<SceneLoad>(), nullptr}).load;
}

void Scenes::LoadRequested() {
  constexpr double kMostSeconds = 0.008;  // about half a frame
  // The time is checked only between steps, so the last one may run over: with steps of 3 ms they
  // begin at 0, 3 and 6 ms, and the work ends at 9.
  const double end = The<Clock>().RealTime() + kMostSeconds;
  auto can_go_on = [end](const Request& request) {
    return The<Clock>().RealTime() < end && (!request.reader || request.reader->HasPictures());
  };
  while (!requests_.empty() && can_go_on(requests_.front())) {
    Request request = std::move(requests_.front());  // what the new objects do may change the list
    requests_.pop_front();
    while (!request.load->IsDone() && can_go_on(request)) Continue(request);
    // Back to the front, so that it stays ahead of requests that were added in the meantime.
    if (!request.load->IsDone()) requests_.push_front(std::move(request));
  }
}

/// Does a little of the work. Until all of it is done the player stays where he is, also if the new scene is broken.
void Scenes::Continue(Request& request) {
  SceneLoad& load = *request.load;
  if (load.is_given_up_) {
    load.done_ = true;
    return;
  }
  const std::string during = "Loading the scene \"" + request.name + '"';
  // What is thrown in here, such as for a scene that isn't found, makes Guard return false; the
  // request then ends without a scene instead of being tried again in each frame.
  const bool went_well = Guard(during.c_str(), [&] {
    if (!request.reader) {
      auto file = Open(request.name);
      if (!file) throw std::runtime_error("there is no such scene");
      request.reader = std::make_unique<ObjectReader>(*file);
    } else if (request.reader->Continue()) {
      load.progress_ = request.reader->Progress();
    } else {
      // The old scenes go only now, when the reader has nothing left to read; a broken file fails
      // before this.
      load.scene_ = Begin(request.name, request.mode, request.reader->Take());
      load.done_ = true;
      if (load.scene_) load.on_loaded.Raise(*load.scene_);
    }
  });
  if (!went_well) load.done_ = true;
}

Ref<Scene> Scenes::Begin(const std::string& name, Mode mode, std::vector<std::unique_ptr<SceneObject>> objects) {
  Ref<Scene> scene = Create(name);
  if (mode == Mode::Single) {
    // Set before the others end, so that objects made while they do go to the new scene. Create
    // put it at the back, so removing the front one until it comes first takes just the older
    // ones: of A, B and the new C, A goes, then B.
    active_ = scene;
    while (scene && loaded_.front().get() != scene.Get()) Remove(*loaded_.front());
  }
  if (scene) scene->Fill(std::move(objects));  // unless something that ended has changed scenes too
  return scene;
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
  // A scene that isn't in the list, such as the kept one, is left alone.
  if (place == loaded_.end()) return;
  // Out of the list before End, since what its objects do there may change the list and make the
  // place invalid; searches don't find it by then either.
  std::unique_ptr<Scene> removed = std::move(*place);
  loaded_.erase(place);
  removed->End();
  The<LifeCycle>().Bury(std::move(removed));  // an object of it may be the one that asked for this
}

Scene* Scenes::Find(std::string_view name) const {
  auto found = std::ranges::find(loaded_, name, &Scene::Name);
  return found == loaded_.end() ? nullptr : found->get();
}

Scene& Scenes::Active() {
  // Without an active scene the one loaded first takes over; if none is loaded, one is created, so
  // the reference is valid in any case.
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
  // For "A/B" the first part is "A", and the children are asked for "B". Without a slash it is the
  // whole path, and the search ends at this object. If several children have the same name, each
  // is tried until the rest of the path fits too.
  std::string_view first = path.substr(0, path.find('/'));
  if (!object.IsActive() || object.name != first) return nullptr;
  if (first.size() == path.size()) return &object;
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (SceneObject* found = FollowPath(object.Child(i), path.substr(first.size() + 1))) return found;
  }
  return nullptr;
}

// Tries the path from this object, then from each one below it, depth first. For "B/C" below a
// root A, A itself fails by its name and its child B leads to C. An inactive object hides all that
// is below it.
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
  // The object must be one of its scene's roots, as its place among them is used without a check.
  if (!root.scene_ || root.scene_ == &kept()) return;
  auto& former = root.scene_->roots_;
  auto place = std::ranges::find(former, &root, &std::unique_ptr<SceneObject>::get);
  std::unique_ptr<SceneObject> moved = std::move(*place);
  former.erase(place);
  kept().roots_.push_back(std::move(moved));
  root.EnterScene(&kept());
}

void Scenes::Clear() {
  // Requests end first, so that no routine goes on waiting for a scene that won't come.
  for (Request& request : std::exchange(requests_, {})) request.load->done_ = true;
  while (!loaded_.empty()) Remove(*loaded_.front());
  // Moved out before End, so that searches made while it ends no longer go through it.
  if (std::unique_ptr<Scene> kept = std::move(kept_)) {
    kept->End();
    The<LifeCycle>().Bury(std::move(kept));
  }
}

}  // namespace engine

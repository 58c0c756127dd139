#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/asset/asset_readers.h"
#include "engine/base/service.h"
#include "engine/event/event.h"
#include "engine/scene/scene.h"

namespace engine {

class ObjectReader;

/// A scene that is being loaded. A routine waits for it with `co_await *load`.
class SceneLoad {
 public:
  bool IsDone() const { return done_; }
  float Progress() const { return done_ ? 1 : progress_; }
  void GiveUp() { is_given_up_ = true; }       // unless it is done, the scene won't come
  Ref<Scene> scene() const { return scene_; }  // none if there is no such scene, or it is broken
  Until operator co_await() const {
    return Until([this] { return done_; });
  }
  Event<Scene&> on_loaded;  // its objects are there, and haven't had a frame yet

 private:
  friend class Scenes;
  bool done_ = false, is_given_up_ = false;
  float progress_ = 0;
  Ref<Scene> scene_;
};

/// The scenes that are loaded, and what can be found in them.
class Scenes {
 public:
  enum class Mode { Single, Additive };  // single: all others go, but for what survives scene changes

  Scenes();
  ~Scenes();

  /// Where scene files come from; docs/templates.md shows one. The latest source is asked first, then bundles, then
  /// the package.
  using Source = std::function<std::optional<AssetFile>(const std::string& name)>;
  void AddSource(Source source) { sources_.insert(sources_.begin(), std::move(source)); }

  bool CanLoad(const std::string& name) const { return Open(name).has_value(); }
  /// Now. None if there is no such scene or it is broken; then everything stays as it is.
  Scene* Load(const std::string& name, Mode mode = Mode::Single);
  /// Between frames, a little each time, so that the picture doesn't stand still. Several come in the order of asking.
  std::shared_ptr<SceneLoad> LoadLater(const std::string& name, Mode mode = Mode::Single);
  Scene& Create(std::string name);  // an empty one beside the others
  void Unload(Scene& scene);        // now; the last one stays

  const std::vector<std::unique_ptr<Scene>>& Loaded() const { return loaded_; }
  Scene* Find(std::string_view name) const;
  bool IsLoaded(std::string_view name) const { return Find(name) != nullptr; }
  /// The root objects of all scenes, and what survives scene changes.
  std::vector<SceneObject*> Roots() const;
  Scene& Active();  // new objects go there; there always is one
  void SetActive(Scene& scene) { active_ = scene; }

  /// Active objects only, by name or by a path "A/B/C" whose first part may be anywhere.
  SceneObject* FindObject(std::string_view path) const;
  std::vector<SceneObject*> FindTagged(std::string_view tag) const;
  template <class T>
  T* FindFirst() const;
  template <class T>
  std::vector<T*> FindAll() const;

  void Keep(SceneObject& root);  // see SceneObject::SurviveSceneChanges
  void LoadRequested();          // called by the frame loop
  void Clear();                  // everything, also what survives scene changes

 private:
  struct Request {
    std::string name;
    Mode mode;
    std::shared_ptr<SceneLoad> load;
    std::unique_ptr<ObjectReader> reader;  // once it is under way
  };

  std::optional<AssetFile> Open(const std::string& name) const;
  void Continue(Request& request);
  Ref<Scene> Begin(const std::string& name, Mode mode, std::vector<std::unique_ptr<SceneObject>> objects);
  void Remove(Scene& scene);
  Scene& kept();
  std::vector<const Scene*> All() const;

  std::vector<Source> sources_;
  std::vector<std::unique_ptr<Scene>> loaded_;
  std::unique_ptr<Scene> kept_;  // holds what survives scene changes
  Ref<Scene> active_;
  std::deque<Request> requests_;
};

template <class T>
T* Scenes::FindFirst() const {
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) {
      if (T* found = root->GetBelow<T>()) return found;
    }
  }
  return nullptr;
}

template <class T>
std::vector<T*> Scenes::FindAll() const {
  std::vector<T*> all;
  for (const Scene* scene : All()) {
    for (SceneObject* root : scene->Roots()) {
      for (T* found : root->AllBelow<T>()) all.push_back(found);
    }
  }
  return all;
}

}  // namespace engine

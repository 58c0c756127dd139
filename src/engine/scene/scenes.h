#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/service.h"
#include "engine/scene/scene.h"

namespace engine {

/// A scene that is being loaded. Await it with `co_await Until([=] { return load->IsDone(); })`.
class SceneLoad {
 public:
  bool IsDone() const { return done_; }
  float Progress() const { return done_ ? 1 : 0; }
  Ref<Scene> scene() const { return scene_; }  // none if there is no such scene, or it can't be read

 private:
  friend class Scenes;
  bool done_ = false;
  Ref<Scene> scene_;
};

/// The scenes that are loaded, and what can be found in them.
class Scenes {
 public:
  enum class Mode { Single, Additive };  // single: all others go, but for what survives scene changes

  /// Fills a new scene with what belongs there. Gives false if there is no such scene, and throws if it is broken.
  using Opener = std::function<bool(Scene& scene)>;
  /// Can be called several times; openers are asked in turn, the latest first. The second tells whether it would.
  void AddOpener(Opener open, std::function<bool(std::string_view name)> can_open);

  bool CanLoad(std::string_view name) const;
  Scene* Load(const std::string& name, Mode mode = Mode::Single);  // now
  /// At the end of a frame; several are loaded in the order of asking.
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
  };

  Scene& kept();
  std::vector<const Scene*> All() const;

  std::vector<std::pair<Opener, std::function<bool(std::string_view)>>> openers_;
  std::vector<std::unique_ptr<Scene>> loaded_;
  std::unique_ptr<Scene> kept_;  // holds what survives scene changes
  Ref<Scene> active_;
  std::vector<Request> requests_;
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

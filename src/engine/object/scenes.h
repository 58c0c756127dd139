#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/service.h"
#include "engine/object/scene.h"

namespace engine {

/// The scenes that are loaded, and what can be found in them. SceneFiles loads them.
class Scenes {
 public:
  enum class Mode { Single, Additive };  // single: all others go, but for what survives scene changes

  Scene& Create(std::string name);  // an empty one beside the others
  /// A new scene with these root objects. Null if it is gone again, because an object that ended changed scenes too.
  Scene* Begin(const std::string& name, Mode mode, std::vector<std::unique_ptr<SceneObject>> objects);
  void Unload(Scene& scene);  // now; the last one stays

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
  void Clear();                  // everything, also what survives scene changes

 private:
  void Remove(Scene& scene);
  Scene& kept();
  std::vector<const Scene*> All() const;

  std::vector<std::unique_ptr<Scene>> loaded_;
  std::unique_ptr<Scene> kept_;  // holds what survives scene changes
  Ref<Scene> active_;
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

#pragma once

#include <span>
#include <string>

#include "engine/object/component.h"
#include "engine/object/transform.h"
#include "engine/type/seen.h"
#include "engine/type/type_of.h"

namespace engine {

/// A thing in a scene: a name, a place, and components that make it what it is. It owns them and its children.
///
/// Whoever keeps one keeps a Ref to it. Make one with Scene::Create, AddChild or Copy.
class SceneObject final : public Transform {
 public:
  std::string name;
  std::string tag;
  Seen<int> layer = 0;  // 0 to 31
  int hide_flags = 0;   // kept for tools; 61 is for what nobody is to see or save

  explicit SceneObject(std::string name = {});
  ~SceneObject() override;

  SceneObject& AddChild(std::string name);
  SceneObject* FindBelow(std::string_view name) const;  // the first of that name anywhere below; inactive ones too
  void SetLayerOfAll(int its_layer);                    // its own, and that of everything below

  // ---- Activity: an object lives while it and all above it are active in a scene.
  bool IsActive() const { return is_active_; }
  bool IsActiveSelf() const { return active_self_; }
  void SetActive(bool active);

  // ---- Components. Where a type is looked for, derived ones count too; the first in order wins.
  template <class T>
  T& Add();
  Component& Add(const Type& type);
  template <class T>
  T* Get() const;
  Component* Get(const Type& type) const;
  template <class T>
  T& GetOrAdd();
  template <class T>
  T* GetBelow(bool inactive_too = false) const;  // here or anywhere below, depth first
  template <class T>
  T* GetAbove() const;  // here or in the nearest parent that has one
  template <class T>
  std::vector<T*> All() const;
  template <class T>
  std::vector<T*> AllBelow(bool inactive_too = false) const;
  std::vector<Component*> Components() const { return All<Component>(); }
  /// Calls the described method of every component that has one of this name.
  void Send(std::string_view method, std::span<const Value> arguments = {});

  // ---- Copies: of any object, and of templates.
  /// A copy with the same local values, below `parent` or as a root of the active scene.
  SceneObject& Copy(SceneObject* parent = nullptr) const;
  SceneObject& CopyTo(Vector3 position, Quaternion rotation, SceneObject* parent = nullptr) const;
  /// Brings what CopyOf or a template's loading made into the world.
  static SceneObject& Place(std::unique_ptr<SceneObject> object, SceneObject* parent = nullptr);

  // ---- The end.
  /// Takes effect at the end of the frame; until then the object goes on as it is.
  void Destroy();
  /// Takes effect now: references to it read as null when this returns.
  void DestroyNow();
  /// Keeps the whole tree that it belongs to when scenes change.
  void SurviveSceneChanges();

  Scene* scene() const { return scene_; }
  Object* Companion(const Type& wanted) override { return Get(wanted); }

  static void Describe(TypeOf<SceneObject>& type);

 private:
  friend class Transform;
  friend class Scene;
  friend class Scenes;
  friend class Component;
  friend class LifeCycle;
  friend std::unique_ptr<SceneObject> CopyOf(const SceneObject& original);

  Component& Attach(std::unique_ptr<Component> component);
  static SceneObject& Enter(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene* scene);  // still asleep
  void EnterScene(Scene* scene);
  void RefreshActivity() { RefreshActivity({this}); }  // after its own flag, its parent or its scene changed
  static void RefreshActivity(const std::vector<SceneObject*>& objects);
  void RefreshFlags(std::vector<SceneObject*>& changed);
  bool End();  // it does nothing any more, but still stands among its siblings; false if it had ended before
  void FreeEndedSiblings();
  void TellDestroyed();  // its components, then those below
  void EndLives();
  template <class Visit>
  bool VisitBelow(bool inactive_too, const Visit& visit) const;
  template <class Visit>
  void Walk(const Visit& visit);

  bool active_self_ = true;
  bool is_active_ = false;
  std::vector<std::unique_ptr<Component>> components_;
};

/// A copy of an object with its components and all below it, inactive or not as the original is, and in no scene yet.
/// The described fields are copied; references that lead into the original lead into the copy; run-time listeners are
/// left behind.
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original);

template <class T>
T& SceneObject::Add() {
  Type::Of<T>();  // from now on the object's copies know its fields
  return static_cast<T&>(Attach(std::make_unique<T>()));
}

template <class T>
T* SceneObject::Get() const {
  for (const auto& component : components_) {
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T>
T& SceneObject::GetOrAdd() {
  T* found = Get<T>();
  return found ? *found : Add<T>();
}

template <class Visit>
bool SceneObject::VisitBelow(bool inactive_too, const Visit& visit) const {
  if (!inactive_too && !active_self_) return false;
  if (visit(*this)) return true;
  for (const auto& child : children_) {
    if (child->VisitBelow(inactive_too, visit)) return true;
  }
  return false;
}

/// Visits the object and those below it, parents first. Where `visit` returns false, nothing below is visited. There is
/// no recursion, since thousands of objects may hang in one chain.
template <class Visit>
void SceneObject::Walk(const Visit& visit) {
  std::vector<SceneObject*> left;
  for (SceneObject* object = this; object;) {
    if (visit(*object)) {
      for (size_t i = object->children_.size(); i-- > 0;) left.push_back(object->children_[i].get());
    }
    object = left.empty() ? nullptr : left.back();
    if (object) left.pop_back();
  }
}

template <class T>
T* SceneObject::GetBelow(bool inactive_too) const {
  T* found = nullptr;
  VisitBelow(inactive_too, [&](const SceneObject& object) { return (found = object.Get<T>()) != nullptr; });
  return found;
}

template <class T>
T* SceneObject::GetAbove() const {
  for (const SceneObject* object = this; object; object = object->Parent()) {
    if (T* found = object->Get<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::All() const {
  std::vector<T*> all;
  for (const auto& component : components_) {
    if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
  }
  return all;
}

template <class T>
std::vector<T*> SceneObject::AllBelow(bool inactive_too) const {
  std::vector<T*> all;
  VisitBelow(inactive_too, [&](const SceneObject& object) {
    for (T* found : object.All<T>()) all.push_back(found);
    return false;
  });
  return all;
}

}  // namespace engine

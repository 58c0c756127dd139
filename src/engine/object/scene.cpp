/*
 * Owns the root objects of a scene, adds new ones and destroys them together. Objects enter the
 * scene before their activity is refreshed, because one without a scene is never active.
 */
#include "engine/object/scene.h"

#include <algorithm>

namespace engine {

Scene::~Scene() = default;

SceneObject& Scene::Create(std::string name) {
  SceneObject& object = *roots_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
  object.EnterScene(this);
  object.RefreshActivity();
  return object;
}

void Scene::Fill(std::vector<std::unique_ptr<SceneObject>> objects) {
  std::vector<SceneObject*> added;
  for (auto& object : objects) added.push_back(&SceneObject::Enter(std::move(object), nullptr, this));
  SceneObject::RefreshActivity(added);  // when all are there
}

void Scene::End() {
  EndLife();
  auto lives = [](const auto& root) { return !root->is_gone_; };
  // Searches from the front each time, since DestroyNow erases from roots_ and its hooks may
  // change it further. Roots already ending are passed over, or the loop would not finish.
  for (auto root = roots_.begin(); (root = std::ranges::find_if(roots_, lives)) != roots_.end();) (*root)->DestroyNow();
}

std::vector<SceneObject*> Scene::Roots() const {
  std::vector<SceneObject*> all;
  for (const auto& root : roots_) all.push_back(root.get());
  return all;
}

}  // namespace engine

/*
 * Holds a scene's root objects; a new one is stored first, then told its scene, and only then is
 * its activity worked out.
 */
#include "engine/scene/scene.h"

namespace engine {

Scene::~Scene() = default;

SceneObject& Scene::Create(std::string name) {
  SceneObject& object = *roots_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
  object.EnterScene(this);
  object.RefreshActivity();
  return object;
}

std::vector<SceneObject*> Scene::Roots() const {
  std::vector<SceneObject*> all;
  for (const auto& root : roots_) all.push_back(root.get());
  return all;
}

}  // namespace engine

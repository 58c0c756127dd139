#pragma once

#include "engine/object/scene_object.h"

namespace engine {

/// A tree of scene objects that comes and goes as one.
class Scene : public Object {
 public:
  explicit Scene(std::string name) : name_(std::move(name)) {}
  ~Scene() override;

  const std::string& Name() const { return name_; }
  SceneObject& Create(std::string name);  // a new root object
  std::vector<SceneObject*> Roots() const;

 private:
  friend class Transform;
  friend class SceneObject;
  friend class Scenes;

  void Fill(std::vector<std::unique_ptr<SceneObject>> objects);
  void End();

  std::string name_;
  std::vector<std::unique_ptr<SceneObject>> roots_;
};

}  // namespace engine

#pragma once

#include <memory>
#include <string>

#include "engine/object/scene_object.h"

namespace engine {

struct AssetFile;

/// A tree of scene objects that only serves to be copied: a panel, a bullet, a figure. docs/templates.md shows how one
/// is written.
class Template : public SharedObject {
 public:
  explicit Template(std::unique_ptr<SceneObject> object, std::string name = {})
      : name(std::move(name)), object_(std::move(object)) {}

  std::string name;

  /// It is in no scene, so nothing in it ever acts.
  SceneObject& object() const { return *object_; }

  SceneObject& Copy(SceneObject* parent = nullptr) const { return object_->Copy(parent); }
  SceneObject& CopyTo(Vector3 position, Quaternion rotation, SceneObject* parent = nullptr) const {
    return object_->CopyTo(position, rotation, parent);
  }

  static std::shared_ptr<Template> Read(const AssetFile& file);
  static void Describe(TypeOf<Template>& type);

 private:
  std::unique_ptr<SceneObject> object_;
};

}  // namespace engine

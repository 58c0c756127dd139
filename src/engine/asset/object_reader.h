#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/asset/field_reader.h"
#include "engine/object/scene_object.h"

namespace engine {

/// Makes scene objects from the file of a template or a scene. docs/templates.md shows what stands in one.
///
/// It works in small steps, so that a large scene can come into being over several frames.
class ObjectReader {
 public:
  explicit ObjectReader(const AssetFile& file);  // throws if it is no JSON
  ~ObjectReader();

  /// Does a little more. Gives false once all is done.
  bool Continue();
  float Progress() const;  // 0 to 1
  /// The root objects, in no scene yet. Throws all mistakes of the file, if it has any.
  std::vector<std::unique_ptr<SceneObject>> Take();

 private:
  struct Part {
    Component* component;
    const Json* fields;
  };

  std::unique_ptr<SceneObject> Make(const Json& json, const std::string& name, const SceneObject* parent);
  void ReadObject(const Json& json, SceneObject& object);
  void ReadComponents(const std::string& class_name, const Json& json, SceneObject& object,
                      std::vector<Component*>& existing);
  void ReadChildren(const Json& list, SceneObject& parent);
  Value FindObject(SceneObject& from, const std::string& path, const Type& wanted) const;

  std::unique_ptr<Json> json_;
  AssetFinder find_asset_;
  FieldReader fields_;
  std::vector<std::unique_ptr<SceneObject>> roots_;
  std::vector<Part> parts_;  // all components that the file says something of
  size_t done_ = 0;
};

}  // namespace engine

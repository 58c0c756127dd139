#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/asset/field_reader.h"
#include "engine/base/later.h"
#include "engine/object/scene_object.h"

namespace engine {

class Template;

/// Makes scene objects from the file of a template or a scene. docs/templates.md shows what stands in one.
///
/// It works in small steps, so that a large scene can come into being over several frames. The largest is to read one
/// asset, such as a mesh.
class ObjectReader {
 public:
  explicit ObjectReader(const AssetFile& file);  // throws if it is no JSON
  ~ObjectReader();

  /// Does a little more. Returns false once all is done.
  bool Continue();
  float Progress() const;  // 0 to 1
  /// Whether nothing that it has loaded is still to come Later. Who doesn't wait for that stops the frame with it.
  bool HasPictures() const { return !pictures_ || pictures_->IsThere(); }
  /// The root objects, in no scene yet. Throws all mistakes of the file, if it has any.
  std::vector<std::unique_ptr<SceneObject>> Take();

 private:
  struct Part {
    Component* component;
    const Json* fields;
  };

  void Survey(const Json& json);
  bool ContinueTemplate();
  void MakeObjects();
  std::unique_ptr<SceneObject> Make(const Json& json, const std::string& name, const SceneObject* parent);
  void ReadObject(const Json& json, SceneObject& object);
  void ReadComponents(const std::string& class_name, const Json& json, SceneObject& object,
                      std::vector<Component*>& existing);
  void ReadChildren(const Json& list, SceneObject& parent);
  void SetFields(const Part& part);
  Value FindObject(SceneObject& from, const std::string& path, const Type& wanted) const;

  std::string name_;
  AssetFinder find_asset_;
  FieldReader fields_;
  std::unique_ptr<Json> roots_json_;  // a list

  // What is still to do, in this order: templates are loaded, all objects made from them, fields set.
  std::deque<std::string> templates_;
  std::shared_ptr<Template> template_;  // the first of them, once it is under way
  bool has_objects_ = false;
  std::deque<Part> parts_;
  int steps_ = 1, done_ = 0;
  std::optional<Outstanding> pictures_;  // once nothing is left to do

  std::vector<std::shared_ptr<SharedObject>> loaded_;  // held until they have been copied
  std::vector<std::unique_ptr<SceneObject>> roots_;
};

}  // namespace engine

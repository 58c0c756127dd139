#pragma once

#include <memory>
#include <string>
#include <utility>

#include "engine/object/scene_object.h"

namespace engine {

struct AssetFile;
class ObjectReader;

/// A tree of scene objects that only serves to be copied: a panel, a bullet, a figure. docs/templates.md shows how one
/// is written.
class Template : public SharedObject {
 public:
  explicit Template(std::unique_ptr<SceneObject> object, std::string name = {});
  ~Template() override;

  std::string name;

  /// It is in no scene, so nothing in it ever acts.
  SceneObject& object() const;

  SceneObject& Copy(SceneObject* parent = nullptr) const { return object().Copy(parent); }
  SceneObject& CopyTo(Vector3 position, Quaternion rotation, SceneObject* parent = nullptr) const {
    return object().CopyTo(position, rotation, parent);
  }

  static std::shared_ptr<Template> Read(const AssetFile& file);

  /// While one of these lives, templates that are read aren't made yet. Whoever loads one then calls Continue until it
  /// returns false, and can let frames pass meanwhile. Whoever needs it sooner gets it finished.
  class InPieces {
   public:
    InPieces() : outer_(std::exchange(is_wanted_, true)) {}
    ~InPieces() { is_wanted_ = outer_; }
    InPieces(const InPieces&) = delete;

   private:
    friend class Template;
    static inline bool is_wanted_ = false;
    bool outer_;
  };
  bool Continue();  // throws if the file is broken
  bool IsMade() const { return !reader_; }

  static void Describe(TypeOf<Template>& type);

 private:
  std::unique_ptr<SceneObject> object_;
  std::unique_ptr<ObjectReader> reader_;  // while it is made
  bool is_at_it_ = false;
};

}  // namespace engine

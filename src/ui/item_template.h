#pragma once

#include <memory>

#include "engine/object/scene_object.h"

namespace engine {
class Template;
}

namespace pelm {

/// What the items of a widget are copies of. A file names a template by its path; scripts and code can use any object.
class ItemTemplate {
 public:
  ItemTemplate() = default;
  ItemTemplate(engine::Ref<engine::SceneObject> object) : object_(std::move(object)) {}
  ItemTemplate(std::shared_ptr<engine::Template> original);

  engine::SceneObject* Get() const { return object_.Get(); }  // null if none was set, or it is gone
  explicit operator bool() const { return Get(); }
  engine::SceneObject* operator->() const { return &*object_; }
  engine::SceneObject& operator*() const { return *object_; }

  /// A new item: a copy below that parent, at its origin.
  engine::SceneObject& CopyTo(engine::SceneObject& parent) const;
  /// In its own size, wherever its parent's layout has put it before.
  static void PutAtOrigin(engine::SceneObject& item);

  void Repoint() { engine::detail::Repoint(object_); }

 private:
  std::shared_ptr<engine::Template> template_;  // keeps the object, if it is a template's
  engine::Ref<engine::SceneObject> object_;
};

}  // namespace pelm

template <>
struct engine::Convert<pelm::ItemTemplate> {
  static bool From(const Value& value, pelm::ItemTemplate& to);
  static Value To(const pelm::ItemTemplate& from) { return from.Get(); }
};

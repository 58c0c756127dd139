/*
 * Turns a loaded template or a plain scene object into one handle, from which widgets copy their
 * items.
 */
#include "ui/item_template.h"

#include "engine/asset/template.h"

namespace pelm {

using engine::SceneObject;

ItemTemplate::ItemTemplate(std::shared_ptr<engine::Template> original)
    : template_(std::move(original)), object_(template_ ? &template_->object() : nullptr) {}

SceneObject& ItemTemplate::CopyTo(SceneObject& parent) const {
  SceneObject& item = object_->Copy(&parent);
  PutAtOrigin(item);
  return item;
}

void ItemTemplate::PutAtOrigin(SceneObject& item) {
  item.SetLocalPosition(engine::kZero);
  item.SetLocalScale(engine::kOne);
}

}  // namespace pelm

namespace engine {

bool Convert<pelm::ItemTemplate>::From(const Value& value, pelm::ItemTemplate& to) {
  std::shared_ptr<Template> original;
  // A template is tried first, as the handle must share ownership of it to keep its object. A
  // plain object is only referred to, and a value that yields neither gives false.
  if (Convert<std::shared_ptr<Template>>::From(value, original)) return to = original, true;
  to = Ref(detail::ObjectAs<SceneObject>(value));
  return static_cast<bool>(to);
}

}  // namespace engine

#include "engine/ui/layout/layout_element.h"

#include "engine/object/scene_object.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/layout/layout_rule.h"

namespace engine {

Wish WishOf(const Area& area, Axis axis) {
  Wish wish;
  const LayoutElement* element = nullptr;
  for (Component* component : area.object().Components()) {
    if (!component->IsActive()) continue;
    if (auto* graphic = dynamic_cast<Graphic*>(component)) {
      float preferred = axis == kHorizontal ? graphic->PreferredWidth() : graphic->PreferredHeight();
      wish.preferred = std::max(wish.preferred, preferred);
    } else if (auto* group = dynamic_cast<LayoutGroup*>(component)) {
      Wish content = group->WishFor(axis);
      wish = {std::max(wish.min, content.min), std::max(wish.preferred, content.preferred), content.flexible};
    } else if (!element) {
      element = dynamic_cast<LayoutElement*>(component);
    }
  }
  if (element) {
    if (element->Min()[axis] >= 0) wish.min = element->Min()[axis];
    if (element->Preferred()[axis] >= 0) wish.preferred = element->Preferred()[axis];
    if (element->Flexible()[axis] >= 0) wish.flexible = element->Flexible()[axis];
  }
  wish.preferred = std::max(wish.min, wish.preferred);
  return wish;
}

void LayoutElement::Relayout() {
  if (Area* area = Area::Of(object())) The<Layout>().Mark(*area);
}

void LayoutElement::SetMin(Vector2 min) {
  min_ = min;
  Relayout();
}

void LayoutElement::SetPreferred(Vector2 preferred) {
  preferred_ = preferred;
  Relayout();
}

void LayoutElement::SetFlexible(Vector2 flexible) {
  flexible_ = flexible;
  Relayout();
}

void LayoutElement::SetIgnoresLayout(bool ignores) {
  ignores_layout_ = ignores;
  Relayout();
}

void LayoutElement::Describe(TypeOf<LayoutElement>& type) {
  type.Property("min", &LayoutElement::Min, &LayoutElement::SetMin)
      .Property("preferred", &LayoutElement::Preferred, &LayoutElement::SetPreferred)
      .Property("flexible", &LayoutElement::Flexible, &LayoutElement::SetFlexible)
      .Property("ignoresLayout", &LayoutElement::IgnoresLayout, &LayoutElement::SetIgnoresLayout);
}

}  // namespace engine

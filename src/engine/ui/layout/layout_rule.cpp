/*
 * Ties a rule to the area of its object and gives layout groups their common means: which children
 * count, where the content starts and how a child is put there. A rule takes part from the moment
 * it is in the parts of its area until it is turned off.
 */
#include "engine/ui/layout/layout_rule.h"

#include "engine/object/scene_object.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Area& LayoutRule::area() const { return Area::On(object()); }

void LayoutRule::TurnedOn() {
  // Must come before Relayout, since Mark passes over an area when neither it nor the one around
  // it has rules.
  area().parts.rules.push_back(this);
  Relayout();
  Behaviour::TurnedOn();
}

void LayoutRule::TurnedOff() {
  if (Area* area = Area::Of(object())) std::erase(area->parts.rules, this);
  Behaviour::TurnedOff();
}

void LayoutRule::Relayout() {
  if (IsActive()) The<Layout>().Mark(area());
}

std::vector<Area*> LayoutGroup::Laid() const {
  std::vector<Area*> laid;
  laid.reserve(object().ChildCount());
  for (int i = 0; i < object().ChildCount(); ++i) {
    Area* area = Area::Of(object().Child(i));
    if (!area || !area->IsActive()) continue;
    const LayoutElement* element = area->parts.element;
    if (!element || !element->IgnoresLayout()) laid.push_back(area);
  }
  return laid;
}

// In a width of 300 with a padding of 10 on both sides, content of 200 leaves 80, and an alignment
// of 0.5 starts it at 50. Vertical alignment counts from below but the result from above, hence 1
// - y. Content that is too long makes the room negative and sticks out.
float LayoutGroup::StartOf(Axis axis, float length) const {
  float room = area().Size()[axis] - PaddingOn(axis) - length;
  return axis == kHorizontal ? padding_.x + room * align_.x : padding_.w + room * (1 - align_.y);
}

void LayoutGroup::Place(Area& child, Axis axis, float start, float length) {
  child.SetInset(axis == kHorizontal ? Area::Edge::Left : Area::Edge::Top, start, length);
}

void LayoutGroup::Describe(TypeOf<LayoutGroup>& type) {
  type.Property("padding", &LayoutGroup::Padding, &LayoutGroup::SetPadding)
      .Property("align", &LayoutGroup::Align, &LayoutGroup::SetAlign);
}

}  // namespace engine

/*
 * Finds out how much room an area asks for, and lets a component override the numbers. The
 * component enters itself in the parts of its area while it is on, where WishOf looks it up after
 * the graphic and the rules. Its setters mark the area, so the new numbers count at the next
 * layout run.
 */
#include "engine/ui/layout/layout_element.h"

#include "engine/object/scene_object.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/layout/layout_rule.h"

namespace engine {

Wish WishOf(const Area& area, Axis axis) {
  Wish wish;
  if (const Graphic* graphic = area.parts.graphic) {
    wish.preferred = axis == kHorizontal ? graphic->PreferredWidth() : graphic->PreferredHeight();
  }
  for (const LayoutRule* rule : area.parts.rules) {
    Wish content = rule->WishFor(axis);
    // The larger number wins for each of the three, so a rule that prefers 80 doesn't shrink a
    // graphic that prefers 120.
    wish = {std::max(wish.min, content.min), std::max(wish.preferred, content.preferred),
            std::max(wish.flexible, content.flexible)};
  }
  if (const LayoutElement* element = area.parts.element) {
    // Zero is a real setting here and can take a wish away; the test is made for each number and
    // axis by itself.
    if (element->Min()[axis] >= 0) wish.min = element->Min()[axis];
    if (element->Preferred()[axis] >= 0) wish.preferred = element->Preferred()[axis];
    if (element->Flexible()[axis] >= 0) wish.flexible = element->Flexible()[axis];
  }
  // A min of 50 with a preferred size of 30 ends up as 50 for both.
  wish.preferred = std::max(wish.min, wish.preferred);
  return wish;
}

void LayoutElement::TurnedOn() {
  Area::Enter(*this, &Area::Parts::element);
  Relayout();
}

void LayoutElement::TurnedOff() {
  Area::Leave(*this, &Area::Parts::element);
  Relayout();
}

void LayoutElement::Relayout() {
  if (Area* area = Area::Of(object())) The<Layout>().Mark(*area);
}

// Marks the area even when the value is the same as before, unlike the setters of a LayoutRule.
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
  type.ForScripts("Engine.UI")
      .Property("min", &LayoutElement::Min, &LayoutElement::SetMin)
      .Property("preferred", &LayoutElement::Preferred, &LayoutElement::SetPreferred)
      .Property("flexible", &LayoutElement::Flexible, &LayoutElement::SetFlexible)
      .Property("ignoresLayout", &LayoutElement::IgnoresLayout, &LayoutElement::SetIgnoresLayout);
}

}  // namespace engine

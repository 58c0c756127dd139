/*
 * Puts children one after the other along the line's direction and aligns each by itself across
 * it. Items collects the wishes and Total makes one wish of them, which WishFor hands outwards and
 * PlaceAlong compares with the length that the area got. PlaceAcross needs no total, as children
 * don't compete for room there.
 */
#include "engine/ui/layout/line_layout.h"

#include <algorithm>

#include "engine/type/type_of.h"

namespace engine {

/// The children with what they wish for, or with what they are if the line leaves their sizes alone.
std::vector<LineLayout::Item> LineLayout::Items(Axis axis) const {
  std::vector<Item> items;
  for (Area* child : Laid()) {
    float size = child->Size()[axis];
    // A child that keeps its size has the same min and preferred size, so it gives up nothing when
    // room is short.
    Wish wish = sizes_[axis] ? WishOf(*child, axis) : Wish{size, size};
    if (fills_[axis]) wish.flexible = std::max(wish.flexible, 1.0f);
    items.push_back({child, wish});
  }
  return items;
}

Wish LineLayout::Total(const std::vector<Item>& items, Axis axis) const {
  Wish total;
  // Along the line the wishes add up; across it the largest one decides.
  auto add = [&](float& sum, float one) { sum = axis == direction_ ? sum + one : std::max(sum, one); };
  for (const Item& item : items) {
    add(total.min, item.wish.min);
    add(total.preferred, item.wish.preferred);
    add(total.flexible, item.wish.flexible);
  }
  float around = PaddingOn(axis);
  if (axis == direction_ && !items.empty()) around += spacing_ * static_cast<float>(items.size() - 1);
  // The flexible part is a share and not a length, so padding and spacing stay out of it.
  return {total.min + around, total.preferred + around, total.flexible};
}

Wish LineLayout::WishFor(Axis axis) const { return Total(Items(axis), axis); }

void LineLayout::PlaceChildren(Axis axis) {
  if (axis == direction_)
    PlaceAlong(axis);
  else
    PlaceAcross(axis);
}

void LineLayout::PlaceAlong(Axis axis) const {
  std::vector<Item> items = Items(axis);
  Wish total = Total(items, axis);
  float length = area().Size()[axis];
  // Left-over room is shared by those that wish for it. Where room is short, all give up the same part of what they
  // can.
  float share = total.flexible > 0 ? std::max(length - total.preferred, 0.0f) / total.flexible : 0;
  float spare = total.preferred - total.min;
  // With a min of 100, a preferred size of 300 and a length of 200, part is 0.5 and each child
  // ends halfway between its own two sizes. With nothing to spare min and preferred are equal, and
  // part has no effect.
  float part = spare > 0 ? std::clamp((length - total.min) / spare, 0.0f, 1.0f) : 1;
  // What the line takes up, padding included: never less than its min, the whole length if room is
  // shared out, and otherwise at most what it prefers. StartOf subtracts the padding itself, so it
  // is taken off below.
  float used = std::max(total.min, share > 0 ? length : std::min(length, total.preferred));
  float at = StartOf(axis, used - PaddingOn(axis));
  for (const auto& [child, wish] : items) {
    float cell = wish.min + (wish.preferred - wish.min) * part + wish.flexible * share;
    float size = sizes_[axis] ? cell : child->Size()[axis];
    float align = axis == kHorizontal ? Align().x : 1 - Align().y;
    // A cell can be wider than a child that keeps its size: 100 in a cell of 150, aligned at 0.5,
    // moves in by 25.
    Place(*child, axis, at + (cell - size) * align, size);
    at += cell + spacing_;
  }
}

void LineLayout::PlaceAcross(Axis axis) const {
  float room = area().Size()[axis] - PaddingOn(axis);
  for (const auto& [child, wish] : Items(axis)) {
    float size = child->Size()[axis];
    // With a min of 50 and a preferred size of 120, a room of 200 gives 120, or 200 if the child
    // is flexible, and a room of 30 gives 50. The inner max keeps the upper bound from falling
    // below the lower one, which std::clamp requires.
    if (sizes_[axis]) size = std::clamp(room, wish.min, std::max(wish.min, wish.flexible > 0 ? room : wish.preferred));
    Place(*child, axis, StartOf(axis, size), size);
  }
}

void LineLayout::Describe(TypeOf<LineLayout>& type) {
  type.Base<LayoutGroup>()
      .Property("spacing", &LineLayout::Spacing, &LineLayout::SetSpacing)
      .Property("sizesWidth", &LineLayout::SizesWidth, &LineLayout::SetSizesWidth)
      .Property("sizesHeight", &LineLayout::SizesHeight, &LineLayout::SetSizesHeight)
      .Property("fillsWidth", &LineLayout::FillsWidth, &LineLayout::SetFillsWidth)
      .Property("fillsHeight", &LineLayout::FillsHeight, &LineLayout::SetFillsHeight);
}

void HorizontalLayout::Describe(TypeOf<HorizontalLayout>& type) { type.ForScripts("Engine.UI").Base<LineLayout>(); }
void VerticalLayout::Describe(TypeOf<VerticalLayout>& type) { type.ForScripts("Engine.UI").Base<LineLayout>(); }

}  // namespace engine

/*
 * Fills one list item from its entry: the index becomes both the object's name and the label.
 */
#include "ui/lists/diff_size_content_item.h"

#include "engine/ui/graphics/text.h"
#include "ui/layout/area_length.h"

namespace pelm {

void DiffSizeContentItem::SetData(const ListItemData& data) {
  object().name = std::to_string(data.index);
  if (text) text->SetText(object().name);
  // Only the height is taken from itemSize; the width stays as the layout made it.
  SetLength(engine::Area::On(object()), engine::kVertical, data.itemSize.y);
}

void DiffSizeContentItem::Describe(engine::TypeOf<DiffSizeContentItem>& type) {
  type.Field<&DiffSizeContentItem::text>().Method<&DiffSizeContentItem::SetData>();
}

}  // namespace pelm

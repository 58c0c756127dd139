#pragma once

#include "engine/object/component.h"
#include "ui/lists/ui_diff_size_warp_content.h"

namespace engine {
class Text;
}

namespace pelm {

/// Makes an item show which entry it stands for, in the entry's height.
class DiffSizeContentItem : public engine::Component {
 public:
  engine::Ref<engine::Text> text;

  void SetData(const ListItemData& data);
  static engine::Vector2 GetItemSize(int index, const std::vector<ListItemData>& data) {
    return data.at(index).itemSize;
  }

  static void Describe(engine::TypeOf<DiffSizeContentItem>& type);
};

}  // namespace pelm

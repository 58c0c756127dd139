/*
 * Starts the UIWarpContent it finds with 50 entries; without one, nothing happens.
 */
#include "ui/lists/ui_level_scroll_view.h"

#include "engine/object/scene_object.h"
#include "ui/lists/ui_warp_content.h"

namespace pelm {

void UILevelScrollView::OnStart() {
  if (auto* list = object().GetBelow<UIWarpContent>()) list->Init(50);
}

}  // namespace pelm

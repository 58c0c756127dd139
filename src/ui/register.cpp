#include "ui/register.h"

#include "engine/type/type_of.h"
#include "ui/lists/diff_size_content_item.h"
#include "ui/lists/ui_diff_size_warp_content.h"
#include "ui/lists/ui_group_warp_content.h"
#include "ui/lists/ui_level_scroll_view.h"
#include "ui/lists/ui_ring_wrap_content.h"
#include "ui/lists/ui_warp_content.h"
#include "ui/prefab_helper.h"
#include "ui/scroll/re_scroll_rect.h"

namespace pelm {

void RegisterUi() {
  using engine::Type;
  Type::Register<PrefabHelper>();
  Type::Register<ReScrollRect>();
  Type::Register<UIWarpContent, UIGroupWarpContent, UIRingWrapContent, UIDiffSizeWarpContent>();
  Type::Register<DiffSizeContentItem, UILevelScrollView>();  // for templates
}

}  // namespace pelm

/*
 * Makes the UI classes known to the engine's type system. RegisterUi is the entry: it runs the two
 * static helpers, one for lists and scrolling and one for tweens, and then registers the rest
 * itself. Types are given as template arguments, so a new class needs both its header among the
 * includes and its name in one of the calls.
 */
#include "ui/register.h"

#include "engine/type/type_of.h"
#include "ui/controls/drop_down_helper.h"
#include "ui/controls/tab_navigator.h"
#include "ui/controls/ui_display_one_by_one.h"
#include "ui/controls/ui_replace_display_item.h"
#include "ui/drag/my_drag_object.h"
#include "ui/drag/ui_drag_ctrl.h"
#include "ui/layout/fixed_shape.h"
#include "ui/layout/size_by_content.h"
#include "ui/layout/ui_screen_adapter.h"
#include "ui/lists/diff_size_content_item.h"
#include "ui/lists/ui_diff_size_warp_content.h"
#include "ui/lists/ui_group_warp_content.h"
#include "ui/lists/ui_level_scroll_view.h"
#include "ui/lists/ui_ring_wrap_content.h"
#include "ui/lists/ui_warp_content.h"
#include "ui/prefab_helper.h"
#include "ui/scroll/enhanced_scroll_view.h"
#include "ui/scroll/enhanced_scroll_view_2d.h"
#include "ui/scroll/page_scroll_tool.h"
#include "ui/scroll/re_scroll_rect.h"
#include "ui/scroll/scroll_view_layout.h"
#include "ui/tween/control_tweens.h"
#include "ui/tween/flight_tweens.h"
#include "ui/tween/path_tweens.h"
#include "ui/tween/transform_tweens.h"
#include "ui/tween/u_button_scale.h"
#include "ui/tween/u_play_tween.h"
#include "ui/tween/u_tween_shake.h"
#include "ui/tween/value_tweens.h"

namespace pelm {

using engine::Type;

static void RegisterTweens() {
  Type::Register<EaseType, uTweener>();
  // Each value type makes uTween a class of its own, so each has to be listed. A tween over a
  // further type needs its own entry here.
  Type::Register<uTween<float>, uTween<engine::Vector2>, uTween<engine::Vector3>,
                 uTween<engine::Ref<engine::SceneObject>>>();
  Type::Register<uTweenLocalPosition, uTweenWorldPosition, uTweenPosition, uTweenVector3, uTweenScale, uTweenRotation,
                 uTweenRect>();
  Type::Register<uTweenGameObjectTranslate, uTweenGameObject, uTweenGameObjectTranslatePosToScreen>();
  Type::Register<uTweenBezier, uTweenPath, uTweenShake>();
  Type::Register<uTweenImage, uTweenText, uTweenTextWord, uTweenSlider, uTweenSliderExt, uTweenScrollbar,
                 uTweenLayoutElement>();
  Type::Register<uTweenColor, uTweenAlpha, uTweenFloat>();
  Type::Register<uPlayTween, uButtonScale>();
}

static void RegisterScrolling() {
  Type::Register<UIWarpContent, UIGroupWarpContent, UIRingWrapContent, UIDiffSizeWarpContent>();
  Type::Register<DiffSizeContentItem, UILevelScrollView>();
  // SlideType is the argument of EnhancedScrollView's StartSliding, which scripts can call.
  Type::Register<ReScrollRect, EnhancedScrollView, ScrollViewItem, SlideType, EnhancedScrollView2D, PageScrollTool>();
  Type::Register<ScrollViewLayout, BottomScrollViewLayout>();
}

// The helpers are static and can't be reached from other sources, so their types get registered
// only through this call.
void RegisterUi() {
  RegisterScrolling();
  RegisterTweens();
  Type::Register<UIScreenAdapter, UpdateMatchWidthOrHeight, RectFixedScale>();
  Type::Register<PreferredAutoSize, ResetWidth, AutoLayoutGridView, AdjustRotateUIObj>();
  Type::Register<MyDragObject, UIDragCtrl>();
  Type::Register<PrefabHelper, DropDownHelper, UIDisplayOneByOne, UIReplaceDisplayItem, TabItem, TabNavigator>();
}

}  // namespace pelm

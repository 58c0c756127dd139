/*
 * Lets four buttons slide a content object and hides them at the ends of the scroll range. OnStart
 * ties each button to one direction and, if the object has a ScrollView, ties them in pairs to its
 * two bars. move_offset is read at that time, so changing it afterwards has no effect on the
 * clicks.
 */
#include "script/widgets/ui_scroller_ctrl.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/scroll_view.h"

namespace pelm {

using engine::Button;
using engine::Ref;

void UI_ScrollerCtrl::OnStart() {
  if (const auto* view = object().Get<engine::ScrollView>()) {
    Follow(view->HorizontalBar(), 0.98f, button_L, button_R);
    Follow(view->VerticalBar(), 0.99f, button_D, button_U);
  }
  // The content goes against the button: button_R moves it by -move_offset, which brings what lies
  // to the right into sight.
  MoveOnClick(button_L, {move_offset, 0, 0});
  MoveOnClick(button_R, {-move_offset, 0, 0});
  MoveOnClick(button_U, {0, -move_offset, 0});
  MoveOnClick(button_D, {0, move_offset, 0});
}

/// Nothing changes if the content nearly fits: its bar's handle then fills the track.
void UI_ScrollerCtrl::Follow(const Ref<engine::ScrollBar>& bar, float fills, Ref<Button> towards_start,
                             Ref<Button> towards_end) {
  if (!bar || bar->Size() >= fills) return;
  bar->on_changed.Add([towards_start, towards_end](float value) {
    // At 0 the first button goes and at 1 the second; in between both are shown. Until the bar
    // first changes they stay as they were.
    if (towards_start) towards_start->object().SetActive(value > 0);
    if (towards_end) towards_end->object().SetActive(value < 1);
  });
}

void UI_ScrollerCtrl::MoveOnClick(const Ref<Button>& button, engine::Vector3 way) {
  if (!button) return;
  // The Ref is tested at the click, as this object may be gone by then.
  button->on_click.Add([self = Ref(this), way] {
    if (self) self->Slide(way);
  });
}

void UI_ScrollerCtrl::Slide(engine::Vector3 way) {
  if (!obj_Content) return;
  // Stopped first, so that two moves don't pull at once. The new goal counts from where the
  // content is now: a click at 40 with a way of 100 leads to 140.
  if (slide_) slide_->Stop();
  slide_ = MoveLocallyTo(*obj_Content, obj_Content->LocalPosition() + way, 0.5f);
}

void UI_ScrollerCtrl::Describe(engine::TypeOf<UI_ScrollerCtrl>& type) {
  type.Field<&UI_ScrollerCtrl::button_L>()
      .Field<&UI_ScrollerCtrl::button_R>()
      .Field<&UI_ScrollerCtrl::button_U>()
      .Field<&UI_ScrollerCtrl::button_D>()
      .Field<&UI_ScrollerCtrl::obj_Content>()
      .Field<&UI_ScrollerCtrl::move_offset>();
}

}  // namespace pelm

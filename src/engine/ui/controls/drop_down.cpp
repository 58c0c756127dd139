/*
 * Keeps a chosen index into a list of options and shows that option in a caption. Open copies the
 * inactive template, fills the copy with one line per option, fits it to the screen and lays a
 * cover behind it; a toggled line closes the list and sets the value, a press on the cover only
 * closes it. Open list and cover live and end together, and turning the control off ends them too.
 */
#include "engine/ui/controls/drop_down.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/raw_image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout.h"

namespace engine {

static constexpr int kListOrder = 30000;  // in front of every panel

static void PutInFront(SceneObject& object, int order) {
  auto& layer = object.GetOrAdd<Canvas>();
  layer.own_order = true;
  layer.order = order;
}

void DropDown::SetOptions(std::vector<Option> options) {
  options_ = std::move(options);
  // Fits the old value to the new options: with value 4 and three options it becomes 2, which
  // raises on_changed if the control was active before.
  SetValue(value_);
}

void DropDown::AddOptions(const std::vector<Option>& options) {
  options_.insert(options_.end(), options.begin(), options.end());
  Show();
}

void DropDown::SetValue(int value) {
  if (!WasActive()) {  // the options may still come
    // Kept unclamped until TurnedOn, which brings it into range without raising on_changed.
    value_ = value;
    return;
  }
  // The inner max gives 0 when there are no options, as clamp needs an upper bound that isn't
  // below the lower one.
  value = std::clamp(value, 0, std::max(static_cast<int>(options_.size()) - 1, 0));
  bool is_other = std::exchange(value_, value) != value;
  Show();
  // Raised last, so that handlers find the new value and caption in place.
  if (is_other) on_changed.Raise(value);
}

static void ShowOption(const DropDown::Option& option, const Ref<Text>& text, const Ref<Image>& image) {
  if (text) text->SetText(option.text);
  if (!image) return;
  image->SetSprite(option.image);
  image->SetEnabled(option.image != nullptr);
}

void DropDown::Show() {
  if (!WasActive()) return;
  ShowOption(options_.empty() ? Option() : options_[value_], caption, caption_image);
}

void DropDown::TurnedOn() {
  Control::TurnedOn();
  value_ = std::clamp(value_, 0, std::max(static_cast<int>(options_.size()) - 1, 0));
  Show();
}

void DropDown::TurnedOff() {
  Close();
  Control::TurnedOff();
}

void DropDown::Open() {
  if (!IsUsable() || IsOpen() || options_.empty()) return;
  if (!list || !list->GetBelow<DropDownItem>(true)) {
    The<Log>().Error('"' + object().Path() + "\" can't open: its list has no DropDownItem");
    return;
  }
  // FitList relies on this check: it asks for the same canvas without testing it.
  auto* canvas = object().GetAbove<Canvas>();
  if (!canvas) {
    The<Log>().Error('"' + object().Path() + "\" can't open: it is on no canvas");
    return;
  }
  // The copy gets the template's parent, so its anchors refer to the same area.
  open_list_ = list->Copy(list->Parent());
  PutInFront(*open_list_, kListOrder);
  open_list_->SetActive(true);
  // Must come before FitList, which measures the filled content.
  FillList();
  FitList();

  cover_ = canvas->Outermost().object().AddChild("Cover of a list");
  cover_->layer = object().layer;
  // At 29999 it lies behind the list at 30000, so the lines still get their presses.
  PutInFront(*cover_, kListOrder - 1);
  Area& area = cover_->Add<TouchArea>().area();
  area.SetAnchors({0, 0}, {1, 1});
  area.SetOffsets({0, 0}, {0, 0});
  cover_->Add<Button>().on_click.Add([this] { Close(); });
}

void DropDown::Close() {
  for (Ref<SceneObject>* part : {&open_list_, &cover_}) {
    if (*part) (*part)->Destroy();
    *part = nullptr;
  }
}

void DropDown::FillList() {
  SceneObject& item = open_list_->GetBelow<DropDownItem>(true)->object();
  for (int i = 0; i < static_cast<int>(options_.size()); ++i) {
    SceneObject& copy = item.Copy(item.Parent());
    copy.SetActive(true);
    auto& line = *copy.Get<DropDownItem>();
    ShowOption(options_[i], line.text, line.image);
    if (!line.toggle) continue;
    // Set before the handler is added, or marking the current option would close the list at once.
    line.toggle->SetOn(i == value_);
    // The new state is ignored: a press on the line already chosen may turn it off, but still
    // closes the list and keeps the value.
    line.toggle->on_changed.Add([this, i](bool) {
      Close();
      SetValue(i);
    });
  }
  // Has to be gone at once, not later, because FitList runs the layout next and would count it as
  // a line. Until here it was the source of the copies.
  item.DestroyNow();
}

/// Takes away the room that few options don't need, and turns a list upwards that would leave the screen.
void DropDown::FitList() {
  The<Layout>().Run();
  Area& area = Area::On(*open_list_);
  auto* view = open_list_->GetBelow<ScrollView>();
  if (view && view->content) {
    const Area& window = view->viewport ? *view->viewport : Area::On(view->object());
    // With a window of 300 and content of 120, 180 are unused, and a list 320 high shrinks to 140.
    float unused = window.Height() - view->content->Height();
    if (unused > 0) area.SetSize({area.Width(), area.Height() - unused});
  }
  const Camera* eye = object().GetAbove<Canvas>()->Outermost().Eye();
  Rect place = area.OnScreen(eye), own = Area::On(object()).OnScreen(eye);
  // Turns only if the list leaves at the bottom and fits above the control. With the control's top
  // at 150, a list 200 high and a screen of 600, it would end at 350, so it turns.
  if (place.y >= 0 || own.Top() + place.height > static_cast<float>(The<Screen>().Height())) return;
  Vector2 min = area.AnchorMin(), max = area.AnchorMax(), pivot = area.Pivot(), position = area.AnchoredPosition();
  // Mirrors the list vertically within its parent: anchors at 0 go to 1, a pivot of 1 goes to 0,
  // and a position of -2 becomes 2.
  area.SetAnchors({min.x, 1 - max.y}, {max.x, 1 - min.y});
  area.SetPivot({pivot.x, 1 - pivot.y});
  area.SetAnchoredPosition({position.x, -position.y});
}

void DropDown::Option::Describe(TypeOf<Option>& type) { type.Field<&Option::text>().Field<&Option::image>(); }

void DropDown::Describe(TypeOf<DropDown>& type) {
  type.ForScripts("Engine.UI")
      .Base<Control>()
      .Property("options", &DropDown::Options, &DropDown::SetOptions)
      .Property("value", &DropDown::Value, &DropDown::SetValue)
      .Field<&DropDown::caption>()
      .Field("captionImage", &DropDown::caption_image)
      .Field<&DropDown::list>()
      .Field("onChanged", &DropDown::on_changed)
      .Method<&DropDown::AddOptions>()
      .Method<&DropDown::Open>()
      .Method<&DropDown::Close>();
}

void DropDownItem::Describe(TypeOf<DropDownItem>& type) {
  type.Field<&DropDownItem::toggle>().Field<&DropDownItem::text>().Field<&DropDownItem::image>();
}

}  // namespace engine
